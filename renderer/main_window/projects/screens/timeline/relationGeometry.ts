import { ROW_HEIGHT } from './timelineLayout.ts'
import { placeOfRange, type TimelineDays, type TimelineItem, type TimelineRange } from './timelineScale.ts'

export type RelationSide = 'start' | 'end'
export const RELATION_SIDES: readonly RelationSide[] = ['start', 'end']

/** A line from one end of a bar to an end of another. What a caller adds to it is for the caller alone. */
export interface TimelineRelation {
  id: string
  sourceItemId: string
  sourceSide: RelationSide
  targetItemId: string
  targetSide: RelationSide
  invalid: boolean
}

/** A relation that the user would like to draw. */
export interface RelationCandidate<Item extends TimelineItem = TimelineItem> {
  sourceItem: Item
  sourceSide: RelationSide
  targetItem: Item
  targetSide: RelationSide
}

export interface Point {
  x: number
  y: number
}

/** One end of a bar, from the left edge of the first day and the top of the first row. */
export interface RelationAnchor extends Point {
  /** The middle of the button that begins a relation here, outside of the bar. */
  buttonX: number
}

const BUTTON_OFFSET = 10
const SNAP_RADIUS = 16
const MIN_BEND = 36
const MAX_BEND = 120

export function relationAnchor(
  days: TimelineDays,
  range: TimelineRange,
  row: number,
  side: RelationSide,
): RelationAnchor {
  const { left, width } = placeOfRange(days, range)
  const y = (row + 0.5) * ROW_HEIGHT
  return side === 'start'
    ? { x: left, y, buttonX: left - BUTTON_OFFSET }
    : { x: left + width, y, buttonX: left + width + BUTTON_OFFSET }
}

export const isNearButton = ({ buttonX, y }: RelationAnchor, point: Point): boolean =>
  Math.hypot(buttonX - point.x, y - point.y) <= SNAP_RADIUS

/** Leaves the source away from its bar, and always comes to the target from the left. */
export function relationCurve(source: Point, side: RelationSide, target: Point): string {
  const bend = Math.min(Math.max(Math.abs(target.x - source.x) / 2, MIN_BEND), MAX_BEND)
  const away = source.x + (side === 'start' ? -bend : bend)
  return `M ${source.x} ${source.y} C ${away} ${source.y}, ${target.x - bend} ${target.y}, ${target.x} ${target.y}`
}

export const relationArrow = ({ x, y }: Point): string => `M ${x} ${y} L ${x - 7} ${y - 3} L ${x - 7} ${y + 3} Z`
