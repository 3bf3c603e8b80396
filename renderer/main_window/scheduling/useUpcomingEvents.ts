import { useEffect } from 'react'
import type { ExternalCalendarEvent, Id, Timestamp } from '~/api/index.ts'
import { readPagedList } from '~/api/pagedList.ts'
import { useExternalCalendarEvents } from './calendarHooks.ts'
import { calendarEventKey, isUpcomingEvent } from './upcomingEvents.ts'

interface UpcomingEventsOptions {
  workspaceId: Id
  from: Timestamp
  to?: Timestamp
  page_size: number
  now: Date
  /** How many are shown at once, if there are as many. */
  shown?: number
  /** What the list leaves out besides events that are over or cancelled. */
  isShown?: (event: ExternalCalendarEvent) => boolean
}

const showAll = () => true

/**
 * The user's meetings that are still to come, by their start. Those that are over take places on the first pages: the next
 * ones are read until there is enough to show.
 */
export function useUpcomingEvents({ workspaceId, now, isShown = showAll, shown = 1, ...range }: UpcomingEventsOptions) {
  const query = useExternalCalendarEvents(workspaceId, range)
  const list = readPagedList<ExternalCalendarEvent>(query, calendarEventKey)
  const events = list.items
    ?.filter((event) => isUpcomingEvent(event, now) && isShown(event))
    .toSorted((a, b) => a.start_at.localeCompare(b.start_at))
  const isLookingOn = events !== undefined && events.length < shown && list.hasMore
  const { isFetching, isFetchNextPageError, fetchNextPage } = query
  useEffect(() => {
    if (isLookingOn && !isFetching && !isFetchNextPageError) void fetchNextPage()
  }, [isLookingOn, isFetching, isFetchNextPageError, fetchNextPage])

  return {
    query,
    list,
    events: isLookingOn && events.length === 0 ? undefined : events,
    error: list.error ?? (isLookingOn && isFetchNextPageError ? query.error : null),
  }
}
