/*
 * Builds the elements for callouts, toggles and files in the editor and connects them to the block
 * controller. Callouts and toggles give ProseMirror a `contentDOM` for their children and set a
 * button of their own beside it, while a file is an empty box that is reported to the controller
 * for `FilePortals` to fill. `update` keeps the elements while the node type stays the same, so an
 * open fold or an anchored menu survives edits.
 */
import type { Node } from '@milkdown/prose/model'
import type { EditorView, NodeView, ViewMutationRecord } from '@milkdown/prose/view'
import type { CalloutTone } from '../blockLabels.ts'
import { controlTabIndex } from '../editor/toolKeys.ts'
import type { BlockController } from './BlockController.ts'

type GetPosition = () => number | undefined

function element(name: string, className: string) {
  const created = document.createElement(name)
  created.className = className
  return created
}

function button(className: string, view: EditorView, onClick: () => void) {
  const created = element('button', className) as HTMLButtonElement
  created.type = 'button'
  created.contentEditable = 'false'
  created.tabIndex = controlTabIndex(view)
  // The caret stays where it is.
  created.addEventListener('mousedown', (event) => event.preventDefault())
  created.addEventListener('click', onClick)
  return created
}

/**
 * True means that ProseMirror ignores the change. Selection changes and edits within the body get
 * through; attributes of the body itself and everything outside it, such as the button's text,
 * don't.
 */
const onlyInside = (body: HTMLElement) => (mutation: ViewMutationRecord) =>
  mutation.type !== 'selection' &&
  (mutation.target === body ? mutation.type === 'attributes' : !body.contains(mutation.target))

export function calloutView(
  controller: BlockController,
  node: Node,
  view: EditorView,
  getPosition: GetPosition,
): NodeView {
  const dom = element('div', 'md-callout')
  const contentDOM = element('div', 'md-callout-content')
  const tone = button('md-callout-tone', view, () =>
    controller.setCalloutMenu({ anchor: tone, tone: dom.dataset.tone as CalloutTone, setTone }),
  )
  const setTone = (next: CalloutTone) => {
    // Edits may have moved the callout since its menu opened, so the position is asked for only
    // now. It is undefined once the callout is gone, and then nothing happens.
    const position = getPosition()
    if (position !== undefined) view.dispatch(view.state.tr.setNodeAttribute(position, 'tone', next))
  }
  const show = ({ attrs }: Node) => {
    dom.dataset.tone = attrs.tone
    tone.textContent = controller.labels.tones[attrs.tone as CalloutTone]
    tone.disabled = !view.editable
  }
  dom.append(tone, contentDOM)
  show(node)
  return {
    dom,
    contentDOM,
    update(next) {
      // Returning false makes ProseMirror build a new view for the other type of node.
      if (next.type !== node.type) return false
      show(next)
      return true
    },
    ignoreMutation: onlyInside(contentDOM),
  }
}

/** Folds and unfolds a toggle; the keys need to know about it too. */
const folds = new WeakMap<globalThis.Node, (isOpen: boolean) => void>()

/**
 * The fold is kept only in the element's `data-open`, so folding changes neither the document nor
 * its undo history. There must be a node at the position.
 */
export const isToggleOpen = (view: EditorView, position: number) =>
  (view.nodeDOM(position) as HTMLElement).dataset.open === 'true'

export const openToggle = (view: EditorView, position: number) => folds.get(view.nodeDOM(position)!)?.(true)

export function toggleView(
  controller: BlockController,
  node: Node,
  view: EditorView,
  getPosition: GetPosition,
): NodeView {
  const dom = element('div', 'md-toggle')
  const contentDOM = element('div', 'md-toggle-content')
  const setOpen = (isOpen: boolean) => {
    dom.dataset.open = String(isOpen)
    // `caret` is declared below, so `setOpen` must not be called before the button is made.
    caret.ariaExpanded = String(isOpen)
    caret.ariaLabel = isOpen ? controller.labels.collapse : controller.labels.expand
  }
  const caret = button('md-toggle-caret', view, () => setOpen(dom.dataset.open !== 'true'))
  const position = getPosition() ?? 0
  const { from } = view.state.selection
  // A new toggle starts open if the selection begins inside it: at position 10 with size 8, that
  // is from 11 to 17. In a read-only editor it starts folded.
  setOpen(view.editable && from > position && from < position + node.nodeSize)
  folds.set(dom, setOpen)
  dom.append(caret, contentDOM)
  return { dom, contentDOM, update: (next) => next.type === node.type, ignoreMutation: onlyInside(contentDOM) }
}

export function fileView(controller: BlockController, node: Node): NodeView {
  const dom = element('div', 'md-file')
  dom.contentEditable = 'false'
  // The element identifies the file to the controller, so an update reports the same one again and
  // `destroy` removes it by that.
  const show = ({ attrs }: Node) => controller.setFile({ element: dom, url: attrs.url, name: attrs.name })
  show(node)
  return {
    dom,
    update(next) {
      if (next.type !== node.type) return false
      show(next)
      return true
    },
    // React draws the card in here, and ProseMirror would otherwise take that for an edit.
    ignoreMutation: () => true,
    destroy: () => controller.removeFile(dom),
  }
}
