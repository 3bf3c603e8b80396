import {
  useCallback,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
  type PointerEvent as ReactPointerEvent,
} from 'react'
import type { Point, RelationSide } from './relationGeometry.ts'
import type { TimelineItem } from './timelineScale.ts'

/** One end of one item's bar. */
export interface RelationEnd<Item extends TimelineItem> {
  item: Item
  side: RelationSide
}

interface RelationDrawingOptions<Item extends TimelineItem> {
  items: readonly Item[]
  /** The end at whose button the pointer is. */
  findEnd: (pointer: Point, from: RelationEnd<Item>) => RelationEnd<Item> | undefined
  /** False when it isn't accepted. */
  connect: (from: RelationEnd<Item>, to: RelationEnd<Item>) => boolean
}

/** A press that moves no further is a click, and the relation waits for a second one. */
const CLICK_DISTANCE = 4

/** A relation that is being drawn: from a press on the end of a bar to its release at another, or by two clicks. */
export function useRelationDrawing<Item extends TimelineItem>({
  items,
  findEnd,
  connect,
}: RelationDrawingOptions<Item>) {
  const [pending, setPending] = useState<RelationEnd<Item> | null>(null)
  /** Where the button went down that is still held. */
  const held = useRef<Point | null>(null)

  function drop(): void {
    held.current = null
    setPending(null)
  }

  function press(itemId: string, side: RelationSide, event?: ReactPointerEvent): void {
    const item = items.find(({ id }) => id === itemId)
    if (!item) return
    const end = { item, side }
    if (!pending) {
      held.current = event ? { x: event.clientX, y: event.clientY } : null
      setPending(end)
    } else if (itemId === pending.item.id || connect(pending, end)) {
      drop()
    }
  }

  const release = useEffectEvent(({ clientX: x, clientY: y }: PointerEvent) => {
    const from = held.current
    held.current = null
    if (!pending || !from || Math.hypot(x - from.x, y - from.y) <= CLICK_DISTANCE) return
    const end = findEnd({ x, y }, pending)
    if (end) connect(pending, end)
    drop()
  })
  const leave = useEffectEvent((event: PointerEvent | KeyboardEvent) => {
    if (!('key' in event) || event.key === 'Escape') drop()
  })

  const isDrawing = pending !== null
  useEffect(() => {
    if (!isDrawing) return
    const listening = new AbortController()
    const { signal } = listening
    window.addEventListener('pointerup', (event) => release(event), { signal })
    window.addEventListener('pointercancel', (event) => leave(event), { signal })
    window.addEventListener('keydown', (event) => leave(event), { signal })
    return () => listening.abort()
  }, [isDrawing])

  // Every row has buttons that are given it.
  const latestPress = useRef(press)
  useLayoutEffect(() => void (latestPress.current = press))
  const stablePress = useCallback<typeof press>((...arguments_) => latestPress.current(...arguments_), [])

  return { pending, press: stablePress, drop, isHeld: () => held.current !== null }
}
