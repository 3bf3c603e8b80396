import {
  draggedDays,
  draggedRange,
  type TimelineChange,
  type TimelineChangeKind,
  type TimelineDragState,
} from './timelineDrag.ts'
import { DAY_WIDTH, type TimelineItem, type TimelineRange } from './timelineScale.ts'

export interface TimelineSnapshot {
  /** The row under the pointer. */
  activeItemId: string | null
  /** Where the pointer is, from the left edge of the first day. */
  hoverX: number | null
  drag: TimelineDragState | null
  /** Where the dragged bar is drawn, and stays until its caller has its new dates. */
  preview: (TimelineRange & { itemId: string }) | null
}

/** The cache reports a change a moment after it was sent: without this the bar would jump back for a frame. */
const PREVIEW_AFTER_DROP_MS = 100

/** In days, as in a calendar. */
const STEPS: Readonly<Record<string, number>> = { ArrowLeft: -1, ArrowRight: 1, ArrowUp: -7, ArrowDown: 7 }

interface BarPress<Item extends TimelineItem> {
  item: Item
  kind: TimelineChangeKind
  /** Where the bar is drawn now. */
  range: TimelineRange
  /** Where the pointer is. Without it the bar follows the arrow keys. */
  clientX?: number
  onChange: (change: TimelineChange<Item>) => void
}

/** What the pointer does in a timeline. It stands outside of React's states, so that only what moves is drawn again. */
export class TimelineStore {
  #snapshot: TimelineSnapshot = { activeItemId: null, hoverX: null, drag: null, preview: null }
  readonly #listeners = new Set<() => void>()
  #endDrag: (() => void) | undefined
  #forgetting: ReturnType<typeof setTimeout> | undefined

  readonly getSnapshot = (): TimelineSnapshot => this.#snapshot

  readonly subscribe = (listener: () => void): (() => void) => {
    this.#listeners.add(listener)
    return () => void this.#listeners.delete(listener)
  }

  readonly setActiveItem = (activeItemId: string | null): void => {
    if (activeItemId !== this.#snapshot.activeItemId) this.#set({ activeItemId })
  }

  readonly setHoverX = (hoverX: number | null): void => {
    if (hoverX !== this.#snapshot.hoverX) this.#set({ hoverX })
  }

  /** Follows the pointer or the arrow keys from the press on a bar to its release, anywhere in the window. */
  dragBar<Item extends TimelineItem>({ item, kind, range, clientX, onChange }: BarPress<Item>): void {
    if (this.#snapshot.drag) return
    clearTimeout(this.#forgetting)
    const begin = { itemId: item.id, kind, startDate: range.startDate, endDate: range.endDate }
    const moveTo = (deltaDays: number) => {
      if (deltaDays === this.#snapshot.drag?.deltaDays) return
      const drag = { ...begin, deltaDays }
      this.#set({ drag, preview: { itemId: item.id, ...draggedRange(drag) } })
    }
    moveTo(0)

    const listening = new AbortController()
    const end = () => {
      listening.abort()
      this.#endDrag = undefined
      this.#set({ drag: null })
    }
    const cancel = () => {
      end()
      this.#set({ preview: null })
    }
    const follow = (event: PointerEvent) => {
      if (clientX !== undefined) moveTo(draggedDays(begin, event.clientX - clientX))
    }
    const drop = () => {
      const { drag, preview } = this.#snapshot
      if (!drag?.deltaDays || !preview) return cancel()
      end()
      this.#forgetting = setTimeout(() => this.#set({ preview: null }), PREVIEW_AFTER_DROP_MS)
      onChange({ item, kind, range: { startDate: preview.startDate, endDate: preview.endDate } })
    }
    const press = (event: KeyboardEvent) => {
      // While the mouse has it no other key does anything, nor opens anything over it.
      const key = clientX === undefined || event.key === 'Escape' ? event.key : ''
      const step = STEPS[key]
      if (key === 'Escape') cancel()
      else if (step) {
        moveTo(draggedDays(begin, (this.#snapshot.drag!.deltaDays + step) * DAY_WIDTH))
        const bar = event.target as Element
        requestAnimationFrame(() => bar.scrollIntoView({ block: 'nearest', inline: 'nearest' }))
      } else if (key === 'Enter' || key === ' ' || key === 'Tab') drop()
      if (key === 'Tab') return
      event.preventDefault()
      event.stopPropagation()
    }
    const { signal } = listening
    window.addEventListener('pointermove', follow, { signal })
    window.addEventListener('pointerup', drop, { signal })
    window.addEventListener('pointercancel', cancel, { signal })
    window.addEventListener('keydown', press, { signal, capture: true })
    this.#endDrag = cancel
  }

  /** The timeline goes. */
  readonly dispose = (): void => {
    this.#endDrag?.()
    clearTimeout(this.#forgetting)
  }

  #set(changes: Partial<TimelineSnapshot>): void {
    this.#snapshot = { ...this.#snapshot, ...changes }
    for (const listener of this.#listeners) listener()
  }
}
