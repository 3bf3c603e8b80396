/*
 * Lays out the scrolling surface of the timeline: a sticky header with months and Sundays, lines
 * for months, today and the pointer, and the rows given as children. Horizontal places are counted
 * in DAY_WIDTH from the first day, so when the days change, usePlace adjusts the scroll offset
 * before the browser paints. Months are virtualized. The place of the pointer goes through the
 * store, from which the hover markers read it.
 */
import {
  memo,
  useCallback,
  useEffectEvent,
  useLayoutEffect,
  useMemo,
  useRef,
  type ReactNode,
  type RefObject,
  type UIEvent,
} from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { useVirtualizer } from '@tanstack/react-virtual'
import { addDays, startOfDay } from 'date-fns'
import { Badge } from '~/ui/badge/Badge.tsx'
import { formatDate } from '~/ui/format/format.ts'
import type { Style } from '~/ui/scales.ts'
import { ScrollArea } from '~/ui/scroll-area/ScrollArea.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { colors } from '~/ui/tokens.stylex'
import { timelineLayers, timelineSizes } from './timeline.stylex'
import { useTimeline, useTimelineState } from './timelineContext.ts'
import { cardColumnStyles, HEADER_HEIGHT } from './timelineLayout.ts'
import { dayAt, DAY_WIDTH, monthsOf, xOfDay, type TimelineDays, type TimelineMonth } from './timelineScale.ts'

export interface TimelineGridProps {
  /**
   * Without the header, whose height is added for the least height of the content.
   */
  rowsHeight: number
  /**
   * Its value before the days last changed decides whether the view jumps to today or stays where
   * it is.
   */
  isLoadingMore: boolean
  onScroll: (event: UIEvent) => void
  /** The rows. */
  children: ReactNode
}

/** Scrolls the rows over months, Sundays, today and the day under the pointer. */
export function TimelineGrid({ rowsHeight, isLoadingMore, onScroll, children }: TimelineGridProps) {
  const { days, store } = useTimeline()
  const viewport = useRef<HTMLDivElement>(null)
  // Measured for the width of the card column, which covers the left of the viewport.
  const corner = useRef<HTMLDivElement>(null)
  const months = useMonthsInView(days, viewport)
  usePlace(viewport, corner, isLoadingMore)
  const width = days.count * DAY_WIDTH
  return (
    <ScrollArea fillViewport keepPlace viewportRef={viewport} onViewportScroll={onScroll} style={styles.scroller}>
      <div
        onPointerMove={({ clientX, currentTarget }) => {
          // Measured from the content, whose left edge moves as it scrolls, so x counts from the
          // first day and not from the edge of the viewport.
          const x = clientX - currentTarget.getBoundingClientRect().left
          // The content can be wider than its days. With 30 days the largest x is 29 * DAY_WIDTH,
          // so the hovered index never goes past 29, the last day.
          store.setHoverX(Math.min(Math.max(x, 0), width - DAY_WIDTH))
        }}
        onPointerLeave={() => store.setHoverX(null)}
        {...stylex.props(styles.content(width, HEADER_HEIGHT + rowsHeight))}
      >
        {months.map(({ first }) => (
          <MonthLine key={first.getTime()} first={first} />
        ))}
        <Markers />
        <div {...stylex.props(styles.header)}>
          {months.map((month) => (
            <MonthLabels key={month.first.getTime()} month={month} />
          ))}
          <Markers inHeader />
          <div ref={corner} {...stylex.props(cardColumnStyles.width, cardColumnStyles.sticky, styles.corner)} />
        </div>
        {children}
      </div>
    </ScrollArea>
  )
}

