let loaded: Promise<typeof import('mermaid')> | undefined
let drawn = 0

/** A diagram as SVG; fails when its text can't be read. */
export async function drawDiagram(text: string, isDark: boolean): Promise<string> {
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
