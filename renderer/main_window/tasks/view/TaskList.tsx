/*
 * Lays the lanes below each other as groups of rows that can be folded, within one drag provider
 * so that a row can go to another lane. Fields that the query fixes for the whole list are passed
 * down as implied, to the rows and to the dragged copy alike. Each group loads its own tasks.
 */
import * as stylex from '@stylexjs/stylex'
import type { Id, TaskListQuery, TaskStatus } from '~/api/index.ts'
import { Collapsible, CollapsiblePanel, CollapsibleTrigger } from '~/ui/collapsible/Collapsible.tsx'
import { Skeleton, SkeletonList } from '~/ui/skeleton/Skeleton.tsx'
import { colors, spacing } from '~/ui/tokens.stylex'
import type { StatusLane } from '../statusLanes.ts'
import { TaskRow, type ImpliedTaskField } from '../TaskRow.tsx'
import { LaneHeader } from './LaneHeader.tsx'
import { LaneTasks, useLaneTasks, type LaneProps } from './LaneTasks.tsx'
import { TaskDragProvider } from './TaskDragProvider.tsx'

/**
 * Shared with `TaskBoard`, so that `TaskViewContent` can put either in the same place.
 */
export interface TaskLanesProps {
  workspaceId: Id
  lanes: readonly StatusLane[]
  /** Every team's statuses. */
  statuses: readonly TaskStatus[]
  /**
   * Holds for all lanes. `useLaneTasks` spreads the lane's own query over it, so the lane wins
   * where both set the same key.
   */
  query: TaskListQuery
}

/** What the filters say of every row needs no saying in each. */
const impliedBy = ({ team_id, assignee_id, project_id }: TaskListQuery): ImpliedTaskField[] => [
  ...(team_id ? ['team' as const] : []),
  ...(assignee_id ? ['assignee' as const] : []),
  ...(project_id ? ['project' as const] : []),
]

export function TaskList({ workspaceId, lanes, statuses, query }: TaskLanesProps) {
  // A query with only a `team_id` gives `['team']`; one without these three ids gives an empty
  // list.
  const implied = impliedBy(query)
  return (
    <TaskDragProvider
      statuses={statuses}
      sortActive={Boolean(query.sort_by)}
      axis="vertical"
      renderOverlay={(task) => <TaskRow overlay task={task} implied={implied} />}
    >
      {lanes.map((lane) => (
        <TaskListGroup key={lane.id} {...{ workspaceId, lane, query, implied }} />
      ))}
    </TaskDragProvider>
  )
}

/**
 * `ref` goes on the whole group, header included, so that a folded group still has an element by
 * which to tell whether it is near the view.
 */
export function TaskListGroup({ implied, ...props }: LaneProps & { implied: readonly ImpliedTaskField[] }) {
  const { ref, ...tasks } = useLaneTasks(props)
  return (
    <Collapsible ref={ref} defaultOpen>
      <CollapsibleTrigger variant="inline" style={styles.header}>
        <LaneHeader lane={props.lane} total={tasks.total} />
      </CollapsibleTrigger>
      <CollapsiblePanel flush>
        <LaneTasks lane={props.lane} tasks={tasks} placeholder={<RowSkeletons />} View={TaskRow} implied={implied} />
      </CollapsiblePanel>
    </Collapsible>
  )
}

/**
 * The widths serve as keys too, so no two may be the same.
 */
const RowSkeletons = () => (
  <SkeletonList style={styles.skeletons}>
    {[60, 45, 52].map((width) => (
      <Skeleton key={width} style={styles.skeleton(`${width}%`)} />
    ))}
  </SkeletonList>
)

/**
 * The header sticks to the top while its rows pass below it: without a background and a `zIndex`
 * they would show through it or over it.
 */
const styles = stylex.create({
  header: {
    position: 'sticky',
    top: 0,
    zIndex: 1,
    width: '100%',
    paddingInline: spacing.xl,
    borderRadius: 0,
    backgroundColor: { default: colors.bgSubtle, ':hover': colors.bgMuted },
  },
  skeletons: { display: 'flex', flexDirection: 'column', gap: 24, paddingBlock: spacing.lg, paddingInline: spacing.xl },
  skeleton: (width: string) => ({ width }),
})
