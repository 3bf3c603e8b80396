/*
 * Draws one project update as a card with its text, attachments, changes and reactions, and gives
 * it a menu for editing and deleting. The body and attachments come from the separate comment
 * record, while health, author and date come from the update. Editing is handed to the caller
 * through onEdit; deletion is done here, after a confirmation. The rights are read from the
 * comment nested in the update, and decide both whether the menu shows and which actions it holds.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { PencilSimpleIcon } from '@phosphor-icons/react/PencilSimple'
import { TrashIcon } from '@phosphor-icons/react/Trash'
import type { Comment, ProjectUpdate } from '~/api/index.ts'
import { ActionMenu, type RenderMenu } from '~/ui/menu/ActionMenu.tsx'
import type { MenuAction } from '~/ui/menu/MenuActions.tsx'
import { AttachmentList } from '../../../attachments/AttachmentList.tsx'
import { ConfirmDialog } from '../../../core/page/ConfirmDialog.tsx'
import { useWorkspace } from '../../../core/session/session.ts'
import { CommentReactions } from '../../../tasks/comments/CommentReactions.tsx'
import { useDeleteProjectUpdateMutation } from '../../projectUpdateMutations.ts'
import { ProjectUpdateCard } from '../../ProjectUpdateCard.tsx'
import { ProjectUpdateDiff } from './ProjectUpdateDiff.tsx'

interface ProjectUpdateViewProps {
  update: ProjectUpdate
  comment: Comment
  onEdit: () => void
}

export const ProjectUpdateView = ({ update, comment, onEdit }: ProjectUpdateViewProps) => (
  <ProjectUpdateCard
    health={update.health}
    body={comment.body}
    user={update.user}
    isAi={update.is_ai}
    createdAt={update.created_at}
    actions={<ProjectUpdateActionsMenu update={update} onEdit={onEdit} />}
  >
    {comment.attachments.length > 0 && <AttachmentList attachments={comment.attachments} />}
    <ProjectUpdateDiff update={update} />
    <CommentReactions comment={comment} projectUpdateId={update.id} />
  </ProjectUpdateCard>
)

interface ProjectUpdateActionsMenuProps {
  update: ProjectUpdate
  onEdit: () => void
}

function ProjectUpdateActionsMenu(props: ProjectUpdateActionsMenuProps) {
  const { t } = useLingui()
  const capabilities = props.update.comment?.capabilities
  // With neither right the menu would be empty, so no button is drawn. An update without a nested
  // comment has undefined for both rights and ends here too, which is what lets
  // ProjectUpdateActions assert that the comment exists.
  if (!capabilities?.can_update && !capabilities?.can_delete) return null
  return <ActionMenu label={t`Update actions`} actions={(menu) => <ProjectUpdateActions {...props} menu={menu} />} />
}

function ProjectUpdateActions({ update, onEdit, menu }: ProjectUpdateActionsMenuProps & { menu: RenderMenu }) {
  const { t } = useLingui()
  const [deleteDialogOpen, setDeleteDialogOpen] = useState(false)
  const { can_update, can_delete } = update.comment!.capabilities
  // Each right adds its own entry, so someone with can_delete alone gets a list of just Delete.
  const actions: MenuAction[] = [
    ...(can_update ? [{ key: 'edit', label: t`Edit`, Icon: PencilSimpleIcon, onClick: onEdit }] : []),
    ...(can_delete
      ? [
          {
            key: 'delete',
            label: t`Delete`,
            Icon: TrashIcon,
            variant: 'danger' as const,
            onClick: () => setDeleteDialogOpen(true),
          },
        ]
      : []),
  ]
  // The dialog is a sibling of what `menu` returns and its open state is held here, so it doesn't
  // depend on the row that opened it.
  return (
    <>
      {menu(actions)}
      <DeleteProjectUpdateDialog update={update} open={deleteDialogOpen} onOpenChange={setDeleteDialogOpen} />
    </>
  )
}

interface DeleteProjectUpdateDialogProps {
  update: ProjectUpdate
  open: boolean
  onOpenChange: (open: boolean) => void
}

function DeleteProjectUpdateDialog({ update, open, onOpenChange }: DeleteProjectUpdateDialogProps) {
  const { t } = useLingui()
  const { id: workspace_id } = useWorkspace()
  const { mutateAsync } = useDeleteProjectUpdateMutation(workspace_id, update)
  // ConfirmDialog is given the promise of mutateAsync, so a refused deletion reaches the dialog
  // that holds the failure title.
  return (
    <ConfirmDialog
      {...{ open, onOpenChange }}
      title={t`Delete project update?`}
      description={t`This permanently deletes the update and its comments. This can't be undone.`}
      confirmLabel={t`Delete`}
      send={() => mutateAsync({ path: { workspace_id, project_update_id: update.id } })}
      failureTitle={t`Couldn't delete project update`}
    />
  )
}
