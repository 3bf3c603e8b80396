/*
 * Offers the actions on a chat as a menu and opens the dialogs for two of them. The thread's
 * capabilities decide whether renaming and deleting are listed; copying the link needs none. The
 * menu hands its render function to the inner component, which holds the dialog state and draws
 * the dialogs beside the menu.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { LinkIcon } from '@phosphor-icons/react/Link'
import { PencilSimpleIcon } from '@phosphor-icons/react/PencilSimple'
import { TrashIcon } from '@phosphor-icons/react/Trash'
import type { ChatThread } from '~/api/index.ts'
import { copyLink } from '~/ui/clipboard/clipboard.ts'
import { ActionMenu, type RenderMenu } from '~/ui/menu/ActionMenu.tsx'
import type { MenuAction } from '~/ui/menu/MenuActions.tsx'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { DeleteThreadDialog } from '../history/DeleteThreadDialog.tsx'
import { RenameThreadDialog } from '../history/RenameThreadDialog.tsx'

export interface ThreadActionsMenuProps {
  thread: ChatThread
  /** Beside the name of the chat's own page. */
  pageName?: string
  onDeleted?: () => void
}

export function ThreadActionsMenu({ pageName, ...props }: ThreadActionsMenuProps) {
  const { t } = useLingui()
  // Only a missing page name gives the generic label; an empty string still counts as a name.
  const label = pageName === undefined ? { label: t`Chat actions` } : { name: pageName }
  return <ActionMenu {...label} actions={(menu) => <ThreadActions menu={menu} {...props} />} />
}

type ThreadActionsProps = Omit<ThreadActionsMenuProps, 'pageName'> & { menu: RenderMenu }

function ThreadActions({ thread, onDeleted, menu }: ThreadActionsProps) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const { url_key } = useWorkspace()
  // One value for both dialogs, so they can't be open together.
  const [open, setOpen] = useState<'rename' | 'delete' | null>(null)
  // Ignores the value a dialog passes to onOpenChange: any change it reports closes it. Opening
  // happens only through the actions below.
  const close = () => setOpen(null)
  const { can_update, can_delete } = thread.capabilities

  const actions: MenuAction[] = [
    {
      key: 'copy-link',
      label: t`Copy link`,
      Icon: LinkIcon,
      onClick: () => void copyLink(`/${url_key}/chat/${thread.id}`, t, toasts),
    },
  ]
  // Renaming goes to the front and deleting to the end, so with both rights the order is rename,
  // copy link, delete.
  if (can_update) {
    actions.unshift({ key: 'rename', label: t`Rename`, Icon: PencilSimpleIcon, onClick: () => setOpen('rename') })
  }
  if (can_delete) {
    const onClick = () => setOpen('delete')
    actions.push({ key: 'delete', label: t`Delete`, Icon: TrashIcon, variant: 'danger', onClick })
  }
  return (
    <>
      {menu(actions)}
      <RenameThreadDialog thread={thread} open={open === 'rename'} onOpenChange={close} />
      <DeleteThreadDialog thread={thread} open={open === 'delete'} onOpenChange={close} onDeleted={onDeleted} />
    </>
  )
}
