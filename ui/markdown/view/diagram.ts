/** What labels may hold besides text: marks and, from "annotation" on, what formulas consist of. */
const LABEL_TAGS =
  'br b i em strong u sub sup code p span div annotation math menclose merror mfrac mi mn mo mover mpadded mphantom ' +
  'mroot mrow mspace msqrt mstyle msub msubsup msup mtable mtd mtext mtr munder munderover semantics'

/** Definitions can make a short formula grow without end. */
const DEFINITION = /\\(?:[egx]?def|(?:re|provide)?(?:new)?command|(?:future)?let|global|long)(?![a-z])/i

let loaded: Promise<typeof import('mermaid')> | undefined
let drawn = 0
/** Mermaid has one state for all diagrams of a page, so it draws them one after another. */
let lastDrawing: Promise<unknown> = Promise.resolve()

export type DiagramLook = {
  isDark: boolean
  /** Whether images in it are loaded from wherever they are. */
  withImages: boolean
}

/** A diagram as SVG; fails when its text can't be read. */
export function drawDiagram(text: string, look: DiagramLook): Promise<string> {
  const drawing = lastDrawing.then(() => draw(text, look))
  lastDrawing = drawing.catch(() => {})
  return drawing
}

async function draw(text: string, { isDark, withImages }: DiagramLook) {
  if (text.includes('$$') && DEFINITION.test(text)) throw new Error('Formulas in diagrams define nothing')
  const { default: mermaid } = await (loaded ??= import('mermaid'))
  // A diagram that failed would leave its own settings to all later ones.
  mermaid.mermaidAPI.reset()
  mermaid.initialize({
    startOnLoad: false,
    securityLevel: 'strict',
    suppressErrorRendering: true,
    theme: isDark ? 'dark' : 'neutral',
    fontFamily: 'inherit',
    // Mermaid's own rules let through forms, and images, which load as soon as the diagram is measured.
    dompurifyConfig: {
      ALLOWED_TAGS: [...LABEL_TAGS.split(' '), ...(withImages ? ['img'] : [])],
      ALLOWED_ATTR: withImages ? ['src', 'alt', 'width', 'height'] : [],
    },
    secure: [
      'secure',
      'securityLevel',
      'startOnLoad',
      'maxTextSize',
      'suppressErrorRendering',
      'maxEdges',
      'themeCSS',
      'dompurifyConfig',
    ],
  })
  await mermaid.parse(text)
  if (!withImages) await refuseImageNodes(mermaid, text)
  drawn += 1
  const place = hiddenPlace()
  try {
    return (await mermaid.render(`md-diagram-${drawn}`, text, place)).svg
  } finally {
    place.remove()
  }
}

async function refuseImageNodes({ mermaidAPI }: (typeof import('mermaid'))['default'], text: string) {
  const { db } = await mermaidAPI.getDiagramFromText(text)
  const nodes = (db as { getData?: () => { nodes?: { img?: string }[] } }).getData?.().nodes ?? []
  if (nodes.some(({ img }) => img)) throw new Error('Images are not drawn')
}

/** A diagram is measured in the page, which must not grow by it meanwhile. */
function hiddenPlace() {
  const place = document.createElement('div')
  place.inert = true
  place.style.cssText = 'position: fixed; inset: 0; overflow: hidden; visibility: hidden'
  document.body.append(place)
  return place
}
