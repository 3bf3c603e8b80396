/*
 * Edits three filters of a task list in its filter menu. The filters belong to the caller: every
 * change goes out as a partial update, with null for a filter that is lifted. Status and priority
 * pass through as plain values, while the due range is kept as two texts that are parsed for the
 * calendar and written back as ISO strings.
 */
import { useLingui } from '@lingui/react/macro'
import { endOfDay, startOfDay } from 'date-fns'
import type { Priority } from '~/api/index.ts'
import { DateRangeInput } from '~/ui/calendar/DateRangeInput.tsx'
import { FilterMenuField } from '~/ui/filter-menu/FilterMenu.tsx'
import { Select } from '~/ui/select/Select.tsx'
import { SelectContent } from '~/ui/select/SelectContent.tsx'
import { SelectItem } from '~/ui/select/SelectRows.tsx'
import { SelectTrigger } from '~/ui/select/SelectTrigger.tsx'
import { PriorityIcon } from './PriorityIcon.tsx'
import { StatusCategoryIcon } from './StatusCategoryIcon.tsx'
import { statusLaneLabel, type StatusLane } from './statusLanes.ts'
import { parseDateParam, type TaskListFilters } from './taskFilters.ts'
import { PRIORITIES, PRIORITY_LABELS } from './taskLabels.ts'

export interface TaskFilterFieldsProps {
  /**
   * Statuses are filtered by lane, so the lane's id is what ends up in `statusGroupId`.
   */
  lanes: readonly StatusLane[]
  filters: TaskListFilters
  onFiltersChange: (changes: Partial<TaskListFilters>) => void
}

/** Status, priority and due date in the filter menu of a task list. */
export function TaskFilterFields({ lanes, filters, onFiltersChange }: TaskFilterFieldsProps) {
  const { t, i18n } = useLingui()
  // Null means "any" for status and priority, which is why both lists begin with an item whose
  // value is null.
  const { statusGroupId, priority, dueFrom, dueTo } = filters
  // A missing, empty or unparsable text becomes undefined. The calendar gets a range if at least
  // one end is left, so a filter with just a start still shows. On the way back the range is
  // widened to whole local days: 3 to 5 March in UTC+1 is stored as 2 March 23:00 UTC to 5 March
  // 22:59:59.999 UTC. A single day thus covers all its hours, and clearing sets both ends to null.
  const [from, to] = [dueFrom, dueTo].map((text) => (text && parseDateParam(text)) || undefined)
  return (
    <>
      <FilterMenuField label={t`Status`}>
        <Select
          value={statusGroupId}
          onValueChange={(next) => onFiltersChange({ statusGroupId: next })}
          items={lanes.map((lane) => ({ value: lane.id, label: statusLaneLabel(t, lane) }))}
        >
          <SelectTrigger aria-label={t`Status`} placeholder={t`Any status`} />
          <SelectContent>
            <SelectItem value={null}>{t`Any status`}</SelectItem>
            {lanes.map((lane) => (
              <SelectItem key={lane.id} value={lane.id} leading={<StatusCategoryIcon category={lane.category} />}>
                {statusLaneLabel(t, lane)}
              </SelectItem>
            ))}
          </SelectContent>
        </Select>
      </FilterMenuField>
      <FilterMenuField label={t`Priority`}>
        <Select<Priority | null>
          value={priority}
          onValueChange={(next) => onFiltersChange({ priority: next })}
          items={PRIORITIES.map((value) => ({ value, label: i18n._(PRIORITY_LABELS[value]) }))}
        >
          <SelectTrigger aria-label={t`Priority`} placeholder={t`Any priority`} />
          <SelectContent>
            <SelectItem value={null}>{t`Any priority`}</SelectItem>
            {PRIORITIES.map((value) => (
              <SelectItem key={value} value={value} leading={<PriorityIcon priority={value} size={14} />}>
                {i18n._(PRIORITY_LABELS[value])}
              </SelectItem>
            ))}
          </SelectContent>
        </Select>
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
          clearLabel={t`Clear`}
        />
      </FilterMenuField>
    </>
  )
}
