let loaded: Promise<typeof import('mermaid')> | undefined
let drawn = 0
/** Mermaid has one state for all diagrams of a page, so it draws them one after another. */
let lastDrawing: Promise<unknown> = Promise.resolve()

/** A diagram as SVG; fails when its text can't be read. */
export function drawDiagram(text: string, isDark: boolean): Promise<string> {
  const drawing = lastDrawing.then(() => draw(text, isDark))
  lastDrawing = drawing.catch(() => {})
  return drawing
}

async function draw(text: string, isDark: boolean) {
  const { default: mermaid } = await (loaded ??= import('mermaid'))
  mermaid.initialize({
    startOnLoad: false,
    securityLevel: 'strict',
    suppressErrorRendering: true,
    theme: isDark ? 'dark' : 'neutral',
    fontFamily: 'inherit',
  })
  await mermaid.parse(text)
  drawn += 1
  return (await mermaid.render(`md-diagram-${drawn}`, text)).svg
}
