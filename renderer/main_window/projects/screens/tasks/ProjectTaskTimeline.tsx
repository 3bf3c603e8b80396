/*
 * Draws a project's tasks on a timeline, with lines for the dependencies between them. The tasks
 * come in pages from the query and are turned into timeline items; the dependencies are worked out
 * from those items, and with them the ids of items whose dates conflict. TimelineView does the
 * layout and calls back for each card, bar and relation layer. Dragging a bar ends in a task
 * update.
 */
import { memo, useMemo } from 'react'
import { useLingui } from '@lingui/react/macro'
import { WarningIcon } from '@phosphor-icons/react/Warning'
import * as stylex from '@stylexjs/stylex'
import type { Project, Task, TaskListQuery } from '~/api/index.ts'
import { Alert, AlertDescription, AlertTitle } from '~/ui/alert/Alert.tsx'
import { readDate } from '~/ui/format/format.ts'
import { layers, shadows, spacing } from '~/ui/tokens.stylex'
import { usePagedList } from '../../../core/page/usePagedList.ts'
import { taskPath } from '../../../core/links.ts'
import { AppLink } from '../../../core/navigation/AppLink.tsx'
import { FOLLOWED } from '../../../core/query/lostAccess.ts'
import { CreateTaskDialog } from '../../../tasks/CreateTaskDialog.tsx'
import { TaskAssigneeEditor, TaskStatusEditor } from '../../../tasks/fields/TaskEditors.tsx'
import type { TaskSort } from '../../../tasks/taskFilters.ts'
import { useTasksQuery } from '../../../tasks/taskQueries.ts'
import { useUpdateTask } from '../../../tasks/useUpdateTask.ts'
import { TimelineBar } from '../timeline/TimelineBar.tsx'
import { changedDates } from '../timeline/timelineDrag.ts'
import { TimelineFooterButton, TimelineItemCard } from '../timeline/TimelineItemCard.tsx'
import { TimelineView } from '../timeline/TimelineView.tsx'
import { TaskDependencyLayer } from './TaskDependencyLayer.tsx'
import { toTaskTimelineItem, type TaskTimelineItem } from './taskTimelineItem.ts'
import { useProjectTaskDependencies } from './useProjectTaskDependencies.ts'

export interface ProjectTaskTimelineProps {
  project: Project
  filters: TaskListQuery
  sort: TaskSort
}

/**
 * One shared array, so the dependencies hook gets the same reference on each render while the
 * tasks are still loading.
 */
const NO_ITEMS: readonly TaskTimelineItem[] = []

/** The project's tasks over time, and which of them wait for which. */
export function ProjectTaskTimeline({ project, filters, sort }: ProjectTaskTimelineProps) {
  const { t } = useLingui()
  const { workspace_id } = project
  // The sort is added just when a sort_by is set, and after the filters, so it wins over keys of
  // the same name there.
  const query = useTasksQuery(workspace_id, { ...filters, ...(sort.sort_by && sort) }, FOLLOWED)
  const { items: tasks, hasMore, loadingMore, loadMore } = usePagedList(t`Couldn't load tasks`, query)
  // Keeps the items identical between renders as long as the tasks are. The memoized bars compare
  // their item by reference and would all render again without this.
  const items = useMemo(() => tasks?.map(toTaskTimelineItem), [tasks])
  const { relations, invalidItemIds } = useProjectTaskDependencies(items ?? NO_ITEMS)
  // The items stay undefined until loaded, so the source "empty_state" is given when the list is
  // known to be empty, not while it loads. Each bar gets a boolean instead of the set of invalid
  // ids, so a new set leaves bars alone whose flag did not change.
  return (
    <TimelineView
      status={query.status}
      error={query.error}
      errorTitle={t`Couldn't load tasks`}
      items={items}
      startDate={readDate(project.start_date) ?? null}
      endDate={readDate(project.end_date) ?? null}
      hasMore={hasMore}
      isLoadingMore={loadingMore}
      onLoadMore={loadMore}
      renderItemCard={({ task }) => <TimelineTaskCard task={task} />}
      renderItemBar={(item) => <TimelineTaskBar item={item} invalid={invalidItemIds.has(item.id)} />}
      renderRelationLayer={(layer) => (
        <TaskDependencyLayer {...layer} relations={relations} workspaceId={workspace_id} />
      )}
      renderFooter={() => (
        <CreateTaskDialog
          defaultProjectId={project.id}
          defaultTeamId={project.teams[0]?.id}
          source={items?.length === 0 ? 'empty_state' : undefined}
          trigger={<TimelineFooterButton>{t`New task…`}</TimelineFooterButton>}
        />
      )}
      overlay={invalidItemIds.size > 0 && <InvalidDependencyAlert />}
    />
  )
}

/**
 * Lies over the bottom of the timeline. The wrapper lets pointer events through and the alert
 * takes them back, so the timeline beside the alert can still be clicked and dragged.
 */
function InvalidDependencyAlert() {
  const { t } = useLingui()
  return (
    <div {...stylex.props(styles.overlay)}>
      <Alert variant="danger" Icon={WarningIcon} style={styles.alert}>
        <AlertTitle>{t`Invalid task dependency`}</AlertTitle>
        <AlertDescription>{t`One or more tasks start before the tasks blocking them finish.`}</AlertDescription>
      </Alert>
    </div>
  )
}

/**
 * Memoized by task, so loading a further page does not render the cards again whose task object is
 * the same.
 */
const TimelineTaskCard = memo(({ task }: { task: Task }) => (
  <TimelineItemCard
    render={<AppLink href={taskPath(task)} />}
    title={task.title}
    controls={[
      <TaskStatusEditor key="status" task={task} compact size="sm" />,
      <TaskAssigneeEditor key="assignee" task={task} compact size="sm" />,
    ]}
  />
))

interface TimelineTaskBarProps {
  item: TaskTimelineItem
  invalid: boolean
}

const TimelineTaskBar = memo(function TimelineTaskBar({ item, invalid }: TimelineTaskBarProps) {
  // The update hook is bound to one task, which is why the bar is a component: a hook cannot be
  // called inside the renderItemBar callback.
  const { update } = useUpdateTask(item.task)
  return (
    <TimelineBar
      item={item}
      invalid={invalid}
      canUpdate={item.task.capabilities.can_update}
      onChange={(change) => {
        // Sends just the dates that changedDates returns. With an end alone the body is { due_at:
        // end } and the start date stays as it is; with neither, no request is made. The end of a
        // bar is the task's due_at.
        const { start, end } = changedDates(change, item)
        if (start || end) update({ ...(start && { start_date: start }), ...(end && { due_at: end }) })
      }}
    />
  )
})

const styles = stylex.create({
  overlay: {
    position: 'absolute',
    insetInline: spacing.xl,
    bottom: spacing.xl,
    zIndex: layers.zIndexBase,
    display: 'flex',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  alert: { boxSizing: 'border-box', maxWidth: 640, boxShadow: shadows.shadowLg, pointerEvents: 'auto' },
})
