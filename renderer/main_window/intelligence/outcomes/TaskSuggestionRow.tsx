/*
 * Lays out a task suggestion like a task's row: priority and status icons, a title, the proposed
 * changes and the actions given by the caller. The changes come from comparing the suggestion with
 * the task it came with, if there is one, and each becomes a part with a key and a value that the
 * row puts into a cell.
 */
import type { ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { TaskSuggestion } from '~/api/index.ts'
import { formatShortDate } from '~/ui/format/date.ts'
import { Text } from '~/ui/text/Text.tsx'
import { sizes } from '~/ui/tokens.stylex'
import { Tooltip, TooltipRoot, TooltipTrigger } from '~/ui/tooltip/Tooltip.tsx'
import { TooltipPopup } from '~/ui/tooltip/TooltipPopup.tsx'
import { PriorityIcon } from '../../tasks/fields/PriorityIcon.tsx'
import { StatusCategoryIcon } from '../../tasks/fields/StatusCategoryIcon.tsx'
import { PRIORITY_LABELS } from '../../tasks/taskLabels.ts'
import { TaskRowLayout } from '../../tasks/TaskRowLayout.tsx'
import { buildPersonPart } from './ProposedPerson.tsx'
import { rowStateStyles } from './rowState.ts'
import { suggestedDate } from './suggestedDate.ts'
import { FieldChange, SuggestionMetaCell, type SuggestionMetaPart } from './SuggestionMeta.tsx'

export interface SuggestionRowProps<Kind> {
  suggestion: Kind
  actions: ReactNode
}

export function TaskSuggestionRow({ suggestion, actions }: SuggestionRowProps<TaskSuggestion>) {
  const { t } = useLingui()
  // Unlike ??, the || used for the title below also lets the task's title stand in for a proposed
  // title that is ''.
  const { priority, status, task, title, state } = suggestion
  const parts = useTaskChanges(suggestion)
  return (
    <TaskRowLayout
      compact
      style={rowStateStyles[state]}
      lead={
        <>
          <IconSlot label={priority && t(PRIORITY_LABELS[priority])}>
            {priority && priority !== 'none' && <PriorityIcon priority={priority} />}
          </IconSlot>
          <IconSlot label={status?.name}>
            {status && <StatusCategoryIcon category={status.category} size={16} />}
          </IconSlot>
        </>
      }
      title={
        <Text variant="label2" color="textPrimary" truncate>
          {title || task?.title}
        </Text>
      }
      meta={
        parts.length > 0 && parts.map(({ key, value }) => <SuggestionMetaCell key={key}>{value}</SuggestionMetaCell>)
      }
      actions={actions}
    />
  )
}

/** As wide without an icon, so that the titles line up. */
function IconSlot({ label, children }: { label?: string | null; children: ReactNode }) {
  // Given to the trigger as the element to render, so the span and its width remain when there is
  // no icon. The tooltip is off in that case: priority 'none' has a label but draws nothing, and
  // so shows no popup.
  const slot = <span {...stylex.props(styles.slot)} />
  return (
    <TooltipRoot disabled={!children}>
      <TooltipTrigger render={slot}>{children}</TooltipTrigger>
      <TooltipPopup>{label}</TooltipPopup>
    </TooltipRoot>
  )
}

/**
 * Collects the due date first and the assignee second, which is their order on the row; parts that
 * turn out null are dropped at the end.
 */
function useTaskChanges({ due_at, task, ...suggestion }: TaskSuggestion): SuggestionMetaPart[] {
  const { t, i18n } = useLingui()
  const parts: (SuggestionMetaPart | null)[] = []
  // The raw values are compared before the date is read. An unchanged due_at gives false at once;
  // with no task, a null due_at still differs from undefined, so what suggestedDate returns for it
  // decides.
  const newDate = due_at !== task?.due_at && suggestedDate(due_at)
  if (newDate) {
    const oldDate = suggestedDate(task?.due_at)
    const dueDate = formatShortDate(i18n, newDate)
    const to = (
      <Tooltip content={t`Due ${dueDate}`}>
        <span {...stylex.props(styles.date)}>{dueDate}</span>
      </Tooltip>
    )
    parts.push({ key: 'due', value: <FieldChange from={oldDate && formatShortDate(i18n, oldDate)} to={to} /> })
  }
  const { assignee_id: id, assignee: member, assignee_name: name } = suggestion
  // null tells that there is no task to compare with, which is not the same as a task that has no
  // assignee.
  const current = task ? { id: task.assignee_id, member: task.assignee } : null
  parts.push(buildPersonPart('assignee', current, { id, member, name }))
  return parts.filter((part) => part !== null)
}

const styles = stylex.create({
  slot: {
    display: 'inline-flex',
    alignItems: 'center',
    justifyContent: 'center',
    flexShrink: 0,
    // As wide as the controls of a task's row.
    width: sizes.controlSm,
  },
  date: { fontVariantNumeric: 'tabular-nums' },
})
