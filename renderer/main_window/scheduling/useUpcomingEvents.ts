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
  /** What the list leaves out besides events that are over or cancelled. */
  isShown?: (event: ExternalCalendarEvent) => boolean
}

const showAll = () => true

/**
 * The user's meetings that are still to come, by their start. Pages on which nothing is left count as not loaded yet: the
 * next one may hold some.
 */
export function useUpcomingEvents({ workspaceId, now, isShown = showAll, ...range }: UpcomingEventsOptions) {
  const query = useExternalCalendarEvents(workspaceId, range)
  const list = readPagedList<ExternalCalendarEvent>(query, calendarEventKey)
  const events = list.items
    ?.filter((event) => isUpcomingEvent(event, now) && isShown(event))
    .toSorted((a, b) => a.start_at.localeCompare(b.start_at))
  const isLookingOn = events?.length === 0 && list.hasMore
  const { isFetching, isFetchNextPageError, fetchNextPage } = query
  useEffect(() => {
    if (isLookingOn && !isFetching && !isFetchNextPageError) void fetchNextPage()
  }, [isLookingOn, isFetching, isFetchNextPageError, fetchNextPage])

  return {
    query,
    list,
    events: isLookingOn ? undefined : events,
    error: list.error ?? (isLookingOn && isFetchNextPageError ? query.error : null),
  }
}
