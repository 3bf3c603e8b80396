/*
 * Fills the shared row frame with one task: priority, key and status in front, then the title with
 * its subtasks, then project, relations, estimate, due date and assignee. The fields are editors
 * that save by themselves, so the row holds no state. The whole row is wrapped in the task's
 * context menu. Its three parts are memoized apart from the frame, so a new drawing of the frame,
 * as in dragging, leaves them alone while their props stay the same.
 */
import { memo } from 'react'
import * as stylex from '@stylexjs/stylex'
import type { Task } from '~/api/index.ts'
import { Badge } from '~/ui/badge/Badge.tsx'
import type { Styled } from '~/ui/scales.ts'
import { Text } from '~/ui/text/Text.tsx'
import { windowWidths } from '~/ui/tokens.stylex'
import { projectPath, taskPath } from '../core/links.ts'
import { AppLink } from '../core/navigation/AppLink.tsx'
import { useWorkspace } from '../core/session/session.ts'
import { openPickerByKey } from './fields/pickerKeys.ts'
import { SubtaskProgress } from './SubtaskProgress.tsx'
import { TaskContextMenu } from './TaskContextMenu.tsx'
import { TaskDueDateEditor } from './fields/TaskDueDateEditor.tsx'
import { TaskAssigneeEditor, TaskEstimateEditor, TaskPriorityEditor, TaskStatusEditor } from './fields/TaskEditors.tsx'
import { TaskRelationBadges } from './TaskRelationBadges.tsx'
import { taskRowWidths } from './taskRow.stylex'
import { TaskRowLayout, type TaskRowLayoutProps } from './TaskRowLayout.tsx'
import { usePreparedPickers } from './taskQueries.ts'
import { TeamChip } from './fields/TeamChip.tsx'

/** What the list around the rows says already of each of them. */
export type ImpliedTaskField = 'team' | 'project' | 'assignee'

/**
 * The four slots left out can't be set from outside. Everything else the layout takes, such as
 * `footer` or `overlay`, is passed through.
 */
export type TaskRowProps = Omit<TaskRowLayoutProps, 'lead' | 'title' | 'meta' | 'actions'> & {
  task: Task
  /**
   * Fields named here are left out of the row, as in a project's list that needn't repeat the
   * project.
   */
  implied?: readonly ImpliedTaskField[]
}

/** A task in a list. Whoever may changes it right there. */
export function TaskRow({ task, implied = [], compact = false, ...layout }: TaskRowProps) {
  // `implied` is turned into three booleans before it reaches the meta part: its default is a new
  // array on each call, which would defeat the memo. The key handler stands before the spread, so
  // an `onKeyDown` from the caller replaces it.
  return (
    <TaskContextMenu task={task}>
      <TaskRowLayout
        onKeyDown={openPickerByKey}
        {...layout}
        compact={compact}
        lead={<TaskRowLead task={task} compact={compact} />}
        title={<TaskRowTitle task={task} />}
        meta={
          <TaskRowMeta
            task={task}
            compact={compact}
            withTeam={!implied.includes('team')}
            withProject={!implied.includes('project')}
            withAssignee={!implied.includes('assignee')}
          />
        }
      />
    </TaskContextMenu>
  )
}

// The frames of all rows are drawn again when one is picked up: what they hold isn't.

const TaskRowLead = memo(function TaskRowLead({ task, compact }: { task: Task; compact: boolean }) {
  // Called within the memoized part, so it doesn't run again each time just the frame is drawn.
  usePreparedPickers(task)
  return (
    <>
      <TaskPriorityEditor compact size="sm" contentAlign="start" task={task} />
      {!compact && (
        <Text as={AppLink} href={taskPath(task)} variant="body3" color="textTertiary" style={styles.key}>
          {task.key}
        </Text>
      )}
      <TaskStatusEditor compact size="sm" contentAlign="start" task={task} />
    </>
  )
})

