import { addDays, addHours, differenceInCalendarDays, endOfDay, isEqual, startOfDay } from 'date-fns'
import { DAY_WIDTH, type TimelineItem, type TimelineRange } from './timelineScale.ts'

export type TimelineChangeKind = 'move' | 'resize-start' | 'resize-end'

/** What the user has dragged a bar to. The times of day are those of the dates that it came from. */
export interface TimelineChange<Item extends TimelineItem = TimelineItem> {
  item: Item
  kind: TimelineChangeKind
  range: TimelineRange
}

export interface TimelineDragState extends TimelineRange {
  itemId: string
  kind: TimelineChangeKind
  /** The dates are those from before the drag. */
  deltaDays: number
}

export function draggedRange({
  kind,
  startDate,
  endDate,
  deltaDays,
}: Omit<TimelineDragState, 'itemId'>): TimelineRange {
  return {
    startDate: kind === 'resize-end' ? startDate : addDays(startDate, deltaDays),
    endDate: kind === 'resize-start' ? endDate : addDays(endDate, deltaDays),
  }
}

/** Whole days for so many pixels. No end is dragged past the other. */
export function draggedDays({ kind, startDate, endDate }: Omit<TimelineDragState, 'itemId' | 'deltaDays'>, px: number) {
  // A half counts upwards, and there is no minus zero.
  const days = Math.round(px / DAY_WIDTH) || 0
  const span = differenceInCalendarDays(endDate, startDate)
  if (kind === 'resize-start') return Math.min(days, span)
  if (kind === 'resize-end') return Math.max(days, -span)
  return days
}

type StoredDates = Pick<TimelineItem, 'startDate' | 'endDate'>

/** Whether the dates stand for days as they are here. */
const areDaysHere = ({ startDate, endDate }: StoredDates): boolean =>
  [startDate, endDate].every((date) => !date || [startOfDay(date), endOfDay(date)].some((edge) => isEqual(edge, date)))

/** A move takes both dates along as they are. Days that begin elsewhere would grow with each move if they began here. */
function movedDates({ startDate, endDate }: StoredDates, range: TimelineRange): TimelineRange {
  const days = startDate
    ? differenceInCalendarDays(range.startDate, startDate)
    : endDate
      ? differenceInCalendarDays(range.endDate, endDate)
      : 0
  return {
    startDate: startDate ? addHours(startDate, 24 * days) : startOfDay(range.startDate),
    endDate: endDate ? addHours(endDate, 24 * days) : endOfDay(range.endDate),
  }
}

/**
 * What is to be stored after a change: whole days, from the first moment of the first to the last of the last. A date
 * that stays as it is is left out.
 */
export function changedDates(
  { kind, range }: Pick<TimelineChange, 'kind' | 'range'>,
  stored: StoredDates,
): { start?: string; end?: string } {
  const { startDate: start, endDate: end } =
    kind === 'move' && !areDaysHere(stored)
      ? movedDates(stored, range)
      : { startDate: startOfDay(range.startDate), endDate: endOfDay(range.endDate) }
  return {
    ...(kind !== 'resize-end' && start.getTime() !== stored.startDate?.getTime() && { start: start.toISOString() }),
    ...(kind !== 'resize-start' && end.getTime() !== stored.endDate?.getTime() && { end: end.toISOString() }),
  }
}
