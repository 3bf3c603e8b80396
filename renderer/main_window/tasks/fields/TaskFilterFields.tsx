/*
 * Renders the fields of a filter menu that narrow a task list by status lane, priority and due
 * date. The filters live with the caller: a field shows its part of `filters` and reports just the
 * keys it changes. Null stands for no filter, and the first option of both selects sets it. Dates
 * are held as text, so they are parsed for the range input and written back as ISO strings.
 */
import { useLingui } from '@lingui/react/macro'
import { endOfDay, startOfDay } from 'date-fns'
import type { Priority } from '~/api/index.ts'
import { DateRangeInput } from '~/ui/calendar/DateRangeInput.tsx'
import { FilterMenuField } from '~/ui/filter-menu/FilterMenu.tsx'
import { OptionSelect } from '~/ui/select/OptionSelect.tsx'
import { PriorityIcon } from './PriorityIcon.tsx'
import { StatusCategoryIcon } from './StatusCategoryIcon.tsx'
import { statusLaneLabel, type StatusLane } from '../statusLanes.ts'
import { parseDateParam, type TaskListFilters } from '../taskFilters.ts'
import { PRIORITIES, PRIORITY_LABELS } from '../taskLabels.ts'

export interface TaskFilterFieldsProps {
  /**
   * Become the options of the status filter, in the order given. What is stored is the lane's id,
   * not that of a single status.
   */
  lanes: readonly StatusLane[]
  filters: TaskListFilters
  /**
   * Gets only the changed keys, to be merged into the filters; a new date range brings both of its
   * ends at once.
   */
  onFiltersChange: (changes: Partial<TaskListFilters>) => void
}

/** Status, priority and due date in the filter menu of a task list. */
export function TaskFilterFields({ lanes, filters, onFiltersChange }: TaskFilterFieldsProps) {
  const { t } = useLingui()
  const { statusGroupId, priority, dueFrom, dueTo } = filters
  // A missing end and a text that can't be parsed both become undefined, so a broken date counts
  // as no limit. When a range is chosen, its ends are widened to whole local days before they are
  // written in UTC: 3 to 5 March runs from 3 March 00:00 to 5 March 23:59:59.999. An end that
  // isn't set is stored as null.
  const [from, to] = [dueFrom, dueTo].map((text) => (text && parseDateParam(text)) || undefined)
  return (
    <>
      <FilterMenuField label={t`Status`}>
        <OptionSelect
          aria-label={t`Status`}
          placeholder={t`Any status`}
          value={statusGroupId}
          onValueChange={(next) => onFiltersChange({ statusGroupId: next })}
          items={[
            { value: null, label: t`Any status` },
            ...lanes.map((lane) => ({
              value: lane.id,
              label: statusLaneLabel(t, lane),
              leading: <StatusCategoryIcon category={lane.category} />,
            })),
          ]}
        />
      </FilterMenuField>
      <FilterMenuField label={t`Priority`}>
        <OptionSelect<Priority | null>
          aria-label={t`Priority`}
          placeholder={t`Any priority`}
          value={priority}
          onValueChange={(next) => onFiltersChange({ priority: next })}
          items={[
            { value: null, label: t`Any priority` },
            ...PRIORITIES.map((value) => ({
              value,
              label: t(PRIORITY_LABELS[value]),
              leading: <PriorityIcon priority={value} size={14} />,
            })),
          ]}
        />
      </FilterMenuField>
      <FilterMenuField label={t`Due date`}>
        <DateRangeInput
          numberOfMonths={1}
          placeholder={t`Any time`}
          value={from || to ? { from, to } : undefined}
          onValueChange={(range) =>
            onFiltersChange({
              dueFrom: range?.from ? startOfDay(range.from).toISOString() : null,
              dueTo: range?.to ? endOfDay(range.to).toISOString() : null,
            })
          }
          clearable
        />
      </FilterMenuField>
    </>
  )
}
