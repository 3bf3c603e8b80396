/*
 * Draws one relation of a task as a row. A relation that carries its linked task becomes a link
 * with the status icon and title; one that doesn't becomes a plain label saying the item is
 * unavailable. Those who may update the shown task also get a button that deletes the relation,
 * and the mutation's pending state keeps that button loading until the request settles.
 */
import { useLingui } from '@lingui/react/macro'
import { XIcon } from '@phosphor-icons/react/X'
import * as stylex from '@stylexjs/stylex'
import type { Task, TaskRelation } from '~/api/index.ts'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { colors, radii, shadows, sizes, spacing } from '~/ui/tokens.stylex'
import { useFailureToast } from '../../core/errors/useFailureToast.ts'
import { taskPath } from '../../core/links.ts'
import { AppLink } from '../../core/navigation/AppLink.tsx'
import { UNAVAILABLE_ITEM_LABEL } from '../../core/vocabulary/labels.ts'
import { StatusCategoryIcon } from '../fields/StatusCategoryIcon.tsx'
import { useDeleteTaskRelationMutation } from '../taskMutations.ts'

export function TaskRelationItem({ task, relation }: { task: Task; relation: TaskRelation }) {
  const { t, i18n } = useLingui()
  const showFailure = useFailureToast()
  // The mutation is bound to the task whose page is open, while the ids in its path come from the
  // relation. The two can differ.
  const { mutateAsync, isPending } = useDeleteTaskRelationMutation(task)
  const { linked_task: linked } = relation

  // Failures end here as a toast, so the click handler can drop the promise without leaving a
  // rejection unhandled. The row doesn't hide itself: it goes when the parent renders without this
  // relation.
  const remove = async () => {
    try {
      await mutateAsync({
        // The relation may belong to the other task.
        path: { workspace_id: task.workspace_id, task_id: relation.task_id, task_relation_id: relation.id },
      })
    } catch (error) {
      showFailure(t`Couldn't remove relation`, error)
    }
  }
  return (
    <div role="listitem" {...stylex.props(styles.item)}>
      {linked ? (
        <AppLink href={taskPath(linked)} {...stylex.props(styles.link)}>
          <StatusCategoryIcon category={linked.status.category} />
          <Text color="textPrimary" truncate>
            {linked.title}
          </Text>
        </AppLink>
      ) : (
        <Text color="textTertiary" style={styles.link}>
          {i18n._(UNAVAILABLE_ITEM_LABEL)}
        </Text>
      )}
      {task.capabilities.can_update && (
        <IconButton Icon={XIcon} label={t`Remove relation`} loading={isPending} onClick={() => void remove()} />
      )}
    </div>
  )
}

/**
 * In a flex row, minWidth 0 lets a long title shrink and be truncated instead of pushing the
 * button out. The transparent focus outline becomes visible in forced-colors modes, where box
 * shadows are dropped.
 */
const styles = stylex.create({
  item: {
    display: 'flex',
    alignItems: 'center',
    gap: spacing.xs,
    minHeight: sizes.controlLg,
    paddingInlineEnd: spacing.xs,
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: { default: colors.borderSubtle, ':hover': colors.border },
    borderRadius: radii.md,
  },
  link: {
    display: 'flex',
    alignItems: 'center',
    flexGrow: 1,
    gap: spacing.md,
    minWidth: 0,
    paddingBlock: spacing.sm,
    paddingInline: spacing.lg,
    borderRadius: radii.md,
    textDecorationLine: 'none',
    outline: { default: 'none', ':focus-visible': '2px solid transparent' },
    boxShadow: { default: 'none', ':focus-visible': shadows.shadowFocus },
  },
})
