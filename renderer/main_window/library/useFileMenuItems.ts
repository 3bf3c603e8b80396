/*
 * Builds the actions of one file's menu from what the file's capabilities allow and which handlers
 * the caller gives. Entries that don't apply stand in the list as `false` and are dropped at the
 * end, which keeps the order readable in one place. Creating a nested doc and copying a link are
 * done here, while renaming, moving, sharing and deleting just tell the caller which dialog to
 * open.
 */
import { useLingui } from '@lingui/react/macro'
import { ClockCounterClockwiseIcon } from '@phosphor-icons/react/ClockCounterClockwise'
import { FilePlusIcon } from '@phosphor-icons/react/FilePlus'
import { FolderIcon } from '@phosphor-icons/react/Folder'
import { LinkIcon } from '@phosphor-icons/react/Link'
import { PencilSimpleIcon } from '@phosphor-icons/react/PencilSimple'
import { TrashIcon } from '@phosphor-icons/react/Trash'
import type { FileRecord, LibraryItem } from '~/api/index.ts'
import { copyLink } from '~/ui/clipboard/clipboard.ts'
import type { MenuAction } from '~/ui/menu/MenuActions.tsx'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { filePathOf, fileSharePath } from '../core/links.ts'
import { useNavigateToAppPath } from '../core/navigation/appPaths.ts'
import { ShareIcon } from '../entities/sharing/accessIcons.ts'
import { shareLinkOptions } from '../entities/sharing/shareLinkOptions.ts'
import { useCreateDoc } from './useCreateDoc.ts'

export type FileDialog = 'rename' | 'move' | 'share' | 'delete'

/**
 * Leaving out `openHistory` is how a caller without a history view gets a menu without that entry.
 */
interface FileMenuHandlers {
  openDialog: (dialog: FileDialog) => void
  openHistory?: () => void
}

export function useFileMenuItems(
  file: FileRecord | LibraryItem,
  { openDialog, openHistory }: FileMenuHandlers,
): MenuAction[] {
  const { t } = useLingui()
  const toasts = useToastManager()
  const navigate = useNavigateToAppPath()
  const { id, workspace, capabilities } = file
  // What `navigate` returns is handed back to `useCreateDoc`, which awaits it: if it is a promise,
  // the entry stays disabled until it has settled.
  const docs = useCreateDoc(workspace.id, (doc) => navigate(filePathOf(doc)))
  const { can_update, can_delete, move_scope } = capabilities
  const links = shareLinkOptions(t, {
    workspaceName: workspace.name,
    workspaceLink: filePathOf(file),
    sharedLink: fileSharePath(id),
  })

  const items: (MenuAction | false)[] = [
    can_update && {
      key: 'new-nested-doc',
      label: t`New nested doc`,
      Icon: FilePlusIcon,
      disabled: docs.isPending,
      // The file of this menu becomes the parent, so the doc's place doesn't depend on which page
      // is open.
      onClick: () => void docs.create({ type: 'parent', parent_id: id }),
    },
    can_update && { key: 'rename', label: t`Rename`, Icon: PencilSimpleIcon, onClick: () => openDialog('rename') },
    move_scope !== 'none' && { key: 'move', label: t`Move to`, Icon: FolderIcon, onClick: () => openDialog('move') },
    openHistory !== undefined && {
      key: 'history',
      label: t`Version history`,
      Icon: ClockCounterClockwiseIcon,
      onClick: openHistory,
    },
    { key: 'share', label: t`Share`, Icon: ShareIcon, onClick: () => openDialog('share') },
    {
      key: 'copy-link',
      label: t`Copy link`,
      Icon: LinkIcon,
      items: links.map(({ link, ...option }) => ({ ...option, onClick: () => void copyLink(link, t, toasts) })),
    },
    can_delete && {
      key: 'delete',
      label: t`Delete`,
      Icon: TrashIcon,
      variant: 'danger',
      onClick: () => openDialog('delete'),
    },
  ]
  // Comparing with `false` outright lets TypeScript narrow the type to `MenuAction[]`, which
  // `filter(Boolean)` would not do.
  return items.filter((item) => item !== false)
}
