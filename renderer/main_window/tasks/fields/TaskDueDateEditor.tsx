/*
 * Shows the due date of a task and lets it be changed in place. The full form is the date picker
 * itself, while the compact one is a button with the short date that brings in the picker on
 * demand. Both go through DueDatePicker, which reads the task's dates and saves a new one with
 * `useUpdateTask`.
 */
import { useLingui } from '@lingui/react/macro'
import { CalendarCheckIcon } from '@phosphor-icons/react/CalendarCheck'
import * as stylex from '@stylexjs/stylex'
import type { Task } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { DatePicker, type DatePickerProps } from '~/ui/calendar/DatePicker.tsx'
import { formatShortDate } from '~/ui/format/date.ts'
import { readDate } from '~/ui/format/format.ts'
import { OnDemand } from '~/ui/popover/OnDemand.tsx'
import { colors } from '~/ui/tokens.stylex'
import { useIsPast } from '../../core/useNow.ts'
import { useUpdateTask } from '../useUpdateTask.ts'

export interface TaskDueDateEditorProps extends Pick<DatePickerProps, 'size' | 'appearance'> {
  task: Task
  compact?: boolean
}

export function TaskDueDateEditor({ compact = false, ...props }: TaskDueDateEditorProps) {
  const { t, i18n } = useLingui()
  const { task } = props
  const { category } = task.status
  // The hook has to stand left of `&&`: behind the checks of the category it would be skipped for
  // some tasks, and hooks must run in the same order on each render. A completed or canceled task
  // isn't overdue, however old its date is.
  const isOverdue = useIsPast(task.due_at) && category !== 'completed' && category !== 'canceled'
  if (!compact) return <DueDatePicker {...props} align="start" />

  // Falsy without a due date; the button then shows the calendar icon in place of the text.
  const date = task.due_at && formatShortDate(i18n, task.due_at)
  // Used twice, as the button before the picker is there and as the picker's own trigger, so the
  // look stays the same when one replaces the other.
  const button = (
    <Button
      variant="ghost"
      size="sm"
      Icon={date ? undefined : CalendarCheckIcon}
      disabled={!task.capabilities.can_update}
      // A name alone would hide the date from those who can't see it.
      aria-label={[t`Set due date`, date].filter(Boolean).join(' ')}
      data-hint={t`Set due date`}
      style={styles.button}
    >
      {date && <span {...stylex.props(styles.date, isOverdue && styles.overdue)}>{date}</span>}
    </Button>
  )
  // `openPickerByKey` looks for this key in a row and clicks the first button inside the span.
  return (
    <span data-key="D" {...stylex.props(styles.field)}>
      <OnDemand popup="dialog" button={button}>
        <DueDatePicker {...props} align="end" defaultOpen render={button} />
      </OnDemand>
    </span>
  )
}

type DueDatePickerProps = Omit<TaskDueDateEditorProps, 'compact'> &
  Pick<DatePickerProps, 'align' | 'defaultOpen' | 'render'>

function DueDatePicker({ task, ...picker }: DueDatePickerProps) {
  const { t } = useLingui()
  const { update } = useUpdateTask(task)
  // A cleared date arrives as undefined and is sent as null, because an undefined key would be
  // dropped from the JSON and change nothing.
  const { due_at, start_date } = task
  return (
    <DatePicker
      {...picker}
      Icon={CalendarCheckIcon}
      value={readDate(due_at)}
      onValueChange={(day) => update({ due_at: day?.toISOString() ?? null })}
      dayBoundary="end"
      placeholder={t`Due date`}
      minDate={readDate(start_date)}
      clearable
      clearLabel={t`Clear due date`}
      disabled={!task.capabilities.can_update}
    />
  )
}

const styles = stylex.create({
  field: { display: 'inline-flex' },
  // Who can't change a date still reads it.
  button: { opacity: 1 },
  date: { color: colors.textTertiary, fontVariantNumeric: 'tabular-nums' },
  overdue: { color: colors.danger },
})
