/*
 * Shows code blocks as pre and code elements, and adds a drawing to those whose language is
 * mermaid. ProseMirror keeps the code element up to date, while the drawing beside it is managed
 * here. Edits and changes of the colour scheme both go through draw(), which calls off the drawing
 * before it, so an older result can't replace a newer one.
 */
import { codeBlockSchema } from '@milkdown/preset-commonmark'
import type { Node } from '@milkdown/prose/model'
import type { EditorView, NodeView } from '@milkdown/prose/view'
import { $view } from '@milkdown/utils'
import { drawDiagram } from '../view/diagram.ts'
import { isDarkScheme, onSchemeChange } from '../view/scheme.ts'

const DRAW_DELAY_MS = 300

const isDiagram = ({ attrs }: Node) => attrs.language === 'mermaid'

function codeElements(language: string) {
  const pre = document.createElement('pre')
  const code = document.createElement('code')
  if (language) pre.dataset.language = language
  pre.append(code)
  return { pre, code }
}

/** Code, and for a diagram its drawing below; who only reads sees the drawing alone. */
function codeView(node: Node, view: EditorView): NodeView {
  const { pre, code } = codeElements(node.attrs.language)
  // A change of language gives false, and ProseMirror builds a new view, with or without a
  // drawing.
  const isSame = (next: Node) => next.type === node.type && next.attrs.language === node.attrs.language
  if (!isDiagram(node)) return { dom: pre, contentDOM: code, update: isSame }

  const dom = document.createElement('div')
  const place = document.createElement('div')
  place.className = 'md-diagram'
  place.contentEditable = 'false'
  dom.append(pre, place)
  let shown: string | undefined
  let drawing = new AbortController()
  const draw = (text: string, delay: number) => {
    const isDark = isDarkScheme()
    // Scheme and text together make the key: the same text is drawn again when the scheme changes,
    // but not when an update alters neither.
    if (`${isDark}${text}` === shown) return
    shown = `${isDark}${text}`
    drawing.abort()
    drawing = new AbortController()
    // Each run keeps its own signal, because drawing points to a new controller by the time an
    // older run ends.
    const { signal } = drawing
    setTimeout(async () => {
      const drawn = await drawDiagram(text, isDark, signal).catch(() => null)
      // While the text can't be read, the last drawing stays.
      if (signal.aborted || !drawn) return
      place.replaceChildren(Object.assign(new Image(), drawn, { alt: text }))
      // Hidden only after a drawing has succeeded, so a reader sees the code of a diagram that
      // can't be drawn.
      pre.hidden = !view.editable
    }, delay)
  }
  draw(node.textContent, 0)
  // Reads the element, since node is still the one the view was created with.
  const stopFollowing = onSchemeChange(() => draw(code.textContent, 0))
  return {
    dom,
    contentDOM: code,
    update(next) {
      if (!isSame(next)) return false
      draw(next.textContent, DRAW_DELAY_MS)
      return true
    },
    // Putting in the image and hiding the code change the DOM outside the code element.
    // ProseMirror would otherwise take that for an edit and read the block again.
    ignoreMutation: (mutation) => mutation.type !== 'selection' && !code.contains(mutation.target),
    destroy() {
      stopFollowing()
      drawing.abort()
    },
  }
}

export const codeBlockView = $view(codeBlockSchema.node, () => codeView)
