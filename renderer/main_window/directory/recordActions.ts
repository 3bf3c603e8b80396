import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { LinkIcon } from '@phosphor-icons/react/Link'
import { PencilSimpleIcon } from '@phosphor-icons/react/PencilSimple'
import { TrashIcon } from '@phosphor-icons/react/Trash'
import type { Company, Contact } from '~/api/index.ts'
import { copyLink } from '~/ui/clipboard/clipboard.ts'
import type { MenuAction } from '~/ui/menu/MenuActions.tsx'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { ShareIcon } from '../entities/sharing/accessIcons.ts'

/** An entry that a list adds to the menus of its rows. */
export type DirectoryActionItem = MenuAction

/** What can be done with a contact or company as a whole, for every menu that offers it. */
export function useRecordActions({ capabilities }: Pick<Contact | Company, 'capabilities'>, link: string) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const [editDialogOpen, setEditDialogOpen] = useState(false)
  const [shareDialogOpen, setShareDialogOpen] = useState(false)
  const [deleteDialogOpen, setDeleteDialogOpen] = useState(false)

  const edit = { key: 'edit', label: t`Edit`, Icon: PencilSimpleIcon, onClick: () => setEditDialogOpen(true) }
  const remove: DirectoryActionItem = {
    key: 'delete',
    label: t`Delete`,
    Icon: TrashIcon,
    variant: 'danger',
    onClick: () => setDeleteDialogOpen(true),
  }
  const items: DirectoryActionItem[] = [
    ...(capabilities.can_update ? [edit] : []),
    { key: 'share', label: t`Share`, Icon: ShareIcon, onClick: () => setShareDialogOpen(true) },
    { key: 'copy-link', label: t`Copy link`, Icon: LinkIcon, onClick: () => void copyLink(link, t, toasts) },
    ...(capabilities.can_delete ? [remove] : []),
  ]
  return {
    items,
    editDialogOpen,
    setEditDialogOpen,
    shareDialogOpen,
    setShareDialogOpen,
    deleteDialogOpen,
    setDeleteDialogOpen,
  }
}

/** The record's own actions, and below a line those of the list that it stands in. */
export const withExtraItems = (items: DirectoryActionItem[], extra: DirectoryActionItem[] = []) => [
  ...items,
  ...extra.map((item, index) => ({ ...item, separated: index === 0 })),
]
