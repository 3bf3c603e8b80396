/*
 * Builds the menu entries for one project: the favorite switch, copying its link, and deletion for
 * those who may delete. The list is made anew at each render, so its labels follow the project.
 * Choosing Delete deletes nothing: it sets deleteDialogOpen, and the calling component has to
 * render the dialog that acts on it.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { HeartIcon } from '@phosphor-icons/react/Heart'
import { LinkIcon } from '@phosphor-icons/react/Link'
import { TrashIcon } from '@phosphor-icons/react/Trash'
import type { Project } from '~/api/index.ts'
import { copyLink } from '~/ui/clipboard/clipboard.ts'
import type { MenuAction } from '~/ui/menu/MenuActions.tsx'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { projectPath } from '../core/links.ts'
import { useToggleProjectFavorite } from './projectMutations.ts'

/** What can be done with a project as a whole, for every menu that offers it. */
export function useProjectActionItems(project: Project) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const toggleFavorite = useToggleProjectFavorite(project)
  const [deleteDialogOpen, setDeleteDialogOpen] = useState(false)

  const items: MenuAction[] = [
    {
      key: 'favorite',
      label: project.is_favorite ? t`Remove from favorites` : t`Add to favorites`,
      Icon: HeartIcon,
      onClick: toggleFavorite,
    },
    {
      key: 'copy-link',
      label: t`Copy link`,
      Icon: LinkIcon,
      // copyLink gets the translator and the toasts as arguments from here, where the hooks can be
      // called.
      onClick: () => void copyLink(projectPath(project), t, toasts),
    },
  ]
  // Added after the others, so the destructive entry comes last; without the right the list has
  // two entries.
  if (project.capabilities.can_delete) {
    const onClick = () => setDeleteDialogOpen(true)
    items.push({ key: 'delete', label: t`Delete project`, Icon: TrashIcon, variant: 'danger', onClick })
  }
  return { items, deleteDialogOpen, setDeleteDialogOpen }
}
