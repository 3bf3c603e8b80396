import {
  Children,
  Fragment,
  isValidElement,
  memo,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useMemo,
  useReducer,
  useState,
  type ReactNode,
} from 'react'
import { defaultRangeExtractor, useVirtualizer } from '@tanstack/react-virtual'
import { useIsNear } from '../useIsNear.ts'
import { RowBoundary } from './RowBoundary.tsx'
import { RowContext } from './rowContext.ts'

export type ListRowsProps = {
  /** Whether the list may have many hundreds of rows, and should draw only those in view. */
  long: boolean
  /** The element whose children the rows are, once it is there. */
  list: HTMLElement | null
  children: ReactNode
}

export function ListRows({ long, ...rows }: ListRowsProps) {
  // The rows of a short list may stand inside a row of a long one.
  if (long) return <RowsInView {...rows} />
  return (
    <RowContext value={undefined}>
      {Children.map(rows.children, (row) => (isValidElement(row) ? <RowBoundary>{row}</RowBoundary> : row))}
    </RowContext>
  )
}

const TYPICAL_ROW_HEIGHT = 40

/** The heights of rows of lists that have gone, at their width: who comes back to one finds it as it was. */
const knownHeights = new Map<string, number>()
const MOST_KNOWN_HEIGHTS = 50_000

/** Rows that haven't been drawn are taken to be as high as those that have, or the list would grow under the scrollbar. */
class RowHeights {
  #sum = 0
  #count = 0

