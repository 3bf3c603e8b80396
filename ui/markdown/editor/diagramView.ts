import { codeBlockSchema } from '@milkdown/preset-commonmark'
import type { Node } from '@milkdown/prose/model'
import type { EditorView, NodeView } from '@milkdown/prose/view'
import { $view } from '@milkdown/utils'
import { drawDiagram } from '../view/diagram.ts'
import { isDarkScheme } from '../view/scheme.ts'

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
function codeView(node: Node, view: EditorView, withImages: boolean): NodeView {
  const { pre, code } = codeElements(node.attrs.language)
  const isSame = (next: Node) => next.type === node.type && next.attrs.language === node.attrs.language
  if (!isDiagram(node)) return { dom: pre, contentDOM: code, update: isSame }

  const dom = document.createElement('div')
  const drawing = document.createElement('div')
  drawing.className = 'md-diagram'
  drawing.contentEditable = 'false'
  dom.append(pre, drawing)
  let timer: ReturnType<typeof setTimeout> | undefined
  let shown: string | undefined
  const draw = (text: string, delay: number) => {
    if (text === shown) return
    shown = text
    clearTimeout(timer)
    timer = setTimeout(async () => {
      const svg = await drawDiagram(text, { isDark: isDarkScheme(), withImages }).catch(() => null)
      // While the text can't be read, the last drawing stays.
      if (svg === null || text !== shown) return
      drawing.innerHTML = svg
      pre.hidden = !view.editable
    }, delay)
  }
  draw(node.textContent, 0)
  return {
    dom,
    contentDOM: code,
    update(next) {
      if (!isSame(next)) return false
      draw(next.textContent, DRAW_DELAY_MS)
      return true
    },
    ignoreMutation: (mutation) => mutation.type !== 'selection' && !code.contains(mutation.target),
    destroy: () => clearTimeout(timer),
  }
}

export const codeBlockView = (withImages: boolean) =>
  $view(codeBlockSchema.node, () => (node, view) => codeView(node, view, withImages))