/** Only these are drawn: a mistyped year makes a timeline of thousands. */
function useMonthsInView(days: TimelineDays, viewport: RefObject<HTMLElement | null>): TimelineMonth[] {
  // Kept while the days stay the same, since getItemKey below changes with it and has the widths
  // asked for again.
  const months = useMemo(() => monthsOf(days), [days])
  // oxlint-disable-next-line react/incompatible-library -- only a compiler would mind, and there is none
  const { getVirtualItems } = useVirtualizer({
    horizontal: true,
    count: months.length,
    // Read on demand, as the ref is still empty during the first render.
    getScrollElement: () => viewport.current,
    // Another function means other months, whose widths are asked for again.
    getItemKey: useCallback((index: number) => months[index]!.first.getTime(), [months]),
    // No element is measured later, so this has to be the real width: a month of 31 days takes 31
    // * DAY_WIDTH, and one that is cut off at the edge only the days it has.
    estimateSize: (index) => months[index]!.dayCount * DAY_WIDTH,
    overscan: 2,
  })
  // Only the indexes are used; lines and labels are placed by xOfDay, not by the offsets of the
  // virtualizer.
  return getVirtualItems().map(({ index }) => months[index]!)
}

/**
 * Today comes to the middle beside the cards at first, and when more rows have been loaded. Whatever else widens the days, such as a
 * colleague's change, leaves in view what is there.
 */
function usePlace(
  viewport: RefObject<HTMLElement | null>,
  corner: RefObject<HTMLElement | null>,
  isLoadingMore: boolean,
): void {
  const { days, now } = useTimeline()
  // The days and loading state of the previous commit, null until the first one.
  const last = useRef<{ days: TimelineDays; isLoadingMore: boolean }>(null)
  /** False when there is no width yet to find the middle of. */
  const scrollToToday = useEffectEvent((): boolean => {
    const today = xOfDay(days, now)
    const width = viewport.current?.clientWidth
    // Today isn't among the days, so there is nothing to scroll to. True counts as done and spares
    // the second try.
    if (today < 0 || today >= days.count * DAY_WIDTH) return true
    // With cards 300 wide in a viewport of 1000, the free part runs from 300 to 1000 and its
    // middle is (300 + 1000) / 2 = 650, so today is put 650 from the left edge.
    if (width) viewport.current?.scrollTo({ left: today - (corner.current!.offsetWidth + width) / 2 })
    return Boolean(width)
  })
  useLayoutEffect(() => {
    if (last.current && !last.current.isLoadingMore) {
      // If the days now begin 5 days earlier, the former first day has moved to 5 * DAY_WIDTH.
      // Scrolling by as much keeps the same days in view.
      viewport.current?.scrollBy({ left: xOfDay(days, last.current.days.first) })
      return
    }
    if (scrollToToday()) return
    // One more try in the next frame, when the viewport may have got its width. It is cancelled if
    // the days change or the grid goes away first.
    const frame = requestAnimationFrame(() => void scrollToToday())
    return () => cancelAnimationFrame(frame)
  }, [days, viewport])
  // Has to stay below the effect above: they run in order, and that one must still find the
  // previous days in last.
  useLayoutEffect(() => {
    last.current = { days, isLoadingMore }
  }, [days, isLoadingMore])
}

/**
 * The days may begin within a month, and such a part gets neither a line nor a name.
 */
const isMonthStart = (day: Date) => day.getDate() === 1

const MonthLine = memo(function MonthLine({ first }: { first: Date }) {
  const { days } = useTimeline()
  return isMonthStart(first) && <div {...stylex.props(styles.line, styles.monthLine, styles.at(xOfDay(days, first)))} />
})

const MonthLabels = memo(function MonthLabels({ month: { first, dayCount } }: { month: TimelineMonth }) {
  const { i18n } = useLingui()
  const { days } = useTimeline()
  const sundays: Date[] = []
  // getDay counts from Sunday as 0. If the first day is a Wednesday, (7 - 3) % 7 = 4 days later is
  // Sunday; if it is a Sunday itself, the remainder turns 7 into 0.
  for (let day = (7 - first.getDay()) % 7; day < dayCount; day += 7) sundays.push(addDays(first, day))
  return (
    <>
      {isMonthStart(first) && (
        <Text
          variant="caption"
          color="textSecondary"
          style={[styles.label, styles.month, styles.at(xOfDay(days, first))]}
        >
          {/* Together they would be worded otherwise than a month alone in some languages. */}
          {formatDate(i18n, first, { month: 'short' })} {first.getMonth() === 0 && first.getFullYear()}
        </Text>
      )}
      {sundays.map((sunday) => (
        <Text
          key={sunday.getTime()}
          variant="caption"
          color="textTertiary"
          style={[styles.label, styles.sunday, styles.at(xOfDay(days, sunday))]}
        >
          {sunday.getDate()}
        </Text>
      ))}
    </>
  )
})

