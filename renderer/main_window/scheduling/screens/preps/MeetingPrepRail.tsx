/*
 * Draws the list of coming meetings, grouped under a heading for each day, with a sentinel at the
 * end that asks for further pages. Until there are events it shows a skeleton or the error, and an
 * empty list gets its own state. The scroll offset is kept in a map outside the components, so a
 * rail mounted anew for the same workspace continues where the last one was left.
 */
import { useLayoutEffect, useRef } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { format } from 'date-fns'
import type { ExternalCalendarEvent, Id } from '~/api/index.ts'
import { moveAmongItems } from '~/ui/focus/moveAmongItems.ts'
import { ScrollArea } from '~/ui/scroll-area/ScrollArea.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { colors, spacing } from '~/ui/tokens.stylex'
import { useWorkspace } from '../../../core/session/session.ts'
import { calendarEventKey, eventDayLabel, groupEventsByDay } from '../../upcomingEvents.ts'
import { MeetingPrepEventCard } from './MeetingPrepEventCard.tsx'
import { RailEndSentinel } from './RailEndSentinel.tsx'
import { RailEmptyState, RailErrorState, RailSkeleton } from './RailStates.tsx'

export interface MeetingPrepRailProps {
  /** Nothing until they are loaded. */
  events: ExternalCalendarEvent[] | null
  /**
   * Shown only while events is null; once there are events, the list stays and this is not drawn.
   */
  error: unknown
  now: Date
  hasNextPage: boolean
  isLoading: boolean
  loadedAt: number
  /**
   * Compared only when it is defined: an event without a prep has an undefined id too, and would
   * otherwise count as selected on the page where nothing is.
   */
  selectedId?: Id
  onLoadMore: () => void
}

/**
 * What the rest collects in end (hasNextPage, isLoading, loadedAt and onLoadMore) goes on to the
 * sentinel untouched.
 */
export function MeetingPrepRail({ events, error, now, selectedId, ...end }: MeetingPrepRailProps) {
  const { i18n } = useLingui()
  const { url_key } = useWorkspace()
  // Has to run before the returns below, as hooks must be called in the same order on every
  // render.
  const { viewport, rememberPlace } = useRailPlace(url_key, events !== null)
  if (!events) return error ? <RailErrorState error={error} /> : <RailSkeleton />
  if (events.length === 0) return <RailEmptyState />
  return (
    <ScrollArea viewportRef={viewport} onViewportScroll={rememberPlace} onKeyDown={moveAmongItems} style={styles.rail}>
      {groupEventsByDay(events).map(({ date, events: ofDay }) => (
        <section key={format(date, 'yyyy-MM-dd')}>
          <Text as="h2" variant="label3" color="textSecondary" style={styles.day}>
            {eventDayLabel(i18n, date, now)}
          </Text>
          <div role="list">
            {ofDay.map((event) => (
              <MeetingPrepEventCard
                key={calendarEventKey(event)}
                event={event}
                workspaceUrlKey={url_key}
                selected={selectedId !== undefined && event.meeting_prep?.id === selectedId}
              />
            ))}
          </div>
        </section>
      ))}
      <RailEndSentinel {...end} />
    </ScrollArea>
  )
}

/** Each meeting is a page of its own, which brings a rail of its own. */
const places = new Map<string, number>()

function useRailPlace(key: string, isLoaded: boolean) {
  const viewport = useRef<HTMLDivElement>(null)
  // A layout effect runs before the browser paints, so the list doesn't flash at its top first. It
  // depends on isLoaded because the skeleton has no viewport to scroll: the offset can only be set
  // once the list is drawn. A workspace without a remembered offset starts at 0.
  useLayoutEffect(() => {
    if (isLoaded && viewport.current) viewport.current.scrollTop = places.get(key) ?? 0
  }, [key, isLoaded])
  // Writing to the map causes no render, so it can happen on each scroll event. The viewport is
  // there by then, since only the list's own ScrollArea calls this.
  return { viewport, rememberPlace: () => void places.set(key, viewport.current!.scrollTop) }
}

/**
 * The day heading sticks to the top of the viewport while its section scrolls by; it needs its own
 * background and zIndex so that the cards pass beneath it unseen.
 */
const styles = stylex.create({
  rail: { flexGrow: 1, flexShrink: 1, flexBasis: 0, minHeight: 0 },
  day: {
    position: 'sticky',
    top: 0,
    zIndex: 1,
    marginBlock: 0,
    // The ring of the card below has its place there.
    marginBlockEnd: spacing.half,
    paddingBlock: spacing.md,
    paddingInline: `calc(${spacing.sm} + ${spacing.md})`,
    backgroundColor: colors.bgBase,
  },
})
