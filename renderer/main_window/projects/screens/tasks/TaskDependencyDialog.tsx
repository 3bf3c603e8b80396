/*
 * Shows one dependency between two tasks and lets the user delete it. The blocking task stands
 * above and the blocked one below, each as a link to the task with its dates, and the delete
 * button sits on the connection between them. Deleting goes through a mutation whose outcome
 * decides what happens to the dialog: success closes it with a toast, while failure leaves it
 * open. The parent owns the open state.
 */
import { useLingui } from '@lingui/react/macro'
import { TrashIcon } from '@phosphor-icons/react/Trash'
import * as stylex from '@stylexjs/stylex'
import type { Id } from '~/api/index.ts'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { Dialog, DialogBody, DialogDescription, DialogHeader, DialogPopup, DialogTitle } from '~/ui/dialog/Dialog.tsx'
import { formatDate } from '~/ui/format/format.ts'
import { Row } from '~/ui/layout/Row.tsx'
import { OwnEvents } from '~/ui/popover/OwnEvents.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { colors, radii, shadows, spacing } from '~/ui/tokens.stylex'
import { useFailureToast } from '../../../core/errors/useFailureToast.ts'
import { taskPath } from '../../../core/links.ts'
import { AppLink } from '../../../core/navigation/AppLink.tsx'
import { StatusCategoryIcon } from '../../../tasks/fields/StatusCategoryIcon.tsx'
import { useDeleteTaskRelationInWorkspaceMutation } from '../../../tasks/taskMutations.ts'
import type { TaskDependency } from './taskDependencies.ts'
import type { TaskTimelineItem } from './taskTimelineItem.ts'

export interface TaskDependencyDialogProps {
  relation: TaskDependency
  open: boolean
  onOpenChange: (open: boolean) => void
  workspaceId: Id
}

export function TaskDependencyDialog({ relation, open, onOpenChange, workspaceId }: TaskDependencyDialogProps) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const showFailure = useFailureToast()
  // The source is the task that blocks and the target the one that waits, so their order in the
  // markup below carries meaning: swapping them would reverse the statement.
  const { taskRelation, sourceItem, targetItem } = relation
  const { mutateAsync, isPending } = useDeleteTaskRelationInWorkspaceMutation(workspaceId, targetItem.id)

  async function remove(): Promise<void> {
    // The task id comes from the relation record and not from either timeline item, so the path
    // names the task under which the relation is recorded, whichever end of the line that is.
    const path = { workspace_id: workspaceId, task_id: taskRelation.task_id, task_relation_id: taskRelation.id }
    try {
      await mutateAsync({ path })
    } catch (error) {
      // Returning here keeps the dialog open, so the deletion can be tried again. As the error is
      // handled at this point, the click handler can ignore the promise.
      showFailure(t`Couldn't remove relation`, error)
      return
    }
    // Closes after the request has succeeded and not before, so the loading state of the button
    // stays visible until then.
    onOpenChange(false)
    toasts.add({ title: t`Relation removed`, type: 'success' })
  }

  return (
    <Dialog open={open} onOpenChange={onOpenChange}>
      <OwnEvents>
        <DialogPopup style={styles.popup}>
          <DialogHeader>
            <DialogTitle>{t`Timeline dependency`}</DialogTitle>
            <DialogDescription>{t`The blocking task needs to be completed first.`}</DialogDescription>
          </DialogHeader>
          <DialogBody>
            <div {...stylex.props(styles.tasks)}>
              <DependencyTaskLink item={sourceItem} />
              <Row align="center" justify="between" style={styles.between}>
                <span {...stylex.props(styles.blocking)}>
                  <span {...stylex.props(styles.connector)} />
                  <Text variant="label3" color="textSecondary">{t`Blocking`}</Text>
                </span>
                <IconButton
                  Icon={TrashIcon}
                  label={t`Delete dependency`}
                  loading={isPending}
                  onClick={() => void remove()}
                />
              </Row>
              <DependencyTaskLink item={targetItem} />
            </div>
          </DialogBody>
        </DialogPopup>
      </OwnEvents>
    </Dialog>
  )
}

function DependencyTaskLink({ item: { task } }: { item: TaskTimelineItem }) {
  const { i18n } = useLingui()
  // Either date can be null and is then left out before joining. With both, the text reads "start
  // - due"; with one, that date stands alone without a dash; with none, the text is empty.
  const dates = [task.start_date, task.due_at]
    .filter((date) => date !== null)
    .map((date) => formatDate(i18n, date, { month: 'short', day: 'numeric', year: 'numeric' }))
  return (
    <AppLink href={taskPath(task)} {...stylex.props(styles.link)}>
      <span {...stylex.props(styles.title)}>
        <StatusCategoryIcon category={task.status.category} />
        <Text variant="label2" color="textPrimary" truncate>
          {task.title}
        </Text>
      </span>
      <Text variant="body3" color="textTertiary">
        {dates.join(' - ')}
      </Text>
    </AppLink>
  )
}

/**
 * The connector is an empty element 28 pixels high whose dashed left border forms the line. The
 * transparent outline of a focused link looks like nothing beside the shadow, but forced-colors
 * modes drop shadows and paint outlines in a visible color, so focus can still be seen there. The
 * zero minimum width lets a long title shrink and be truncated; a flex item would otherwise stay
 * as wide as its content.
 */
const styles = stylex.create({
  popup: { width: 'min(100vw - 2rem, 520px)', maxWidth: 'none' },
  tasks: { display: 'flex', flexDirection: 'column', paddingBottom: spacing.md },
  between: { paddingInlineStart: spacing.xl3 },
  blocking: { display: 'flex', alignItems: 'center', gap: spacing.lg },
  connector: {
    height: 28,
    borderLeftWidth: 1,
    borderLeftStyle: 'dashed',
    borderLeftColor: colors.borderStrong,
  },
  link: {
    display: 'flex',
    flexDirection: 'column',
    gap: spacing.half,
    minWidth: 0,
    paddingBlock: spacing.md,
    paddingInline: spacing.lg,
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: { default: colors.borderSubtle, ':hover': colors.border },
    borderRadius: radii.md,
    textDecorationLine: 'none',
    outline: { default: 'none', ':focus-visible': '2px solid transparent' },
    boxShadow: { default: 'none', ':focus-visible': shadows.shadowFocus },
  },
  title: { display: 'flex', alignItems: 'center', gap: spacing.md, minWidth: 0 },
})
