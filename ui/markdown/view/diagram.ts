import mermaidScript from 'mermaid/dist/mermaid.min.js?url'
import { fonts } from '../../tokens.stylex'
import frameScript from './diagramFrame.js?url'

const TIME_LIMIT_MS = 5000

/** What an `img` needs to show a diagram. */
export type Drawing = { src: string; width: number; height: number }

let opened: Promise<HTMLIFrameElement> | undefined
/** Mermaid has one state for all diagrams, so it draws them one after another. */
let lastDrawing: Promise<unknown> = Promise.resolve()

/** Fails when the text can't be read or takes too long. What nobody waits for when its turn comes is left out. */
export function drawDiagram(text: string, isDark: boolean, signal: AbortSignal): Promise<Drawing> {
  const drawing = lastDrawing.then(() => {
    signal.throwIfAborted()
    return draw(text, isDark)
  })
  lastDrawing = drawing.catch(() => {})
  return drawing
}

async function draw(text: string, isDark: boolean): Promise<Drawing> {
  const frame = await (opened ??= openFrame())
  const { port1: answers, port2: port } = new MessageChannel()
  const answer = new Promise<Drawing | 'failed' | 'late'>((resolve) => {
    answers.onmessage = ({ data }) => resolve(data)
    setTimeout(resolve, TIME_LIMIT_MS, 'late')
  })
  // The page's own font would have to be loaded.
  const request = { text, theme: isDark ? 'dark' : 'neutral', fontFamily: fonts.fontSans }
  frame.contentWindow!.postMessage(request, '*', [port])
  const drawing = await answer
  if (drawing === 'late') {
    frame.remove()
    opened = undefined
  }
  if (typeof drawing === 'string') throw new Error(`Drawing a diagram: ${drawing}`)
  const { src, width, height } = drawing
  // Should a text ever get its own scripts to run in the frame, this would be their way out.
  if (!src.startsWith('data:image/png')) throw new Error('Drawing a diagram: not an image')
  return { src, width, height }
}

/**
 * Who writes a diagram could have its readers' windows ask any address, or keep them busy for hours. In this frame
 * nothing is loaded but what draws, and the browser gives it a process of its own.
 */
function openFrame(): Promise<HTMLIFrameElement> {
  const frame = document.createElement('iframe')
  frame.sandbox.add('allow-scripts')
  // Texts are measured in it, so it must have a size; some diagrams get as wide as it is, and are to fit into a text.
  frame.style.cssText = 'position: fixed; inset: 0; width: 720px; height: 100%; border: 0; visibility: hidden'
  frame.srcdoc = `<!doctype html>
    <meta http-equiv="Content-Security-Policy"
      content="default-src 'none'; script-src ${location.origin}; style-src 'unsafe-inline'; img-src data:">
    <body>
    <script src="${mermaidScript}"></script>
    <script src="${frameScript}"></script>`
  return new Promise((resolve) => {
    frame.onload = () => resolve(frame)
    document.documentElement.append(frame)
  })
}