/** They are drawn in two parts, since the header covers what stands behind the rows. */
const Markers = ({ inHeader = false }: { inHeader?: boolean }) => (
  <>
    <TodayMarker inHeader={inHeader} />
    <HoverMarker inHeader={inHeader} />
  </>
)

function TodayMarker({ inHeader }: { inHeader: boolean }) {
  const { days, now } = useTimeline()
  // Line and badge mark the day, so they stand at its beginning whatever the hour.
  const today = startOfDay(now)
  const x = xOfDay(days, today)
  // The greatest x allowed is where the last day begins; outside the days no marker is drawn.
  if (x < 0 || x > (days.count - 1) * DAY_WIDTH) return null
  return (
    <Marker x={x} line={styles.today}>
      {inHeader && (
        <Badge variant="brand" appearance="solid" size="sm">
          <MarkedDay day={today} />
        </Badge>
      )}
    </Marker>
  )
}

function HoverMarker({ inHeader }: { inHeader: boolean }) {
  const { days } = useTimeline()
  const x = useTimelineState(({ hoverX }) => hoverX)
  // Compared with null because 0 is a real place, the left edge of the first day.
  if (x === null) return null
  return (
    <Marker x={x} line={styles.hover}>
      {inHeader && (
        <Badge appearance="outline" size="sm">
          <MarkedDay day={dayAt(days, Math.floor(x / DAY_WIDTH))} />
        </Badge>
      )}
    </Marker>
  )
}

function MarkedDay({ day }: { day: Date }) {
  const { i18n } = useLingui()
  return formatDate(i18n, day, { month: 'short', day: 'numeric' })
}

/**
 * Behind the rows the children are false, which leaves the line without a badge.
 */
const Marker = ({ x, line, children }: { x: number; line: Style; children: ReactNode }) => (
  <div {...stylex.props(styles.line, line, styles.at(x))}>
    {children && <div {...stylex.props(styles.badge)}>{children}</div>}
  </div>
)

/** What floats over the rows would hide the last ones for good. */
const OVERLAY_ROOM = 'var(--overlay-room, 0px)'

const styles = stylex.create({
  scroller: {
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: 0,
    '--scroll-padding': `${timelineSizes.headerHeight} 0px ${OVERLAY_ROOM}`,
  },
  // The lines of months and of today go on below the last row.
  content: (width: number, minHeight: number) => ({
    position: 'relative',
    isolation: 'isolate',
    display: 'flex',
    flexDirection: 'column',
    flexGrow: 1,
    flexShrink: 0,
    minWidth: width,
    minHeight,
    paddingBlockEnd: OVERLAY_ROOM,
  }),
  header: {
    position: 'sticky',
    top: 0,
    zIndex: timelineLayers.header,
    flexShrink: 0,
    height: timelineSizes.headerHeight,
    backgroundColor: colors.bgBase,
  },
  // Under it would stand the days that the cards cover.
  corner: { height: '100%' },
  label: { position: 'absolute', whiteSpace: 'nowrap', pointerEvents: 'none', userSelect: 'none' },
  month: { top: 0, textTransform: 'uppercase' },
  sunday: { top: 20 },
  at: (left: number) => ({ left }),
  line: { position: 'absolute', top: 0, bottom: 0, width: 1, pointerEvents: 'none' },
  monthLine: {
    width: 0,
    borderLeftWidth: 1,
    borderLeftStyle: 'dashed',
    borderLeftColor: colors.borderSubtle,
  },
  today: { backgroundColor: colors.brand },
  hover: { backgroundColor: colors.borderStrong },
  badge: { position: 'absolute', top: 16, left: 0, transform: 'translateX(-50%)', userSelect: 'none' },
})
