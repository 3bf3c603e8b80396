/*
 * Holds the state that the editor and the menus around it share: the slash menu, the table at the
 * caret, the callout menu, the file nodes and the block handle. `attach` connects it to a view and
 * returns the update and destroy hooks of a plugin view. Each update works out the slash menu and
 * table from the selection, and listeners are told to read the getters again. Actions on a block
 * start from the handle's current position.
 */
import type { Node } from '@milkdown/prose/model'
import { TextSelection, type Transaction } from '@milkdown/prose/state'
import type { EditorView } from '@milkdown/prose/view'
import type { BlockLabels, CalloutTone } from '../blockLabels.ts'
import { BlockHandle } from './BlockHandle.ts'
import { getKept, keep, keptPositionsKey } from './keptPositions.ts'

export type CalloutMenuRequest = { anchor: HTMLElement; tone: CalloutTone; setTone: (tone: CalloutTone) => void }
export type FileNodeEntry = { element: HTMLElement; url: string; name: string }
export type SlashMenuState = { filter: string; added: boolean; caret: DOMRect }
export type ActiveBlock = { position: number; node: Node }

/** What the editor's plugins and node views share with the menus around the text. */
export class BlockController {
  labels: BlockLabels
  readonly handle = new BlockHandle()
  private calloutMenu: CalloutMenuRequest | null = null
  private files: FileNodeEntry[] = []
  private menu: SlashMenuState | null = null
  private table: HTMLElement | null = null
  /** The filter at which the user closed the slash menu. */
  private dismissed: string | null = null
  private view: EditorView | null = null
  private isShown = true
  private readonly listeners = new Set<() => void>()

  constructor(labels: BlockLabels) {
    this.labels = labels
  }

  /** Node views read them when they are drawn. */
  setLabels(labels: BlockLabels) {
    this.labels = labels
  }

  /**
   * Arrow fields keep `this`, so the function and the getters below can be handed over on their
   * own. Calling the returned function ends the subscription.
   */
  readonly subscribe = (listener: () => void) => {
    this.listeners.add(listener)
    return () => void this.listeners.delete(listener)
  }

  readonly getMenu = () => this.menu
  readonly getTable = () => this.table
  readonly getCalloutMenu = () => this.calloutMenu
  readonly getFiles = () => this.files

  readonly setCalloutMenu = (request: CalloutMenuRequest | null) => {
    this.calloutMenu = request
    this.notify()
  }

  setFile(entry: FileNodeEntry) {
    // An element has at most one entry; setting it again replaces the old one and moves it to the
    // end. A new array is built so that readers can notice the change by reference.
    this.files = [...this.files.filter(({ element }) => element !== entry.element), entry]
    this.notify()
  }

  removeFile(element: HTMLElement) {
    this.files = this.files.filter((entry) => entry.element !== element)
    this.notify()
  }

  attach(view: EditorView) {
    this.view = view
    this.handle.attach(view)
    // A hidden text keeps its caret, but nothing may float where it was.
    const size = new ResizeObserver(() => {
      const isShown = view.dom.offsetWidth > 0
      // The observer also reports ordinary changes of width; only a switch between hidden and
      // shown matters here.
      if (isShown === this.isShown) return
      this.isShown = isShown
      this.handle.hide()
      this.update()
    })
    size.observe(view.dom)
    return {
      update: this.update,
      destroy: () => {
        size.disconnect()
        this.handle.detach()
        this.view = null
      },
    }
  }

  readonly dismissMenu = () => {
    // Remembered before the menu is cleared, as the filter is lost with it.
    this.dismissed = this.menu?.filter ?? null
    this.setMenu(null)
    if (this.view) keep(this.view, { added: null })
  }

  activeBlock(): ActiveBlock | null {
    const position = this.handle.position()
    // The node is read from the current document, so it is never older than the position beside
    // it.
    const node = position === null ? null : this.view?.state.doc.nodeAt(position)
    return node ? { position: position!, node } : null
  }

