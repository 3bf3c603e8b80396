/*
 * Carries out one drag of a block, from its start until `end` is called. While the pointer moves,
 * a line shows the edge where the block would land; dropping deletes the block and inserts it
 * there in a single transaction. What is dragged is not passed in but read from the editor's node
 * selection, which must therefore be set while the drag runs.
 */
import type { Node } from '@milkdown/prose/model'
import { NodeSelection } from '@milkdown/prose/state'
import type { EditorView } from '@milkdown/prose/view'
import * as stylex from '@stylexjs/stylex'
import { colors, layers, radii } from '../../tokens.stylex'
import { blockAt, childAt } from './blockAt.ts'

type Place = { position: number; inList: boolean; left: number; right: number; y: number }

/**
 * Moves the selected block to wherever it is let go. Only the height counts: the pointer comes from beside the text and
 * mostly stays there.
 */
export class BlockDrag {
  private readonly view: EditorView
  private readonly line = document.createElement('div')

  constructor(view: EditorView) {
    this.view = view
    this.line.className = stylex.props(styles.line).className ?? ''
    this.line.hidden = true
    document.body.append(this.line)
    // Listening on the document in the capture phase lets these handlers run before the editor's
    // own.
    document.addEventListener('dragover', this.over, { capture: true })
    document.addEventListener('drop', this.drop, { capture: true })
  }

  /**
   * Must be called after every drag, dropped or not, or the line and the listeners stay behind.
   */
  readonly end = () => {
    document.removeEventListener('dragover', this.over, { capture: true })
    document.removeEventListener('drop', this.drop, { capture: true })
    this.line.remove()
  }

  private dragged() {
    const { selection } = this.view.state
    return selection instanceof NodeSelection ? selection : null
  }

  private readonly over = (event: DragEvent) => {
    const place = this.placeAt(event)
    this.line.hidden = place === null
    if (!place) return
    // Without this the browser would not allow a drop here.
    event.preventDefault()
    event.stopPropagation()
    // The line is 3 pixels high, so it starts one above the edge to be centred on it: an edge at
    // 140 gives 139 to 142.
    Object.assign(this.line.style, {
      top: `${place.y - 1}px`,
      left: `${place.left}px`,
      width: `${place.right - place.left}px`,
    })
  }

  private readonly drop = (event: DragEvent) => {
    const place = this.placeAt(event)
    const dragged = this.dragged()
    if (!place || !dragged) return
    event.preventDefault()
    event.stopPropagation()
    // For a node selection `$from.parent` is what holds the node, so for an item it is the list.
    // An emptied copy of that list serves as the wrapper below.
    const { node, from, to, $from } = dragged
    // Either edge of the block, or a place inside it, would mean no move. The event has been
    // consumed by then, so the editor does not handle it either.
    if (place.position >= from && place.position <= to) return
    // An item that leaves its list takes one of the same kind along.
    const moved =
      isItem(node) && !place.inList ? $from.parent.copy($from.parent.content.cut(0, 0).addToEnd(node)) : node
    const tr = this.view.state.tr.deleteRange(from, to)
    // The target was measured before the deletion and has to be shifted by it: with a block from 0
    // to 5 removed, 12 becomes 7.
    const position = tr.mapping.map(place.position)
    tr.insert(position, moved)
    this.view.dispatch(tr.setSelection(NodeSelection.create(tr.doc, position)).scrollIntoView())
    this.view.focus()
  }

  /** Before or behind the block at that height, whichever edge is nearer. */
  private placeAt({ clientX, clientY }: DragEvent): Place | null {
    const { view } = this
    const { left, right } = view.dom.getBoundingClientRect()
    const dragged = this.dragged()
    // The margin is wider on the left, where the handle stands.
    if (!dragged || clientX < left - 120 || clientX > right + 40) return null
    const top = childAt(view, view.state.doc, 0, clientY)
    // Only an item may land among items; any other block is placed between top-level blocks.
    const target = isItem(dragged.node) ? blockAt(view, clientY) : top
    if (!target) return null
    const box = target.dom.getBoundingClientRect()
    // With a top of 100 and a height of 40 the middle is 120, so a pointer at 125 means behind the
    // block.
    const isBehind = clientY > box.top + box.height / 2
    return {
      position: target.position + (isBehind ? target.node.nodeSize : 0),
      inList: isItem(target.node),
      left: box.left,
      right,
      y: isBehind ? box.bottom : box.top,
    }
  }
}

const isItem = ({ type }: Node) => type.name === 'list_item'

const styles = stylex.create({
  line: {
    position: 'fixed',
    zIndex: layers.zIndexFloating,
    height: 3,
    borderRadius: radii.full,
    backgroundColor: colors.brand,
    pointerEvents: 'none',
  },
})
