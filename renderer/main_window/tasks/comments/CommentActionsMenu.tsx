/*
 * Offers editing and deleting of a comment in a menu, as far as the comment's capabilities and the
 * caller allow. The outer component decides whether there is a menu at all, and the inner one
 * builds its entries and holds the open state of the delete dialog.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { PencilSimpleIcon } from '@phosphor-icons/react/PencilSimple'
import { TrashIcon } from '@phosphor-icons/react/Trash'
import type { Comment } from '~/api/index.ts'
import { ActionMenu, type RenderMenu } from '~/ui/menu/ActionMenu.tsx'
import type { MenuAction } from '~/ui/menu/MenuActions.tsx'
import { DeleteCommentDialog } from './DeleteCommentDialog.tsx'

export interface CommentActionsMenuProps {
  comment: Comment
  /** Without it the comment can't be edited here. */
  onEdit?: () => void
}

export function CommentActionsMenu({ comment, onEdit }: CommentActionsMenuProps) {
  const { t } = useLingui()
  const { can_update, can_delete } = comment.capabilities
  // Leaves no button that would open an empty menu. With can_update true, no onEdit and can_delete
  // false, nothing is drawn.
  if (!(can_update && onEdit) && !can_delete) return null
  return (
    <ActionMenu
      label={t`Comment actions`}
      actions={(menu) => <CommentActions {...{ comment, menu }} onEdit={can_update ? onEdit : undefined} />}
    />
  )
}

interface CommentActionsProps extends CommentActionsMenuProps {
  menu: RenderMenu
}

function CommentActions({ comment, onEdit, menu }: CommentActionsProps) {
  const { t } = useLingui()
  const [asksToDelete, setAsksToDelete] = useState(false)
  const actions: MenuAction[] = []
  if (onEdit) actions.push({ key: 'edit', label: t`Edit`, Icon: PencilSimpleIcon, onClick: onEdit })
  if (comment.capabilities.can_delete) {
    // Opens the dialog, which stands beside the menu and not in it; the deletion is sent from
    // there.
    const onClick = () => setAsksToDelete(true)
    actions.push({ key: 'delete', label: t`Delete`, Icon: TrashIcon, variant: 'danger', onClick })
  }
  return (
    <>
      {menu(actions)}
      <DeleteCommentDialog comment={comment} open={asksToDelete} onOpenChange={setAsksToDelete} />
    </>
  )
}