  /** Adds an empty paragraph behind the block at the handle, with the menu of blocks open. */
  readonly addBlock = () => {
    const { view } = this
    const block = this.activeBlock()
    if (!view || !block) return
    const { tr, schema } = view.state
    const added = placeBehind(tr, block)
    tr.insert(added, schema.nodes.paragraph!.create())
    // `added + 1` is the place inside the new paragraph. The meta marks the paragraph as added,
    // which lets the menu open there without a typed slash.
    tr.setSelection(TextSelection.create(tr.doc, added + 1)).setMeta(keptPositionsKey, { added })
    // Must come before the dispatch, or an earlier dismissal could keep the new menu closed.
    this.dismissed = null
    view.dispatch(tr.scrollIntoView())
    view.focus()
    this.handle.hide()
  }

  private readonly update = () => {
    const { view } = this
    if (!view || view.isDestroyed) return
    const isUsable = view.editable && this.isShown
    this.updateMenu(view, isUsable)
    this.updateTable(view, isUsable)
  }

  private updateMenu(view: EditorView, isUsable: boolean) {
    const { selection } = view.state
    const { $from, empty } = selection
    // The menu needs a bare caret at the end of a top-level paragraph.
    const qualifies =
      isUsable && empty && $from.depth === 1 && $from.parent.type.name === 'paragraph' && $from.pos === $from.end()
    const isAdded = qualifies && getKept(view.state).added === $from.before()
    const text = $from.parent.textContent.normalize('NFC')
    // "/he" gives the filter "he". In an added paragraph "he" gives the same, as no slash is
    // needed there.
    const filter = qualifies && (isAdded || text.startsWith('/')) ? text.replace(/^\//, '') : null
    // Closing the menu at "he" keeps it closed while the filter stays "he". Typing on to "hea"
    // forgets the dismissal and opens it again, and so does leaving the paragraph and coming back.
    if (filter !== this.dismissed) this.dismissed = null
    if (filter === null || this.dismissed !== null) return this.setMenu(null)
    const { left, top, bottom } = view.coordsAtPos($from.pos)
    this.setMenu({ filter, added: isAdded, caret: new DOMRect(left, top, 0, bottom - top) })
  }

  private updateTable(view: EditorView, isUsable: boolean) {
    const { $from } = view.state.selection
    let table: HTMLElement | null = null
    // Walks from the caret outwards without stopping at the first hit, so of nested tables the
    // outermost wins. While the editor is not usable the loop is skipped and the table becomes
    // null.
    for (let depth = $from.depth; isUsable && depth > 0; depth -= 1) {
      if ($from.node(depth).type.name === 'table') table = view.nodeDOM($from.before(depth)) as HTMLElement
    }
    if (table === this.table) return
    this.table = table
    this.notify()
  }

  private setMenu(menu: SlashMenuState | null) {
    // Most updates find no menu before or after, and listeners need not hear of those.
    if (menu === null && this.menu === null) return
    this.menu = menu
    this.notify()
  }

  private notify() {
    for (const listener of this.listeners) listener()
  }
}

/** A paragraph can't stand in a list, so one behind an item parts the list there. */
function placeBehind(tr: Transaction, { position, node }: ActiveBlock): number {
  const $block = tr.doc.resolve(position)
  if ($block.depth === 0) return position + node.nodeSize
  // Directly in a list this is the end of the item itself. For anything deeper it is the end of
  // the outermost item around it.
  const end = $block.depth === 1 ? position + node.nodeSize : $block.after(2)
  // Behind the last item nothing has to be parted, so the paragraph goes after the whole list.
  if (end === $block.end(1)) return $block.after(1)
  // In a list at 0 with two items of size 5, the first item ends at 6. The split puts a closing
  // and an opening edge there, and 7 lies between the two lists.
  tr.split(end)
  return end + 1
}