  readonly estimate = (row: string): number =>
    knownHeights.get(row) ?? (this.#count === 0 ? TYPICAL_ROW_HEIGHT : Math.round(this.#sum / this.#count))

  readonly measure = (row: string, element: Element): number => {
    const { height } = element.getBoundingClientRect()
    // While the list is hidden its rows have no height, and all of them would seem to fit into the view.
    if (height === 0) return this.estimate(row)
    this.#sum += height
    this.#count += 1
    return height
  }
}

/**
 * Draws only those rows that are in view, and room for the others. A row that is being dragged, has the focus or an open
 * popup stays with its neighbours, wherever the list is scrolled to. Each child has one row, which calls
 * `useRowInLongList`.
 */
function RowsInView({ list, children }: Omit<ListRowsProps, 'long'>) {
  // While the user scrolls the children stay the same, and so do the rows that are drawn already.
  const rows = useMemo(() => Children.toArray(children).filter(isValidElement), [children])
  const [{ scroller, margin, gap, width }, setPlace] = useState<Place>({ scroller: null, margin: 0, gap: 0, width: 0 })
  const isNear = useIsNear(list)
  const [heights] = useState(() => new RowHeights())
  const nameOf = (index: number) => `${width} ${rows[index]?.key}`

  /** By their keys: after a change above them the page still has their old places. */
  const withRowsInUse = (inView: number[]): number[] => {
    const inUse = [...virtualizer.elementsCache].flatMap(([key, row]) => (row.matches(IN_USE) ? [key] : []))
    const places = inUse.map((key) => rows.findIndex((row) => row.key === key)).filter((index) => index >= 0)
    // Arrow keys lead to their neighbours.
    const drawn = places.flatMap((place) => [place - 1, place, place + 1]).filter((index) => rows[index])
    return [...new Set([...inView, ...drawn])].sort((a, b) => a - b)
  }

  // oxlint-disable-next-line react/incompatible-library -- only a compiler would mind, and there is none
  const virtualizer = useVirtualizer({
    count: rows.length,
    getScrollElement: () => scroller,
    getItemKey: (index) => rows[index]!.key!,
    // Until its scrolling ancestor is known, and for lists that fit into it, the window is high enough.
    initialRect: { width: 0, height: window.innerHeight },
    estimateSize: (index) => heights.estimate(nameOf(index)),
    measureElement: (row) => heights.measure(nameOf(Number((row as HTMLElement).dataset.index)), row),
    rangeExtractor: (range) => withRowsInUse(isNear ? defaultRangeExtractor(range) : []),
    scrollMargin: margin,
    gap,
    overscan: 8,
  })

  useEffect(() => {
    // The browser itself keeps in place what is in view while rows above it turn out higher or lower.
    virtualizer.shouldAdjustScrollPositionOnItemSizeChange = () => false
  }, [virtualizer])

  const [, drawAgain] = useReducer((count: number) => count + 1, 0)
  useEffect(() => {
    // Quick hands are ahead of the scrolling. The page hears of a key before whoever moves the focus.
    const handleKey = ({ key, target }: KeyboardEvent) => {
      if (key.startsWith('Arrow') && list?.contains(target as Node)) drawAgain()
    }
    document.addEventListener('keydown', handleKey, true)
    return () => document.removeEventListener('keydown', handleKey, true)
  }, [list])

  const keepHeights = useEffectEvent(() => {
    if (knownHeights.size > MOST_KNOWN_HEIGHTS) knownHeights.clear()
    for (const { index, size } of virtualizer.measurementsCache) knownHeights.set(nameOf(index), size)
  })
  useLayoutEffect(() => () => keepHeights(), [])

  useLayoutEffect(() => {
    if (!list) return
    const findPlace = () => {
      const place = placeOf(list)
      setPlace((known) => (isSamePlace(known, place) ? known : place))
    }
    findPlace()
    const observer = new ResizeObserver(findPlace)
    // What stands above the list changes the height of something around it.
    for (let element: Element | null = list; element; element = element.parentElement) observer.observe(element)
    return () => observer.disconnect()
  }, [list])

  let end = margin
  const drawn = virtualizer.getVirtualItems().map(({ key, index, start, end: rowEnd }) => {
    const space = start - end
    end = rowEnd
    return (
      <Fragment key={key}>
        <Space height={space} gap={gap} />
        <DrawnRow measure={virtualizer.measureElement} index={index}>
          {rows[index]}
        </DrawnRow>
      </Fragment>
    )
  })
  return (
    <>
      {drawn}
      <Space height={margin + virtualizer.getTotalSize() - end} gap={gap} />
    </>
  )
}

type DrawnRowProps = { measure: (row: HTMLElement | null) => void; index: number; children: ReactNode }

const DrawnRow = memo(function DrawnRow({ measure, index, children }: DrawnRowProps) {
  const place = useMemo(() => ({ ref: measure, index }), [measure, index])
  return (
    <RowContext value={place}>
      <RowBoundary>{children}</RowBoundary>
    </RowContext>
  )
})

/** Room for rows that aren't drawn. The list puts its own gaps around it. */
function Space({ height, gap }: { height: number; gap: number }) {
  return height > gap ? <div style={{ flexShrink: 0, height: height - gap }} /> : null
}

type Place = {
  /** The ancestor that scrolls the list up and down. */
  scroller: Element | null
  /** What stands above the list in it. */
  margin: number
  /** The list's own gap between its rows. */
  gap: number
  width: number
}

const isSamePlace = (a: Place, b: Place) =>
  a.scroller === b.scroller && a.margin === b.margin && a.gap === b.gap && a.width === b.width

function placeOf(list: HTMLElement): Place {
  const gap = Number.parseFloat(getComputedStyle(list).rowGap) || 0
  const width = list.clientWidth
  let scroller = list.parentElement
  while (scroller && !scrollsDown(scroller)) scroller = scroller.parentElement
  if (!scroller) return { scroller, margin: 0, gap, width }
  const top = scroller.getBoundingClientRect().top + scroller.clientTop
  return { scroller, margin: Math.round(list.getBoundingClientRect().top - top + scroller.scrollTop), gap, width }
}

/** An element that scrolls only sideways reports the same overflow, but is as high as its content. */
const scrollsDown = (element: Element) =>
  element.scrollHeight > element.clientHeight && /auto|scroll/.test(getComputedStyle(element).overflowY)

const IN_USE = ':focus-within, [data-dragging], [data-popup-open], :has([data-dragging], [data-popup-open])'
