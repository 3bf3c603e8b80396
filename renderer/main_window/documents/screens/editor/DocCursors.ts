/*
 * Exchanges carets between people who have the same document open. Local selection changes are
 * debounced and sent as offsets within a block, so that they still fit when other blocks grow or
 * shrink. Incoming cursors are kept by client and drawn as editor decorations, once their user is
 * among the viewers and their block is in the document. An interval sends the local caret again
 * and redraws, which also lets silent clients fade out; stop() must be called to end it.
 */
import type { Node } from '@milkdown/prose/model'
import { Decoration } from '@milkdown/prose/view'
import type { DocCursor, FileViewer, Id } from '~/api/index.ts'
import { readCaret } from '~/ui/markdown/editor/settled.ts'
import type { DocSync } from '../sync/DocSync.ts'
import {
  CURSOR_COLORS,
  cursorCaretElement,
  cursorColorIndex,
  cursorSelectionClass,
  showCaretName,
} from './cursorLook.ts'
import type { DocEditorContent } from './DocEditorContent.ts'
import type { PlacedUnit } from './docUnits.ts'

const CURSOR_SEND_DEBOUNCE_MS = 150
const CURSOR_REFRESH_INTERVAL_MS = 10_000
/**
 * Thirty seconds, so a caret outlives two lost refreshes before it disappears.
 */
const CURSOR_EXPIRY_MS = 3 * CURSOR_REFRESH_INTERVAL_MS

/** Another person's selection, as the document's events bring it. */
export type IncomingCursor = DocCursor & { user_id: Id }

interface RemoteCursor {
  cursor: IncomingCursor
  seenAt: number
}

const clamp = (value: number, low: number, high: number) => Math.min(Math.max(value, low), high)

/** An emoji has two halves, and parted by a caret neither can be drawn. */
function isInsideCharacter(node: Node, offset: number): boolean {
  // In "a😀" offset 2 lies between the halves: the text from 1 to 3 is one surrogate pair. At
  // either end of the node there is no character on both sides, so the answer is false.
  const [before, after] = [offset - 1, offset + 1]
  if (before < 0 || after > node.content.size) return false
  return /^[\uD800-\uDBFF][\uDC00-\uDFFF]$/.test(node.textBetween(before, after))
}

/** Shows the others where the user's caret is, and the user where theirs are. */
export class DocCursors {
  private readonly content: DocEditorContent
  private readonly sync: DocSync
  private readonly send: (cursor: DocCursor) => void
  private readonly clientId = crypto.randomUUID()
  private readonly remote = new Map<Id, RemoteCursor>()
  /** What is drawn of each, which the editor keeps while it can. */
  private readonly carets = new Map<Id, HTMLElement>()
  private viewers: readonly FileViewer[] = []
  private sendTimer: ReturnType<typeof setTimeout> | undefined
  private readonly resendTimer: ReturnType<typeof setInterval>

  constructor(content: DocEditorContent, sync: DocSync, send: (cursor: DocCursor) => void) {
    this.content = content
    this.sync = sync
    this.send = send
    this.resendTimer = setInterval(() => {
      this.sendLocal()
      this.render()
    }, CURSOR_REFRESH_INTERVAL_MS)
  }

  selectionChanged(): void {
    // Each change starts the wait anew, so a run of quick moves sends one message, 150 ms after
    // the last.
    clearTimeout(this.sendTimer)
    this.sendTimer = setTimeout(() => this.sendLocal(), CURSOR_SEND_DEBOUNCE_MS)
  }

  show(cursor: IncomingCursor): void {
    const { client_id, block_id, head } = cursor
    // The user's own cursor may come back with the events. The id is made per instance, so a
    // second window of the same user still counts as another client.
    if (client_id === this.clientId) return
    const last = this.remote.get(client_id)?.cursor
    this.remote.set(client_id, { cursor, seenAt: Date.now() })
    this.render()
    const caret = this.carets.get(client_id)
    // The name comes up for a new client or a real move, but not for the periodic refresh, which
    // repeats the same place. Without an earlier cursor the first comparison already holds, so
    // `last.head` isn't reached.
    if (caret && (last?.block_id !== block_id || last.head !== head)) showCaretName(caret)
  }

  setViewers(viewers: readonly FileViewer[]): void {
    this.viewers = viewers
    this.render()
  }

  stop(): void {
    clearTimeout(this.sendTimer)
    clearInterval(this.resendTimer)
  }

  private sendLocal(): void {
    const selection = this.content.selection()
    if (!selection) return
    const { anchor, head } = selection
    const units = this.content.placedUnits()
    // The end is exclusive, so a position on the border of two units belongs to the later one. The
    // index found here also picks the block id, which relies on units and ids being in the same
    // order.
    const index = units.findIndex(({ from, to }) => from <= anchor && anchor < to)
    const unit = units[index]
    const block_id = this.sync.blockIds()[index]
    if (!unit || !block_id) return
    const { from, to } = unit
    // Both offsets count from the start of the anchor's block, and a head outside it is cut off at
    // its edge. With a block from 10 to 20, anchor 12 and head 25 are sent as 2 and 10.
    this.send({ client_id: this.clientId, block_id, anchor: anchor - from, head: clamp(head, from, to) - from })
  }

  private render(): void {
    // Must come before the decorations change: the browser may have moved the caret without the
    // editor knowing, and redrawing would put it back to the old place.
    readCaret()
    const units = this.content.placedUnits()
    const places = new Map(this.sync.blockIds().map((id, index) => [id, units[index]]))
    const now = Date.now()
    const decorations = [...this.remote.values()].flatMap(({ cursor, seenAt }) => {
      const viewer = this.viewers.find(({ id }) => id === cursor.user_id)
      const unit = places.get(cursor.block_id)
      // A cursor that can't be drawn is skipped but stays in the map, so it appears as soon as its
      // viewer or block arrives.
      return viewer && unit && now - seenAt <= CURSOR_EXPIRY_MS ? this.draw(cursor, viewer, unit) : []
    })
    this.content.decorate(decorations)
  }

  private draw(
    { client_id, ...cursor }: IncomingCursor,
    { name }: FileViewer,
    { from, to, node }: PlacedUnit,
  ): Decoration[] {
    const color = CURSOR_COLORS[cursorColorIndex(client_id)]!
    // The documents of two people may differ for a moment.
    const placeOf = (offset: number) => {
      // Keeps the place within the node's content. For a block from 10 to 16, offset 9 would give
      // 19 and becomes 15, while offset 0 becomes 11. The inner Math.max keeps the upper bound
      // from falling below the lower one in very small nodes.
      const place = clamp(from + offset, from + 1, Math.max(from + 1, to - 1))
      return isInsideCharacter(node, place - from - 1) ? place - 1 : place
    }
    const [anchor, head] = [placeOf(cursor.anchor), placeOf(cursor.head)]
    const createCaret = () => {
      const caret = cursorCaretElement(color, name)
      this.carets.set(client_id, caret)
      return caret
    }
    // While the key stays the same the editor reuses the element and doesn't call createCaret, so
    // the map goes on pointing at the one on screen. A changed name gives a new key and so a new
    // element.
    const caret = Decoration.widget(head, createCaret, { side: 1, key: `${client_id}:${name}` })
    if (anchor === head) return [caret]
    const selection = { class: cursorSelectionClass(color) }
    return [Decoration.inline(Math.min(anchor, head), Math.max(anchor, head), selection), caret]
  }
}
