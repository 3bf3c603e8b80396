/*
 * Shows the subtasks of a task in a collapsible section, with their progress and a menu for adding
 * one. A tasks query narrowed to the parent's id feeds usePagedList, and what that returns decides
 * between placeholder, error, nothing at all and the list. The rights in the task's capabilities
 * decide whether the menu is there.
 */
import { Trans, useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Task } from '~/api/index.ts'
import { Collapsible, CollapsiblePanel, CollapsibleTrigger } from '~/ui/collapsible/Collapsible.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { LoadMore } from '~/ui/load-more/LoadMore.tsx'
import { Skeleton, SkeletonList } from '~/ui/skeleton/Skeleton.tsx'
import { LoadErrorState } from '~/ui/state/ErrorState.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { UnseenText } from '~/ui/text/UnseenText.tsx'
import { usePagedList } from '../../core/page/usePagedList.ts'
import { FOLLOWED } from '../../core/query/lostAccess.ts'
import { SubtaskProgress } from '../SubtaskProgress.tsx'
import { subtaskProgressLabel } from '../taskLabels.ts'
import { useTasksQuery } from '../taskQueries.ts'
import { TaskRowList } from '../TaskRowList.tsx'
import { AddSubtaskMenu } from './AddSubtaskMenu.tsx'

/**
 * Kept outside the component so that each row gets the same object on each render.
 */
const ROW = { inset: 'none' } as const

export interface SubtasksSectionProps {
  task: Task
  onCreate: () => void
}

export function SubtasksSection({ task, onCreate }: SubtasksSectionProps) {
  const { t, i18n } = useLingui()
  const query = useTasksQuery(task.workspace_id, { parent_task_id: task.id }, FOLLOWED)
  const failureTitle = t`Couldn't load subtasks`
  const { items, error, hasMore, loadingMore, loadMore } = usePagedList(failureTitle, query)
  const canAdd = task.capabilities.can_update

  if (query.isPending) {
    return (
      <SkeletonList aria-label={t`Loading subtasks`}>
        <Skeleton style={styles.skeleton} />
      </SkeletonList>
    )
  }
  // Pending is dealt with above, so missing items mean here that loading ended without a list. An
  // error that comes while items are there doesn't replace them.
  if (!items) {
    return <LoadErrorState title={failureTitle} error={error} />
  }
  const hasItems = items.length > 0
  // Whoever may update a task without subtasks still gets the menu, then not reduced to its icon.
  if (!hasItems && !canAdd) return null
  // Progress is taken from the task and not counted from items, which may hold only the pages
  // loaded so far. The visible trigger content is hidden from screen readers, which get the one
  // label in UnseenText instead.
  return (
    <Collapsible defaultOpen>
      <Row align="center" justify="between">
        {hasItems && (
          <CollapsibleTrigger variant="inline">
            <UnseenText>{subtaskProgressLabel(t, i18n.locale, task.subtask_progress).label}</UnseenText>
            <Row aria-hidden align="center" gap="md">
              <Text color="textSecondary">
                <Trans>Subtasks</Trans>
              </Text>
              <SubtaskProgress inline task={task} />
            </Row>
          </CollapsibleTrigger>
        )}
        {canAdd && <AddSubtaskMenu iconOnly={hasItems} task={task} onCreate={onCreate} />}
      </Row>
      {hasItems && (
        <CollapsiblePanel flush>
          <TaskRowList tasks={items} row={() => ROW} />
          <LoadMore size="sm" hasMore={hasMore} loading={loadingMore} onLoadMore={loadMore} />
        </CollapsiblePanel>
      )}
    </Collapsible>
  )
}

const styles = stylex.create({ skeleton: { width: '8ch' } })
