import * as stylex from '@stylexjs/stylex'
import { DndListItem } from '~/ui/dnd-list/DndListItem.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Skeleton } from '~/ui/skeleton/Skeleton.tsx'
import { colors, radii, spacing } from '~/ui/tokens.stylex'
import { LaneHeader } from './LaneHeader.tsx'
import { LaneTasks, useLaneTasks, type LaneProps } from './LaneTasks.tsx'
import { TaskBoardCard } from './TaskBoardCard.tsx'
import { TaskDragProvider } from './TaskDragProvider.tsx'
import type { TaskLanesProps } from './TaskList.tsx'

export const TaskBoard = ({ workspaceId, lanes, statuses, query }: TaskLanesProps) => (
  <TaskDragProvider
    statuses={statuses}
    sortActive={Boolean(query.sort_by)}
    axis="free"
    renderOverlay={(task) => <TaskBoardCard overlay task={task} />}
  >
    <div {...stylex.props(styles.board)}>
      {lanes.map((lane) => (
        <TaskBoardColumn key={lane.id} {...{ workspaceId, lane, query }} />
      ))}
    </div>
  </TaskDragProvider>
)

export function TaskBoardColumn(props: LaneProps) {
  const tasks = useLaneTasks(props)
  return (
    <section {...stylex.props(styles.column)}>
      <div {...stylex.props(styles.header)}>
        <LaneHeader lane={props.lane} total={tasks.total} />
      </div>
      <div {...stylex.props(styles.scroller)}>
        <LaneTasks
          lane={props.lane}
          tasks={tasks}
          placeholder={<CardSkeletons />}
          listStyle={styles.cards}
          lineStyle={styles.line}
        >
          {(task) => <DndListItem key={task.id} item={task} render={<TaskBoardCard task={task} />} />}
        </LaneTasks>
      </div>
    </section>
  )
}

const CardSkeletons = () => (
  <Column gap="md">
    {[0, 1, 2].map((card) => (
      <div key={card} {...stylex.props(styles.skeleton)}>
        <Skeleton style={styles.shortBar} />
        <Skeleton />
      </div>
    ))}
  </Column>
)

const styles = stylex.create({
  board: {
    display: 'flex',
    flexGrow: 1,
    flexBasis: 0,
    gap: spacing.lg,
    minHeight: 0,
    paddingInline: spacing.lg,
    overflowX: 'auto',
  },
  column: { display: 'flex', flexDirection: 'column', flexShrink: 0, width: 320, minHeight: 0 },
  header: { paddingBlock: spacing.lg, paddingInline: spacing.sm },
  scroller: { flexGrow: 1, minHeight: 0, paddingBottom: spacing.lg, overflowY: 'auto' },
  cards: { display: 'flex', flexDirection: 'column', gap: spacing.md, minHeight: '100%' },
  line: { insetInline: 0 },
  skeleton: {
    display: 'flex',
    flexDirection: 'column',
    gap: spacing.lg,
    padding: spacing.lg,
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.borderSubtle,
    borderRadius: radii.lg,
  },
  shortBar: { width: '40%' },
})
