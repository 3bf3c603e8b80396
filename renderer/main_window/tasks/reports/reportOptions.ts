/*
 * Lists the choices of the report cards as values with untranslated labels. A descriptor made by
 * msg only describes its text, so the lists can be built once on import, before the language
 * matters; translateOptions turns them into strings at the time of the call.
 */
import type { MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import type { BreakdownDimension, ReportGranularity, ReportMetric } from '~/api/index.ts'
import type { Translate } from '~/ui/format/format.ts'
import type { LifecycleMetric } from './lifecycle.ts'
import type { ValueScale } from './lifecycleAxis.ts'

/** What the selects of the report cards offer, in their order. */

export interface ReportOption<Value> {
  value: Value
  label: MessageDescriptor
}

export const translateOptions = <Value>(options: readonly ReportOption<Value>[], translate: Translate) =>
  options.map(({ value, label }) => ({ value, label: translate(label) }))

export const GRANULARITY_OPTIONS: readonly ReportOption<ReportGranularity>[] = [
  { value: 'week', label: msg`Weekly` },
  { value: 'month', label: msg`Monthly` },
  { value: 'quarter', label: msg`Quarterly` },
]

/**
 * Keyed like the counts of DuePeriodRow, so that a field name finds its label.
 */
export const DUE_OUTCOME_LABELS = {
  onTime: msg`On time`,
  late: msg`Late`,
  overdue: msg`Overdue`,
}

/**
 * The type refuses unknown values but does not ask for all of them: a dimension new to the API has
 * to be added here by hand.
 */
export const BREAKDOWN_DIMENSIONS: readonly ReportOption<BreakdownDimension>[] = [
  { value: 'status', label: msg`Status` },
  { value: 'status_category', label: msg`Status category` },
  { value: 'priority', label: msg`Priority` },
  { value: 'assignee', label: msg`Assignee` },
  { value: 'estimate', label: msg`Estimate` },
  { value: 'team', label: msg`Team` },
  { value: 'project', label: msg`Project` },
]

export const REPORT_METRIC_OPTIONS: readonly ReportOption<ReportMetric>[] = [
  { value: 'count', label: msg`Task count` },
  { value: 'estimate', label: msg`Estimate` },
]

/**
 * These values are also the field names that shapeLifecycle reads from an item.
 */
export const LIFECYCLE_METRIC_OPTIONS: readonly ReportOption<LifecycleMetric>[] = [
  { value: 'cycle_time', label: msg`Cycle time` },
  { value: 'lead_time', label: msg`Lead time` },
]

/**
 * lifecycleDomain and durationTicks branch on 'log' and treat everything else as linear.
 */
export const SCALE_OPTIONS: readonly ReportOption<ValueScale>[] = [
  { value: 'linear', label: msg`Linear` },
  { value: 'log', label: msg`Log` },
]
