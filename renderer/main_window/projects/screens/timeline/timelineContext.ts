import { createContext, use, useSyncExternalStore } from 'react'
import { NO_DAYS, resolveItemRange, type TimelineDays, type TimelineItem, type TimelineRange } from './timelineScale.ts'
import { TimelineStore, type TimelineSnapshot } from './TimelineStore.ts'

export interface TimelineContextValue {
  days: TimelineDays
  /** Where items without dates are drawn. */
  now: Date
  store: TimelineStore
}

/** Outside a timeline there are no days, and bars draw nothing. */
export const TimelineContext = createContext<TimelineContextValue>({
  days: NO_DAYS,
  now: new Date(0),
  store: new TimelineStore(),
})

export const useTimeline = (): TimelineContextValue => use(TimelineContext)

/** Draws the component again only when what it picks has changed: pick values, or parts as they stand. */
export function useTimelineState<Picked>(pick: (snapshot: TimelineSnapshot) => Picked): Picked {
  const { store } = useTimeline()
  return useSyncExternalStore(store.subscribe, () => pick(store.getSnapshot()))
}

/** Where the item's bar is drawn now, also while it is dragged. */
export function useShownRange(item: TimelineItem): TimelineRange {
  const { now } = useTimeline()
  const preview = useTimelineState((state) => (state.preview?.itemId === item.id ? state.preview : null))
  return preview ?? resolveItemRange(item.startDate, item.endDate, now)
}
