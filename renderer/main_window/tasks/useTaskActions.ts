/*
 * Builds the menu entries for a task from what its capabilities allow, and holds whether the
 * delete dialog is open. Choosing delete only opens that dialog: the caller has to draw it from
 * the returned state and do the deletion there.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { LinkIcon } from '@phosphor-icons/react/Link'
import { TrashIcon } from '@phosphor-icons/react/Trash'
import { TreeStructureIcon } from '@phosphor-icons/react/TreeStructure'
import type { Task } from '~/api/index.ts'
import { copyLink } from '~/ui/clipboard/clipboard.ts'
import type { MenuAction } from '~/ui/menu/MenuActions.tsx'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { taskPath } from '../core/links.ts'

/** What can be done with a task as a whole, for every menu that offers it. */
export function useTaskActions(task: Task, onSetParent?: () => void) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const [deleteDialogOpen, setDeleteDialogOpen] = useState(false)
  const { can_update, can_delete } = task.capabilities

  const items: MenuAction[] = [
    { key: 'copy-link', label: t`Copy link`, Icon: LinkIcon, onClick: () => void copyLink(taskPath(task), t, toasts) },
  ]
  // Needs both the caller's handler and the right to update, so a menu that passes no
  // `onSetParent` gets no such entry, whatever the task allows.
  if (onSetParent && can_update) {
    const label = task.parent_task ? t`Change parent` : t`Set parent task`
    items.push({ key: 'set-parent', label, Icon: TreeStructureIcon, onClick: onSetParent })
  }
  if (can_delete) {
    const onClick = () => setDeleteDialogOpen(true)
    items.push({ key: 'delete', label: t`Delete task`, Icon: TrashIcon, variant: 'danger', onClick })
  }
  return { items, deleteDialogOpen, setDeleteDialogOpen }
}
