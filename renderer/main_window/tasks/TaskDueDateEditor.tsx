/*
 * Shows a task's due date in a date picker and saves a new one at once through the task's update,
 * with no draft in between. The picker works with Date objects and the task with ISO strings or
 * null, so values are converted in both directions. Clearing sends an explicit null.
 */
import { useLingui } from '@lingui/react/macro'
import { CalendarCheckIcon } from '@phosphor-icons/react/CalendarCheck'
import * as stylex from '@stylexjs/stylex'
import type { Task } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { DatePicker, type DatePickerProps } from '~/ui/calendar/DatePicker.tsx'
import { formatShortDate, isPastDate } from '~/ui/format/date.ts'
import { colors } from '~/ui/tokens.stylex'
import { useUpdateTask } from './useUpdateTask.ts'

export interface TaskDueDateEditorProps extends Pick<DatePickerProps, 'size' | 'appearance'> {
  task: Task
  /**
   * Replaces the picker's own trigger with a ghost button that shows a short date, or just the
   * calendar icon when none is set.
   */
  compact?: boolean
}

/**
 * A task without a due date is never overdue, nor is a completed or canceled one, however old its
 * date.
 */
const isOverdue = ({ due_at, status }: Task) =>
  due_at !== null && status.category !== 'completed' && status.category !== 'canceled' && isPastDate(due_at)

export function TaskDueDateEditor({ task, compact = false, size, appearance }: TaskDueDateEditorProps) {
  const { t, i18n } = useLingui()
  const { update } = useUpdateTask(task)
  const { due_at, start_date, capabilities } = task
  return (
    <DatePicker
      Icon={CalendarCheckIcon}
      value={due_at ? new Date(due_at) : undefined}
      onValueChange={(day) => update({ due_at: day?.toISOString() ?? null })}
      dayBoundary="end"
      placeholder={t`Due date`}
      minDate={start_date ? new Date(start_date) : undefined}
      clearable
      clearLabel={t`Clear due date`}
      disabled={!capabilities.can_update}
      align={compact ? 'end' : 'start'}
      {...{ size, appearance }}
      render={
        compact ? (
          <Button variant="ghost" size="sm" Icon={due_at ? undefined : CalendarCheckIcon} aria-label={t`Set due date`}>
            {due_at && (
              <span {...stylex.props(styles.date, isOverdue(task) && styles.overdue)}>
                {formatShortDate(i18n, due_at)}
              </span>
            )}
          </Button>
        ) : undefined
      }
    />
  )
}

const styles = stylex.create({
  date: { color: colors.textTertiary, fontVariantNumeric: 'tabular-nums' },
  overdue: { color: colors.danger },
})
