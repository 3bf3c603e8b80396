/*
 * Keeps a draggable element beside the block at the pointer's height and starts a drag from it.
 * Pointer moves choose the block; scrolling and typing hide the handle again. While its menu is
 * open or focus is inside it, it neither follows nor hides. The remembered block can go stale as
 * the text changes, so `position` checks it against the view before anyone uses it. Call `attach`
 * before use and `detach` at the end.
 */
import { NodeSelection } from '@milkdown/prose/state'
import type { EditorView } from '@milkdown/prose/view'
import * as stylex from '@stylexjs/stylex'
import { layers, motion } from '../../tokens.stylex'
import { blockAt, type Block } from './blockAt.ts'
import { BlockDrag } from './BlockDrag.ts'

const DISTANCE = 8
/** How far left of the text the pointer still means the block beside it. */
const REACH = 80

/** Stands beside the block under the pointer; dragging it moves the block. What it holds is drawn by others. */
export class BlockHandle {
  readonly element = document.createElement('div')
  private view: EditorView | null = null
  private block: Block | null = null
  private isHeld = false
  private drag: BlockDrag | null = null

  constructor() {
    this.element.className = stylex.props(styles.handle).className ?? ''
    this.element.draggable = true
    this.element.dataset.show = 'false'
    this.element.dataset.mdBlockTools = ''
    this.element.addEventListener('dragstart', this.startDrag)
    this.element.addEventListener('dragend', this.endDrag)
  }

  attach(view: EditorView) {
    this.view = view
    document.body.append(this.element)
    document.addEventListener('pointermove', this.follow, { passive: true })
    window.addEventListener('scroll', this.hide, { capture: true, passive: true })
    view.dom.addEventListener('keydown', this.hide)
  }

  detach() {
    document.removeEventListener('pointermove', this.follow)
    // The capture flag has to match the one used when adding, or the listener would stay.
    window.removeEventListener('scroll', this.hide, { capture: true })
    this.view?.dom.removeEventListener('keydown', this.hide)
    this.endDrag()
    this.element.remove()
    this.view = null
    this.block = null
  }

  /** Where the block at the handle begins now. */
  position(): number | null {
    const { block, view } = this
    // A block whose element has left the text counts as gone.
    if (!block || !view?.dom.contains(block.dom)) return null
    if (view.nodeDOM(block.position) === block.dom) return block.position
    // Somebody else has written above it.
    const moved = blockAt(view, block.dom.getBoundingClientRect().top + 1)
    // Looks one pixel below the element's top and accepts the result only if it is the very same
    // element, so a neighbour is never taken for it.
    return moved?.dom === block.dom ? moved.position : null
  }

  /** Keeps the handle where it is while its menu is open. */
  hold(isHeld: boolean) {
    this.isHeld = isHeld
    // Comes after the flag is cleared, because `hide` does nothing while the handle is held.
    if (!isHeld) this.hide()
  }

  /** For the keyboard, which then comes to it. */
  showAtCaret() {
    const { view } = this
    if (!view) return
    const { top, bottom } = view.coordsAtPos(view.state.selection.head)
    // Uses the middle of the caret's line as the height to search at. Unlike `follow`, this moves
    // the handle even while it has focus.
    this.block = blockAt(view, (top + bottom) / 2)
    if (this.block) this.place(this.block)
  }

  readonly hide = () => {
    if (this.isInUse()) return
    this.element.dataset.show = 'false'
    this.block = null
  }

  private isInUse() {
    // Focus counts as use so that the handle does not vanish under someone working it by keyboard.
    return this.isHeld || this.element.contains(document.activeElement)
  }

  private readonly follow = (event: PointerEvent) => {
    const { view } = this
    // A pressed button means a selection or a drag is under way, which the handle must not
    // disturb.
    if (!view || this.isInUse() || event.buttons > 0 || this.element.contains(event.target as globalThis.Node)) return
    const { left, right, top, bottom, width } = view.dom.getBoundingClientRect()
    const isNear =
      event.clientX > left - REACH && event.clientX < right && event.clientY >= top && event.clientY <= bottom
    // Something may lie over the text, such as a dialog.
    const isOver =
      event.target instanceof Element && (view.dom.contains(event.target) || event.target.contains(view.dom))
    // A hidden text has no width and gets no handle, and neither does one that can't be edited.
    const block = view.editable && width > 0 && isNear && isOver ? blockAt(view, event.clientY) : null
    if (!block) return this.hide()
    // Moving within the same block leaves the handle in place, yet the block is stored anew below,
    // since its position may have changed.
    if (block.dom !== this.block?.dom) this.place(block)
    this.block = block
  }

  private place({ dom, left }: Block) {
    // A line height of "normal" parses to NaN, which leaves the lift at 0.
    const line = parseFloat(getComputedStyle(dom).lineHeight)
    const isText = dom.matches('p, h1, h2, h3, h4, h5, h6, li')
    // Centres the handle on the first line of text: a line of 24 and a handle of 20 pixels lower
    // it by 2. A taller handle gets a negative lift and moves up.
    const lift = isText && line ? (line - this.element.offsetHeight) / 2 : 0
    this.element.style.top = `${dom.getBoundingClientRect().top + lift}px`
    // With the text at 100 and a handle 24 wide this gives 68; the lower bound keeps it inside the
    // window.
    this.element.style.left = `${Math.max(0, left - DISTANCE - this.element.offsetWidth)}px`
    this.element.dataset.show = 'true'
  }

  private readonly startDrag = (event: DragEvent) => {
    const position = this.position()
    const { view, block } = this
    // Cancelling the event stops the browser from dragging when there is no valid block.
    if (!view || !block || position === null || !event.dataTransfer) return event.preventDefault()
    const selection = NodeSelection.create(view.state.doc, position)
    // The selection has to be set before the `BlockDrag` is made, which reads from it what is
    // being moved.
    view.dispatch(view.state.tr.setSelection(selection))
    const { dom, text } = view.serializeForClipboard(selection.content())
    // The HTML and the plain text are for targets outside; a drop handled by `BlockDrag` does not
    // read them.
    event.dataTransfer.setData('text/html', dom.innerHTML)
    event.dataTransfer.setData('text/plain', text)
    event.dataTransfer.effectAllowed = 'copyMove'
    event.dataTransfer.setDragImage(block.dom, 0, 0)
    this.drag = new BlockDrag(view)
  }

  /**
   * Also runs on `detach`, so an unfinished drag leaves no line or listeners in the page.
   */
  private readonly endDrag = () => {
    this.drag?.end()
    this.drag = null
    this.hide()
  }
}

const styles = stylex.create({
  handle: {
    position: 'fixed',
    zIndex: layers.zIndexFloating,
    display: 'flex',
    cursor: 'grab',
    opacity: { default: 1, ':is([data-show="false"])': 0 },
    visibility: { default: 'visible', ':is([data-show="false"])': 'hidden' },
    transitionProperty: 'opacity',
    transitionDuration: motion.durationFast,
  },
})
