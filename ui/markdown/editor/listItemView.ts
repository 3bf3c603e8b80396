import type { Node } from '@milkdown/prose/model'
import type { EditorView, NodeView, NodeViewConstructor } from '@milkdown/prose/view'

/** A to-do: its box, and beside it whatever the item holds. */
class TodoView implements NodeView {
  readonly dom = document.createElement('li')
  readonly contentDOM = document.createElement('div')
  private readonly box = document.createElement('input')

  constructor(node: Node, view: EditorView, getPosition: () => number | undefined) {
    this.box.type = 'checkbox'
    this.box.contentEditable = 'false'
    // Who only reads can't tick it, and the text of others is one stop of the Tab key.
    this.box.tabIndex = -1
    // The caret stays where it is.
    this.box.addEventListener('mousedown', (event) => event.preventDefault())
    this.box.addEventListener('click', (event) => {
      const position = getPosition()
      if (!view.editable || position === undefined) event.preventDefault()
      else view.dispatch(view.state.tr.setNodeAttribute(position, 'checked', this.box.checked))
    })
    this.dom.append(this.box, this.contentDOM)
    this.show(node)
  }

  update(node: Node) {
    if (node.type.name !== 'list_item' || node.attrs.checked === null) return false
    this.show(node)
    return true
  }

  ignoreMutation(mutation: { type: string; target: globalThis.Node }) {
    return mutation.type !== 'selection' && !this.contentDOM.contains(mutation.target)
  }

  private show(node: Node) {
    this.box.checked = node.attrs.checked
    this.box.ariaLabel = node.firstChild?.textContent ?? ''
  }
}

function plainItem(node: Node): NodeView {
  const dom = document.createElement('li')
  return { dom, contentDOM: dom, update: (next) => next.type === node.type && next.attrs.checked === null }
}

export const listItemView: NodeViewConstructor = (node, view, getPosition) =>
  node.attrs.checked === null ? plainItem(node) : new TodoView(node, view, getPosition)
