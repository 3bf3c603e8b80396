import { Plugin, type Selection } from '@milkdown/prose/state'
import type { EditorView } from '@milkdown/prose/view'
import { $prose } from '@milkdown/utils'

const BLOCKS_IN_PIECE = 50

/**
 * Lets Chromium skip what is far from the caret in a long text: with every key it would go through all blocks several
 * times. The pieces stand in a shadow tree, so that the blocks stay siblings in the page, as the editor needs them.
 */
class LayoutPieces {
  readonly #view: EditorView
  readonly #changes = new MutationObserver(() => this.#distribute())
  readonly #slots: HTMLSlotElement[] = []
  readonly #skipped = new Set<HTMLSlotElement>()

  constructor(view: EditorView) {
    this.#view = view
    // The same element may have had pieces already, with an earlier set of plugins.
    view.dom.shadowRoot?.replaceChildren()
    this.#changes.observe(view.dom, { childList: true })
    this.#distribute()
  }

  /** Nothing is drawn of a new block, and no caret, before it has its place. */
  readonly update = () => {
    if (this.#changes.takeRecords().length > 0) this.#distribute()
    this.#skipFarPieces()
  }

  readonly destroy = () => this.#changes.disconnect()

  #distribute() {
    const { dom } = this.#view
    const blocks = [...dom.children]
    if (!dom.shadowRoot && blocks.length < 4 * BLOCKS_IN_PIECE) return
    let pieces = this.#slots.map((): Element[] => [])
    let index = 0
    for (const block of blocks) {
      // A new block joins the one before it: the others keep their pieces, whose heights are known.
      if (block.assignedSlot) index = Math.max(index, this.#slots.indexOf(block.assignedSlot))
      pieces[index]?.push(block)
    }
    if (pieces.length === 0 || pieces.some(({ length }) => length === 0 || length > 2 * BLOCKS_IN_PIECE)) {
      pieces = Array.from({ length: Math.ceil(blocks.length / BLOCKS_IN_PIECE) }, (_, piece) =>
        blocks.slice(piece * BLOCKS_IN_PIECE, (piece + 1) * BLOCKS_IN_PIECE),
      )
    }
    for (const slot of this.#slots.splice(pieces.length)) slot.remove()
    while (this.#slots.length < pieces.length) this.#slots.push(this.#addPiece())
    this.#slots.forEach((slot, piece) => slot.assign(...pieces[piece]!))
  }

  #addPiece() {
    const { dom } = this.#view
    const root = dom.shadowRoot ?? dom.attachShadow({ mode: 'open', slotAssignment: 'manual' })
    // With boxes around the slots, Chromium would lose selections that reach from one into another.
    const slot = document.createElement('slot')
    slot.style.cssText = 'display: flow-root; overflow-clip-margin: 4em'
    // The margins of two blocks would add up between pieces.
    if (this.#slots.length > 0) slot.style.marginBlockStart = 'calc(-1 * var(--md-gap))'
    root.append(slot)
    return slot
  }

  /** The caret can only be moved to what has been drawn: around it, and at both ends, everything is. */
  #skipFarPieces() {
    if (this.#slots.length === 0) return
    const { $anchor, $head } = this.#view.state.selection
    const near = [$anchor, $head].map((place) => this.#pieceAt(place))
    const last = this.#slots.length - 1
    const isFar = this.#slots.map(
      (_, index) => index > 0 && index < last && near.every((piece) => Math.abs(piece - index) > 1),
    )
    const changed = this.#slots.filter((slot, index) => this.#skipped.has(slot) !== isFar[index])
    // All are measured before any is changed, which would have the page laid out for each.
    const heights = changed.map(({ offsetHeight }) => offsetHeight)
    changed.forEach((slot, index) => {
      const { style } = slot
      if (this.#skipped.delete(slot)) style.contentVisibility = 'visible'
      else if (heights[index]! > 0) {
        this.#skipped.add(slot)
        style.contentVisibility = 'auto'
        style.containIntrinsicBlockSize = `auto ${heights[index]}px`
      }
    })
  }

  #pieceAt(place: Selection['$head']) {
    const block = this.#view.nodeDOM(place.depth > 0 ? place.before(1) : place.pos)
    const slot = block instanceof Element && block.assignedSlot
    return slot ? this.#slots.indexOf(slot) : this.#slots.length - 1
  }
}

export const layoutPieces = $prose(() => new Plugin({ view: (view) => new LayoutPieces(view) }))