/**
 * The memo compares the task by reference: an update has to bring a new object, as one changed in
 * place would leave the old title standing.
 */
const TaskRowTitle = memo(function TaskRowTitle({ task }: { task: Task }) {
  return (
    <>
      <Text as={AppLink} href={taskPath(task)} variant="body2" color="textPrimary" truncate style={styles.title}>
        {task.title}
      </Text>
      <SubtaskProgress task={task} />
    </>
  )
})

type TaskRowMetaProps = {
  task: Task
  compact: boolean
  withTeam: boolean
  withProject: boolean
  withAssignee: boolean
}

/**
 * A compact row has no estimate here, just as it has no key in front. The team chip needs two
 * things: a list that doesn't imply the team, and keys without a prefix.
 */
const TaskRowMeta = memo(function TaskRowMeta(props: TaskRowMetaProps) {
  const { task, compact, withTeam, withProject, withAssignee } = props
  // Elsewhere the key begins with the team's.
  const keysAreBare = useWorkspace().task_key_prefix_mode === 'none'
  return (
    <>
      {withTeam && keysAreBare && <TeamChip team={task.team} />}
      {withProject && <TaskProjectChip task={task} style={styles.projectInRow} />}
      <TaskRelationBadges task={task} />
      {!compact && (
        <span {...stylex.props(styles.estimate, task.estimate === null && styles.noEstimate)}>
          <TaskEstimateEditor compact size="sm" contentAlign="end" task={task} />
        </span>
      )}
      <span {...stylex.props(styles.dueDate)}>
        <TaskDueDateEditor compact task={task} />
      </span>
      {withAssignee && <TaskAssigneeEditor compact size="sm" contentAlign="end" task={task} />}
    </>
  )
})

/**
 * Draws nothing for a task without a project. The link takes its workspace from the task, not from
 * the project. The passed style comes last, so its `maxWidth` replaces the 180 set here.
 */
export function TaskProjectChip({
  task: { project, workspace },
  style,
}: Styled<{ task: Pick<Task, 'project' | 'workspace'> }>) {
  if (!project) return null
  return (
    <AppLink href={projectPath({ id: project.id, workspace })} {...stylex.props(styles.project, style)}>
      <Badge style={styles.projectBadge}>
        <Text truncate>{project.name}</Text>
      </Badge>
    </AppLink>
  )
}

/**
 * The project's width in a row follows the row's own: where the clamp applies, 800px of row
 * content give 35% = 280, less 120 = 160px. It never falls below 72px and stops growing at 180px,
 * reached at about 857px.
 */
const styles = stylex.create({
  key: {
    width: { default: 'auto', [windowWidths.from768]: 72 },
    whiteSpace: 'nowrap',
    fontVariantNumeric: 'tabular-nums',
    textDecorationLine: 'none',
  },
  title: { textDecorationLine: 'none' },
  // So that the rows of a list line up, whatever they hold, unless that would cost their titles too much.
  estimate: {
    display: 'flex',
    minWidth: { default: 0, [windowWidths.from768]: { default: 0, [taskRowWidths.from640]: 58 } },
  },
  // Without a number its glyph stands in the middle of its button.
  noEstimate: { paddingInlineStart: 2 },
  dueDate: {
    display: 'flex',
    justifyContent: 'flex-end',
    // Where there is room, a date with its year has it in every row.
    minWidth: {
      default: 0,
      [windowWidths.from768]: { default: 0, [taskRowWidths.from640]: 78, [taskRowWidths.from850]: 126 },
    },
  },
  projectBadge: { maxWidth: '100%' },
  project: { display: 'inline-flex', minWidth: 0, maxWidth: 180, textDecorationLine: 'none' },
  // Leaves the title its room.
  projectInRow: {
    maxWidth: {
      default: 180,
      [windowWidths.from768]: { default: 'clamp(72px, 35cqi - 120px, 180px)', [taskRowWidths.below640]: 180 },
    },
  },
})
