import { memo, useState, type ComponentType, type ReactNode } from 'react'
import { Trans, useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Id, Task, TaskListQuery } from '~/api/index.ts'
import { DndListContainer } from '~/ui/dnd-list/DndListContainer.tsx'
import { DndListItem } from '~/ui/dnd-list/DndListItem.tsx'
import { moveAmongItems, openPressed } from '~/ui/focus/moveAmongItems.ts'
import { LoadMore } from '~/ui/load-more/LoadMore.tsx'
import { useSteadyRows } from '~/ui/popover/useSteadyRows.ts'
import type { Style } from '~/ui/scales.ts'
import { LoadErrorLine } from '~/ui/state/ErrorState.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { useIsNear } from '~/ui/useIsNear.ts'
import { usePagedList } from '../../core/page/usePagedList.ts'
import { FOLLOWED } from '../../core/query/lostAccess.ts'
import { statusLaneLabel, type StatusLane } from '../statusLanes.ts'
import { useTasksQuery } from '../taskQueries.ts'
import type { ImpliedTaskField } from '../TaskRow.tsx'
import { taskStop } from './moveAmongTasks.ts'
import { usePlacedTasks } from './usePlacedTasks.ts'
import { useTaskFocus } from './useTaskFocus.ts'

export interface LaneProps {
  workspaceId: Id
  lane: StatusLane
  /** Filters and order of the whole view. */
  query: TaskListQuery
}

/**
 * Each lane reads its own pages, so that one of thousands costs no more than one of ten, and only while it is near the
 * view: put `ref` on its element.
 */
export function useLaneTasks({ workspaceId, lane, query }: LaneProps) {
  const { t } = useLingui()
  const [element, ref] = useState<HTMLElement | null>(null)
  const enabled = useIsNear(element)
  const read = useTasksQuery(workspaceId, { ...query, ...lane.query }, { ...FOLLOWED, enabled })
  const list = usePagedList(t`Couldn't load tasks`, read)
  return {
    ref,
    ...list,
    items: useSteadyRows(usePlacedTasks(workspaceId, lane.id, list.items)),
    total: read.data?.pages.at(-1)?.total,
    isPending: read.isPending,
  }
}

export interface LaneTasksProps {
  lane: StatusLane
  tasks: Omit<ReturnType<typeof useLaneTasks>, 'ref'>
  /** Stands in the lane until its first page is there. */
  placeholder: ReactNode
  listStyle?: Style
  lineStyle?: Style
  /** A row or a card. */
  View: ComponentType<TaskViewProps>
  implied?: readonly ImpliedTaskField[]
}

interface TaskViewProps {
  task: Task
  implied?: readonly ImpliedTaskField[]
}

type LaneTaskProps = TaskViewProps & Pick<LaneTasksProps, 'View'>

/** Isn't drawn again when another task of its lane changes. */
const LaneTask = memo(function LaneTask({ View, ...props }: LaneTaskProps) {
  return <DndListItem {...taskStop(props.task)} item={props.task} render={<View {...props} />} />
})

const NONE: readonly Task[] = []

/** The tasks of a lane, which takes others by drag, also when it is empty. */
export function LaneTasks({ lane, tasks, placeholder, listStyle, lineStyle, View, implied }: LaneTasksProps) {
  const { t } = useLingui()
  const { items, error, isPending, hasMore, loadingMore, loadMore } = tasks
  const focus = useTaskFocus(items ?? NONE)
  if (isPending) return placeholder
  if (!items) {
    return (
      <div {...stylex.props(styles.note)}>
        <LoadErrorLine error={error} />
      </div>
    )
  }
  return (
    <>
      <DndListContainer
        {...focus}
        onKeyDown={moveAmongItems}
        onClick={openPressed}
        long
        role={items.length > 0 ? 'list' : 'group'}
        aria-label={statusLaneLabel(t, lane)}
        containerId={lane.id}
        groupId={lane.id}
        items={items}
        lineStyle={lineStyle}
        style={[styles.list, listStyle]}
      >
        {items.length > 0 ? (
          items.map((task) => <LaneTask key={task.id} {...{ task, View, implied }} />)
        ) : (
          <Text key="empty" variant="body3" color="textTertiary" style={styles.note}>
            <Trans>No tasks</Trans>
          </Text>
        )}
      </DndListContainer>
      <LoadMore size="sm" hasMore={hasMore} loading={loadingMore} onLoadMore={loadMore} />
    </>
  )
}

const styles = stylex.create({
  list: { outline: 'none' },
  note: { display: 'block', paddingBlock: spacing.md, paddingInline: spacing.xl },
})
