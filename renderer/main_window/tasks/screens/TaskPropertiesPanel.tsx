/*
 * Lists the properties of a task, nearly all with an editor in place of plain text. The panel
 * describes them as data and turns each into a term and a detail. The project and start date
 * editors defined here save through useUpdateTask, sending just the changed field, and are
 * disabled when the task can't be updated.
 */
import { Trans, useLingui } from '@lingui/react/macro'
import { CalendarBlankIcon } from '@phosphor-icons/react/CalendarBlank'
import * as stylex from '@stylexjs/stylex'
import type { Task } from '~/api/index.ts'
import { DatePicker } from '~/ui/calendar/DatePicker.tsx'
import { readDate } from '~/ui/format/format.ts'
import { Column } from '~/ui/layout/Column.tsx'
import { PropertyDetail, PropertyList, PropertyTerm } from '~/ui/property-list/PropertyList.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { InfoTooltip } from '~/ui/tooltip/InfoTooltip.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { ProjectSelect } from '../../projects/ProjectSelect.tsx'
import { TaskDueDateEditor, type TaskDueDateEditorProps } from '../fields/TaskDueDateEditor.tsx'
import { TaskAssigneeEditor, TaskEstimateEditor, TaskPriorityEditor, TaskStatusEditor } from '../fields/TaskEditors.tsx'
import { useUpdateTask } from '../useUpdateTask.ts'

export function TaskPropertiesPanel({ task }: { task: Task }) {
  const { t } = useLingui()
  // Spread into each editor so that all look alike. as const keeps the literal types, where plain
  // strings would be too wide for props that accept certain values only.
  const editor = { task, size: 'sm', appearance: 'ghost' } as const
  // The labels also serve as React keys below, so no two may be the same, in any language.
  const properties = [
    { label: t`Status`, value: <TaskStatusEditor {...editor} /> },
    { label: t`Priority`, value: <TaskPriorityEditor {...editor} /> },
    { label: t`Assignee`, value: <TaskAssigneeEditor {...editor} /> },
    {
      label: t`Estimate`,
      help: (
        <InfoTooltip
          label={t`About estimates`}
          content={t`Relative effort in points. Higher numbers mean more work.`}
        />
      ),
      value: <TaskEstimateEditor {...editor} />,
    },
    { label: t`Project`, value: <TaskProjectEditor {...editor} /> },
    { label: t`Start date`, value: <TaskStartDateEditor {...editor} /> },
    { label: t`Due date`, value: <TaskDueDateEditor {...editor} /> },
    {
      label: t`Team`,
      value: (
        <Text truncate color="textSecondary" style={styles.team}>
          {task.team.name}
        </Text>
      ),
    },
  ]
  // Each property gives an array of two, which puts term and detail directly into the list without
  // a wrapper. Both need a key, and the suffix keeps them apart: 'Status' and 'Status:value'.
  return (
    <Column gap="md">
      <Text as="h2" variant="label2" color="textPrimary">
        <Trans>Properties</Trans>
      </Text>
      <PropertyList>
        {properties.map(({ label, help, value }) => [
          <PropertyTerm key={label}>
            {label}
            {help}
          </PropertyTerm>,
          <PropertyDetail key={`${label}:value`}>{value}</PropertyDetail>,
        ])}
      </PropertyList>
    </Column>
  )
}

type EditorProps = Omit<TaskDueDateEditorProps, 'compact'>

/**
 * The task's own project is handed over along with its id, so the select doesn't depend on its own
 * list to know it.
 */
export function TaskProjectEditor({ task, ...look }: EditorProps) {
  const { update } = useUpdateTask(task)
  return (
    <ProjectSelect
      {...look}
      workspaceId={task.workspace_id}
      value={task.project_id}
      extraProjects={task.project ? [task.project] : undefined}
      onValueChange={(project_id) => update({ project_id })}
      disabled={!task.capabilities.can_update}
    />
  )
}

/**
 * The due date is the latest day on offer, so a start after it can't be picked. Clearing gives no
 * day, which turns into { start_date: null }; with undefined the field would drop out of the JSON
 * and the old date would stay.
 */
export function TaskStartDateEditor({ task, ...look }: EditorProps) {
  const { t } = useLingui()
  const { update } = useUpdateTask(task)
  const { start_date, due_at } = task
  return (
    <DatePicker
      {...look}
      Icon={CalendarBlankIcon}
      value={readDate(start_date)}
      onValueChange={(day) => update({ start_date: day?.toISOString() ?? null })}
      dayBoundary="start"
      placeholder={t`Start date`}
      maxDate={readDate(due_at)}
      clearable
      clearLabel={t`Clear start date`}
      disabled={!task.capabilities.can_update}
      align="start"
    />
  )
}

const styles = stylex.create({ team: { paddingInline: spacing.md } })
