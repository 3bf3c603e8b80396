import * as stylex from '@stylexjs/stylex'
import type { Task } from '~/api/index.ts'
import { Badge } from '~/ui/badge/Badge.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { windowWidths } from '~/ui/tokens.stylex'
import { projectPath, taskPath } from '../core/links.ts'
import { AppLink } from '../core/navigation/AppLink.tsx'
import { useWorkspace } from '../core/session/session.ts'
import { SubtaskProgress } from './SubtaskProgress.tsx'
import { TaskContextMenu } from './TaskContextMenu.tsx'
import { TaskDueDateEditor } from './TaskDueDateEditor.tsx'
import { TaskAssigneeEditor, TaskEstimateEditor, TaskPriorityEditor, TaskStatusEditor } from './TaskEditors.tsx'
import { TaskRelationBadges } from './TaskRelationBadges.tsx'
import { TaskRowLayout, type TaskRowLayoutProps } from './TaskRowLayout.tsx'
import { TeamChip } from './TeamChip.tsx'

/** What the list around the rows says already of each of them. */
export type ImpliedTaskField = 'team' | 'project' | 'assignee'

export type TaskRowProps = Omit<TaskRowLayoutProps, 'lead' | 'title' | 'meta' | 'actions'> & {
  task: Task
  implied?: readonly ImpliedTaskField[]
}

/** A task in a list. Whoever may changes it right there. */
export function TaskRow({ task, implied = [], compact = false, ...layout }: TaskRowProps) {
  const namesTeam = useWorkspace().task_key_prefix_mode === 'none' && !implied.includes('team')
  const path = taskPath(task)
  return (
    <TaskContextMenu task={task}>
      <TaskRowLayout
        {...layout}
        compact={compact}
        lead={
          <>
            <TaskPriorityEditor compact size="sm" contentAlign="start" task={task} />
            {!compact && (
              <Text as={AppLink} href={path} variant="body3" color="textTertiary" style={styles.key}>
                {task.key}
              </Text>
            )}
            <TaskStatusEditor compact size="sm" contentAlign="start" task={task} />
          </>
        }
        title={
          <>
            <Text as={AppLink} href={path} variant="body2" color="textPrimary" truncate style={styles.title}>
              {task.title}
            </Text>
            <SubtaskProgress task={task} />
          </>
        }
        meta={
          <>
            {namesTeam && <TeamChip team={task.team} />}
            {task.project && !implied.includes('project') && <TaskProjectChip task={task} />}
            <TaskRelationBadges task={task} />
            {!compact && <TaskEstimateEditor compact size="sm" contentAlign="end" task={task} />}
            <TaskDueDateEditor compact task={task} />
            {!implied.includes('assignee') && <TaskAssigneeEditor compact size="sm" contentAlign="end" task={task} />}
          </>
        }
      />
    </TaskContextMenu>
  )
}

export function TaskProjectChip({ task: { project, workspace } }: { task: Pick<Task, 'project' | 'workspace'> }) {
  if (!project) return null
  return (
    <AppLink href={projectPath({ id: project.id, workspace })} {...stylex.props(styles.project)}>
      <Badge>{project.name}</Badge>
    </AppLink>
  )
}

const styles = stylex.create({
  key: {
    width: { default: 'auto', [windowWidths.from768]: 72 },
    whiteSpace: 'nowrap',
    fontVariantNumeric: 'tabular-nums',
    textDecorationLine: 'none',
  },
  title: { textDecorationLine: 'none' },
  project: { display: 'inline-flex', minWidth: 0, textDecorationLine: 'none' },
})
