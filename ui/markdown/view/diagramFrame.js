/* global mermaid -- the script before this one */

/** Dots of a drawing, and along one of its sides. Those of a large one are larger. */
const MAX_DOTS = 16_000_000
const MAX_SIDE = 65_000

/**
 * Styles can make a small drawing take hours to paint, so the page gets no more than its dots. A canvas that isn't to be
 * read would be painted by the process that paints the windows.
 */
async function paint(drawing) {
  const { width, height } = drawing.viewBox.baseVal
  const sharpness = Math.min(
    Math.max(2, devicePixelRatio),
    Math.sqrt(MAX_DOTS / width / height),
    MAX_SIDE / Math.max(width, height),
  )
  const canvas = document.createElement('canvas')
  canvas.width = width * sharpness
  canvas.height = height * sharpness
  drawing.setAttribute('width', canvas.width)
  drawing.setAttribute('height', canvas.height)
  drawing.style.maxWidth = 'none'

  const image = new Image()
  // Not `decode`, which waits until the window is seen.
  const loaded = new Promise((resolve, reject) => Object.assign(image, { onload: resolve, onerror: reject }))
  image.src = `data:image/svg+xml,${encodeURIComponent(new XMLSerializer().serializeToString(drawing))}`
  await loaded
  canvas.getContext('2d', { willReadFrequently: true }).drawImage(image, 0, 0)
  return { src: canvas.toDataURL(), width: Math.round(width), height: Math.round(height) }
}

/** Each theme's own is the colour of the page. */
const SECOND_COLOR = { neutral: '#bcd4f0', dark: '#2f4f78' }

/** A pie's legend in the colours of its pieces, and lines that would be dark in the dark. */
const themeCSS = `
  .legend rect { opacity: 0.7 }
  [stroke="#444444"] { stroke: #777 }
  [fill="#444444"] { fill: #777 }`

async function draw({ text, theme, fontFamily }) {
  const look = { theme, themeVariables: { cScale1: SECOND_COLOR[theme] }, themeCSS, fontFamily }
  // A diagram that failed would leave its own settings to all later ones.
  mermaid.mermaidAPI.reset()
  mermaid.initialize({ startOnLoad: false, securityLevel: 'strict', suppressErrorRendering: true, ...look })
  const { svg } = await mermaid.render('diagram', text)
  const place = document.createElement('div')
  place.innerHTML = svg
  return paint(place.firstElementChild)
}

addEventListener('message', async ({ data, ports: [port] }) => {
  port.postMessage(await draw(data).catch(() => 'failed'))
})
