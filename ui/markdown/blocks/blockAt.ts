import type { Node } from '@milkdown/prose/model'
import type { EditorView } from '@milkdown/prose/view'

/** A block that can be acted on, and the left edge of the top-level block that it is in. */
export type Block = { position: number; node: Node; dom: HTMLElement; left: number }

/** The top-level block at a height, or the list item there: nothing inside other blocks is one of its own. */
export function blockAt(view: EditorView, y: number): Block | null {
  const top = childAt(view, view.state.doc, 0, y)
  if (!top) return null
  const { left } = top.dom.getBoundingClientRect()
  let block = top
  let inner = isList(top.node) ? top : null
  while (inner) {
    const item = childAt(view, inner.node, inner.position + 1, y)
    if (!item) break
    block = item
    const nested = childAt(view, item.node, item.position + 1, y)
    inner = nested && isList(nested.node) && contains(nested.dom, y) ? nested : null
  }
  return { ...block, left }
}

const isList = ({ type }: Node) => type.name === 'bullet_list' || type.name === 'ordered_list'

function contains(dom: HTMLElement, y: number) {
  const { top, bottom } = dom.getBoundingClientRect()
  return y >= top && y <= bottom
}

/** The last child that begins above a height, found by halving. */
export function childAt(view: EditorView, parent: Node, start: number, y: number) {
  const positions: number[] = []
  parent.forEach((_, offset) => positions.push(start + offset))
  const domAt = (index: number) => view.nodeDOM(positions[index]!) as HTMLElement | null
  let low = 0
  let high = positions.length - 1
  while (low < high) {
    const middle = Math.ceil((low + high) / 2)
    if ((domAt(middle)?.getBoundingClientRect().top ?? Infinity) <= y) low = middle
    else high = middle - 1
  }
  const dom = positions.length > 0 ? domAt(low) : null
  return dom instanceof HTMLElement ? { position: positions[low]!, node: parent.child(low), dom } : null
}
