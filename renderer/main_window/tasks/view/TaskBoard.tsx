/*
 * Lays the lanes side by side as columns of cards, within one drag provider so that a card can be
 * dropped in another column. Each column loads its own tasks with `useLaneTasks` and hands them to
 * `LaneTasks`. The board scrolls sideways, the columns up and down.
 */
import * as stylex from '@stylexjs/stylex'
import { ScrollArea } from '~/ui/scroll-area/ScrollArea.tsx'
import { Skeleton, SkeletonList } from '~/ui/skeleton/Skeleton.tsx'
import { colors, radii, spacing } from '~/ui/tokens.stylex'
import { LaneHeader } from './LaneHeader.tsx'
import { LaneTasks, useLaneTasks, type LaneProps } from './LaneTasks.tsx'
import { TaskBoardCard } from './TaskBoardCard.tsx'
import { TaskDragProvider } from './TaskDragProvider.tsx'
import type { TaskLanesProps } from './TaskList.tsx'

/**
 * Cards move freely in both directions, since lanes lie beside each other and cards below each
 * other. Any `sort_by` marks the lists as sorted, and the provider then answers a mere change of
 * order with a message.
 */
export const TaskBoard = ({ workspaceId, lanes, statuses, query }: TaskLanesProps) => (
  <TaskDragProvider
    statuses={statuses}
    sortActive={Boolean(query.sort_by)}
    axis="free"
    renderOverlay={(task) => <TaskBoardCard overlay task={task} />}
  >
    <ScrollArea fillViewport style={styles.board}>
      <div {...stylex.props(styles.columns)}>
        {lanes.map((lane) => (
          <TaskBoardColumn key={lane.id} {...{ workspaceId, lane, query }} />
        ))}
      </div>
    </ScrollArea>
  </TaskDragProvider>
)

/**
 * `ref` has to stay on the section, as the lane is read only while that element is near the view.
 * The header stands outside the inner scroll area, so it keeps its place while the cards scroll.
 */
export function TaskBoardColumn(props: LaneProps) {
  const { ref, ...tasks } = useLaneTasks(props)
  return (
    <section ref={ref} {...stylex.props(styles.column)}>
      <div {...stylex.props(styles.header)}>
        <LaneHeader lane={props.lane} total={tasks.total} />
      </div>
      <ScrollArea fillViewport style={styles.scroller}>
        <LaneTasks
          lane={props.lane}
          tasks={tasks}
          placeholder={<CardSkeletons />}
          listStyle={styles.cards}
          lineStyle={styles.line}
          View={TaskBoardCard}
        />
      </ScrollArea>
    </section>
  )
}

/**
 * Stands in a column until its first page is there. Padding, radius and the space between are
 * those of the real cards, so that little shifts when they come.
 */
const CardSkeletons = () => (
  <SkeletonList style={styles.skeletons}>
    {[0, 1, 2].map((card) => (
      <div key={card} {...stylex.props(styles.skeleton)}>
        <Skeleton style={styles.shortBar} />
        <Skeleton />
      </div>
    ))}
  </SkeletonList>
)

/**
 * Columns keep their 320 pixels: with `flexShrink: 0` and a `max-content` row, five of them take
 * 1600 plus the padding at the ends, and the board scrolls instead of squeezing them.
 */
const styles = stylex.create({
  board: { flexGrow: 1, flexShrink: 1, flexBasis: 0 },
  // As high as the page, however many cards there are: each column scrolls by itself.
  columns: { display: 'flex', flexGrow: 1, height: 0, width: 'max-content', paddingInline: spacing.sm },
  column: { display: 'flex', flexDirection: 'column', flexShrink: 0, width: 320, minHeight: 0 },
  header: { paddingBlock: spacing.lg, paddingInline: spacing.lg },
  scroller: { flexGrow: 1, flexShrink: 1, flexBasis: 0 },
  cards: {
    display: 'flex',
    flexDirection: 'column',
    flexGrow: 1,
    gap: spacing.md,
    paddingInline: spacing.sm,
    paddingBottom: spacing.lg,
  },
  line: { insetInline: 0 },
  skeletons: { display: 'flex', flexDirection: 'column', gap: spacing.md, marginInline: spacing.sm },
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
