/*
 * Draws a task's subtask count as a small ring with a number and, in its full form, puts both on a
 * button whose popover lists the subtasks. Ring and number come from the counts the task carries,
 * so they need no request. The list runs its own paged query for tasks whose parent is this one,
 * and goes through loading, failure and empty states before it shows links. Counts and list thus
 * have two sources and can differ for a while.
 */
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Task } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { LoadMore } from '~/ui/load-more/LoadMore.tsx'
import { LoadErrorState } from '~/ui/state/ErrorState.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import { StateRoot, StateTitle } from '~/ui/state/StateParts.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { UnseenText } from '~/ui/text/UnseenText.tsx'
import { colors } from '~/ui/tokens.stylex'
import { usePagedList } from '../core/page/usePagedList.ts'
import { subtaskProgressLabel } from './taskLabels.ts'
import { TaskLinkList } from './TaskLinkList.tsx'
import { TaskPopover } from './fields/TaskPopover.tsx'
import { useTasksQuery } from './taskQueries.ts'

type TaskWithSubtasks = Pick<Task, 'id' | 'workspace_id' | 'subtask_progress'>

export interface SubtaskProgressProps {
  task: TaskWithSubtasks
  /** Ring and count alone, for a control that says what they mean. */
  inline?: boolean
}

/** How many subtasks are done. A press lists them. */
export function SubtaskProgress({ task, inline = false }: SubtaskProgressProps) {
  const { t, i18n } = useLingui()
  const { completed, total } = task.subtask_progress
  // Without subtasks nothing is drawn, which also keeps the share below from dividing zero by
  // zero. The return has to stay after the hook call, so that hooks run in the same order when a
  // first subtask appears.
  if (!total) return null

  const { count, label } = subtaskProgressLabel(t, i18n.locale, task.subtask_progress)
  const ring = <ProgressRing share={completed / total} />
  // Hidden from screen readers and not pressable: the control around it has to name the count
  // itself.
  if (inline) {
    return (
      <span aria-hidden {...stylex.props(styles.inline)}>
        {ring}
        <Text variant="body3" color="textSecondary">
          {count}
        </Text>
      </span>
    )
  }
  return (
    <TaskPopover
      label={t`Subtasks`}
      trigger={
        <Button variant="outline" size="xs" rounded>
          {ring}
          <UnseenText>{label}</UnseenText>
          <span aria-hidden>{count}</span>
        </Button>
      }
    >
      <SubtaskPopoverList task={task} />
    </TaskPopover>
  )
}

const RADIUS = 6
/**
 * Circumference of the ring, about 37.7, as dash lengths are measured along the stroke.
 */
const LENGTH = 2 * Math.PI * RADIUS

/**
 * A share of 0.75 gives a dash of about 28.3 and a gap of 37.7; a gap as long as the whole circle
 * keeps a second dash from showing. The turn by -90 degrees starts the arc at the top, as SVG
 * circles start at the right. At zero the arc is left out, because a round line cap could still
 * paint a dot.
 */
function ProgressRing({ share }: { share: number }) {
  const circle = { cx: 8, cy: 8, r: RADIUS, fill: 'none', strokeWidth: 2 }
  return (
    <svg aria-hidden width={16} height={16} viewBox="0 0 16 16" {...stylex.props(styles.ring)}>
      <circle {...circle} {...stylex.props(styles.track)} />
      {share > 0 && (
        <circle
          {...circle}
          transform="rotate(-90 8 8)"
          strokeLinecap="round"
          strokeDasharray={`${share * LENGTH} ${LENGTH}`}
          {...stylex.props(styles.done)}
        />
      )}
    </svg>
  )
}

function SubtaskPopoverList({ task }: { task: TaskWithSubtasks }) {
  const { t } = useLingui()
  const query = useTasksQuery(task.workspace_id, { parent_task_id: task.id })
  const failureTitle = t`Couldn't load subtasks`
  const { items, error, hasMore, loadingMore, loadMore } = usePagedList(failureTitle, query)
  if (query.isPending) return <LoadingState label={t`Loading subtasks`} />
  // Items are asked for, not the error, so a failure that leaves items in place still shows them.
  if (!items) {
    return <LoadErrorState title={failureTitle} error={error} />
  }
  // Reachable although the ring needs a total above zero, since the query may know better than the
  // counts on the task.
  if (items.length === 0) {
    return (
      <StateRoot>
        <StateTitle>{t`No subtasks`}</StateTitle>
      </StateRoot>
    )
  }
  return (
    <>
      <TaskLinkList tasks={items} />
      <LoadMore size="sm" hasMore={hasMore} loading={loadingMore} onLoadMore={loadMore} />
    </>
  )
}

const styles = stylex.create({
  inline: { display: 'inline-flex', alignItems: 'center', gap: 4, fontVariantNumeric: 'tabular-nums' },
  ring: { flexShrink: 0 },
  track: { stroke: colors.borderStrong },
  done: { stroke: colors.success },
})
