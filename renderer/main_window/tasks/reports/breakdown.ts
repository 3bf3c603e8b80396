/*
 * Turns a breakdown response into rows and columns, and decides which dimensions may be grouped
 * and segmented by. Shaping collects the segments of all groups first, then gives every row a
 * value for each of them. The choice functions keep two rules: both dimensions are available, and
 * they differ. The raw choice may break these rules; `resolveBreakdown` restores them without
 * changing it.
 */
import { msg } from '@lingui/core/macro'
import type { BreakdownDimension, BreakdownItem, BreakdownSegment, Id, TaskBreakdown } from '~/api/index.ts'
import type { Translate } from '~/ui/format/format.ts'
import { PRIORITY_LABELS, STATUS_CATEGORY_LABELS } from '../taskLabels.ts'
import { BREAKDOWN_DIMENSIONS } from './reportOptions.ts'

/** A group of tasks, with what it has of each segment under the segment's id. */
export type BreakdownRow = { id: string; label: string } & Record<string, BreakdownSegment['value']>

export interface BreakdownShape {
  chartRows: BreakdownRow[]
  /** The columns, as they first appear in the groups. */
  segmentDetails: { id: string; label: string }[]
}

/**
 * Looks at own keys only, so an id such as 'constructor' doesn't pick up an inherited member.
 */
const labelIn = <Labels extends object>(labels: Labels, id: string) =>
  Object.hasOwn(labels, id) ? labels[id as keyof Labels] : undefined

export function breakdownItemLabel(
  item: BreakdownItem | null | undefined,
  translate: Translate,
  fallback: string,
): string {
  if (!item) return fallback
  switch (item.type) {
    case 'assignee':
      return item.assignee?.name ?? translate(msg`No assignee`)
    case 'status':
      return item.status?.name ?? fallback
    case 'project':
      return item.project?.name ?? translate(msg`No project`)
    case 'team':
      return item.team?.name ?? translate(msg`No team`)
    case 'estimate':
      // Tests the type rather than truthiness, so an estimate of 0 reads "0" and not as missing.
      return typeof item.estimate === 'number' ? String(item.estimate) : translate(msg`No estimate`)
    case 'status_category':
    case 'priority': {
      const label = labelIn(item.type === 'priority' ? PRIORITY_LABELS : STATUS_CATEGORY_LABELS, item.id)
      return label ? translate(label) : fallback
    }
    default:
      // Fails to compile when a new item type has no case here; at run time such an item gets the
      // fallback.
      item.type satisfies never
      return fallback
  }
}

/** Each segment as it first appears. */
export const findSegments = (rows: TaskBreakdown['data']): BreakdownSegment[] => {
  // A Map keeps the order of insertion, which fixes the order of columns and colours.
  const segments = new Map<string, BreakdownSegment>()
  for (const segment of rows.flatMap((row) => row.segments)) {
    if (!segments.has(segment.id)) segments.set(segment.id, segment)
  }
  return [...segments.values()]
}

/**
 * Groups may lack segments that others have. With A holding x = 2 and B holding y = 3, the columns
 * are x and y, and the rows A: 2, 0 and B: 0, 3.
 */
export function shapeBreakdown(rows: TaskBreakdown['data'], translate: Translate): BreakdownShape {
  const segments = findSegments(rows)
  if (segments.length === 0) return { chartRows: [], segmentDetails: [] }
  return {
    chartRows: rows.map((row) => {
      const values = new Map(row.segments.map(({ id, value }) => [id, value]))
      // Id and label come last, so that a segment with the id 'id' or 'label' can't overwrite
      // them.
      return {
        ...Object.fromEntries(segments.map(({ id }) => [id, values.get(id) ?? 0])),
        id: row.id,
        label: breakdownItemLabel(row, translate, row.id),
      } as BreakdownRow
    }),
    segmentDetails: segments.map((segment) => ({
      id: segment.id,
      label: breakdownItemLabel(segment, translate, segment.id),
    })),
  }
}

const WORKSPACE_DIMENSIONS = BREAKDOWN_DIMENSIONS.filter(({ value }) => value !== 'status')

/** Teams have statuses of their own: only within one can tasks be told apart by them. */
export const breakdownDimensionsFor = (teamId: Id | undefined): typeof BREAKDOWN_DIMENSIONS =>
  teamId ? BREAKDOWN_DIMENSIONS : WORKSPACE_DIMENSIONS

export interface BreakdownChoice {
  groupBy: BreakdownDimension
  segmentBy: BreakdownDimension
}

/**
 * Needs a list with at least two dimensions; the assertion relies on it.
 */
const otherThan = (available: typeof BREAKDOWN_DIMENSIONS, dimension: BreakdownDimension) =>
  available.find(({ value }) => value !== dimension)!.value

/** The choice as far as it can be followed: the tasks of all teams can't be told apart by status. */
export function resolveBreakdown(available: typeof BREAKDOWN_DIMENSIONS, choice: BreakdownChoice): BreakdownChoice {
  const isAvailable = (dimension: BreakdownDimension) => available.some(({ value }) => value === dimension)
  // The grouping is settled first, since the segment is checked against it. With 'status' chosen
  // and no team, the first available dimension takes over; if that is the chosen segment, the
  // segment moves to the next one that differs.
  const groupBy = isAvailable(choice.groupBy) ? choice.groupBy : available[0]!.value
  const isPossible = choice.segmentBy !== groupBy && isAvailable(choice.segmentBy)
  return { groupBy, segmentBy: isPossible ? choice.segmentBy : otherThan(available, groupBy) }
}

export function initialBreakdown(available: typeof BREAKDOWN_DIMENSIONS): BreakdownChoice {
  const groupBy = available[0]!.value
  return { groupBy, segmentBy: otherThan(available, groupBy) }
}

/** Nothing can be grouped and segmented by the same: the segments give way. */
export function chooseGroupBy(
  available: typeof BREAKDOWN_DIMENSIONS,
  choice: BreakdownChoice,
  groupBy: BreakdownDimension,
): BreakdownChoice {
  // The segment is kept unless it equals the new grouping or isn't available. Picking the current
  // segment as the grouping moves the segments to the first other dimension.
  return { groupBy, segmentBy: resolveBreakdown(available, { ...choice, groupBy }).segmentBy }
}
