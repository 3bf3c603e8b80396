/*
 * Lists a task's relations under one caption for each kind, with a button to add more. The query's
 * result is split into groups in a fixed order, and each member is handed to a row that can delete
 * it. While the first read runs, a placeholder takes the height worked out from the counts that
 * the task already carries.
 */
import { Trans, useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Task, TaskRelationType } from '~/api/index.ts'
import { ItemGroup } from '~/ui/item/ItemGroup.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { LoadErrorState } from '~/ui/state/ErrorState.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { FOLLOWED } from '../../core/query/lostAccess.ts'
import { TASK_RELATION_LABELS } from '../taskLabels.ts'
import { useTaskRelationsQuery } from '../taskQueries.ts'
import { WorkContextHeader } from '../context/WorkContextHeader.tsx'
import { AddTaskRelationButton } from './AddTaskRelationButton.tsx'
import { TaskRelationItem } from './TaskRelationItem.tsx'

/**
 * This order is also the filter: a relation whose type isn't named here would not be shown.
 */
const RELATION_SECTION_ORDER: readonly TaskRelationType[] = [
  'blocked_by',
  'blocking',
  'relates_to',
  'duplicate',
  'duplicated_by',
]

/** What the counts of a task say of its relations, so that nothing below them moves once they are there. */
const expectedHeight = ({ relation_counts }: Task) =>
  // Each kind ends with a gap, but for the last.
  Object.values(relation_counts).reduce((height, count) => height + (count && 22 + 40 * count), -6)

export function TaskRelationsSection({ task }: { task: Task }) {
  const { t, i18n } = useLingui()
  const { data: relations, error, isPending } = useTaskRelationsQuery(task.workspace_id, task.id, FOLLOWED)
  // Without data each kind gets an empty list and is dropped, so an empty result here doesn't yet
  // mean that the task has no relations. That is why the text for none also checks `relations`.
  const groups = RELATION_SECTION_ORDER.map((kind) => ({
    kind,
    members: relations?.filter(({ relation_type }) => relation_type === kind) ?? [],
  })).filter(({ members }) => members.length > 0)

  // With counts of 2 and 1 for two kinds, the placeholder gets -6 + (22 + 80) + (22 + 40) = 158; a
  // kind with a count of 0 adds nothing. The error state needs missing data, so a later read that
  // fails leaves the rows standing.
  return (
    <Column gap="sm">
      <WorkContextHeader title={t`Relations`}>
        {relations && task.capabilities.can_update && <AddTaskRelationButton task={task} relations={relations} />}
      </WorkContextHeader>
      {isPending && <LoadingState inline label={t`Loading relations`} style={styles.loading(expectedHeight(task))} />}
      {!isPending && !relations && <LoadErrorState title={t`Couldn't load relations`} error={error} />}
      {relations && groups.length === 0 && (
        <Text color="textTertiary">
          <Trans>No relations</Trans>
        </Text>
      )}
      {groups.map(({ kind, members }) => (
        <Column key={kind} gap="xs">
          <Text variant="caption" color="textTertiary">
            {i18n._(TASK_RELATION_LABELS[kind])}
          </Text>
          <ItemGroup gap="xs">
            {members.map((relation) => (
              <TaskRelationItem key={relation.id} task={task} relation={relation} />
            ))}
          </ItemGroup>
        </Column>
      ))}
    </Column>
  )
}

/**
 * A function, because the height is known only at runtime, from the task.
 */
const styles = stylex.create({ loading: (minHeight: number) => ({ minHeight }) })
