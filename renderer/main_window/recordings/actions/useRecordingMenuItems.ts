/*
 * Puts together the menu of a single recording. The entries are written in display order, with
 * false or undefined in the place of those that the user's capabilities or the recording's state
 * rule out, and the last step drops these gaps. Most entries only pass the name of a dialog to the
 * caller, which has to show it; creating a nested doc, copying a link and downloading need no
 * dialog.
 */
import { useLingui } from '@lingui/react/macro'
import { ArrowsClockwiseIcon } from '@phosphor-icons/react/ArrowsClockwise'
import { EnvelopeSimpleIcon } from '@phosphor-icons/react/EnvelopeSimple'
import { FilePlusIcon } from '@phosphor-icons/react/FilePlus'
import { FolderIcon } from '@phosphor-icons/react/Folder'
import { LinkIcon } from '@phosphor-icons/react/Link'
import { PencilSimpleIcon } from '@phosphor-icons/react/PencilSimple'
import { TrashIcon } from '@phosphor-icons/react/Trash'
import { UserSoundIcon } from '@phosphor-icons/react/UserSound'
import type { Recording } from '~/api/index.ts'
import { copyLink } from '~/ui/clipboard/clipboard.ts'
import type { MenuAction } from '~/ui/menu/MenuActions.tsx'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { filePathOf, recordingPathOf, recordingSharePath } from '../../core/links.ts'
import { useNavigateToAppPath } from '../../core/navigation/appPaths.ts'
import { ShareIcon } from '../../entities/sharing/accessIcons.ts'
import { shareLinkOptions } from '../../entities/sharing/shareLinkOptions.ts'
import { useCreateDoc } from '../../library/useCreateDoc.ts'
import { buildDownloadMenuItem } from './downloadMenu.ts'

export type RecordingDialog = 'rename' | 'move' | 'share' | 'identifySpeakers' | 'reprocess' | 'recap' | 'delete'

/** What can be done with a recording as a whole, as far as the user may and its state allows. */
export function useRecordingMenuItems(recording: Recording, openDialog: (dialog: RecordingDialog) => void) {
  const { t } = useLingui()
  const navigate = useNavigateToAppPath()
  // The callback leads to the page of the doc that it is given, so the click handler below only
  // has to ask for one.
  const docs = useCreateDoc(recording.workspace_id, (doc) => navigate(filePathOf(doc)))
  const copyLinkItem = useCopyLinkItem(recording)
  const { id, status, transcription_status, capabilities } = recording
  const { can_update, can_reprocess, can_delete, move_scope } = capabilities
  // Changes just the wording of the recap entry, which is there either way as long as the user can
  // update the recording.
  const isReady = status === 'processed'

  const items: (MenuAction | false | undefined)[] = [
    can_update && {
      key: 'new-nested-doc',
      label: t`New nested doc`,
      Icon: FilePlusIcon,
      disabled: docs.isPending,
      // The recording itself becomes the parent of the doc. While docs.isPending holds the entry
      // is disabled, which keeps a second click from asking for another doc.
      onClick: () => void docs.create({ type: 'parent', parent_id: id }),
    },
    can_update && { key: 'rename', label: t`Rename`, Icon: PencilSimpleIcon, onClick: () => openDialog('rename') },
    move_scope !== 'none' && { key: 'move', label: t`Move to`, Icon: FolderIcon, onClick: () => openDialog('move') },
    { key: 'share', label: t`Share`, Icon: ShareIcon, onClick: () => openDialog('share') },
    copyLinkItem,
    buildDownloadMenuItem(recording, t),
    can_update && {
      key: 'recap',
      label: isReady ? t`Send recap` : t`Change recap recipients`,
      Icon: EnvelopeSimpleIcon,
      onClick: () => openDialog('recap'),
    },
    can_reprocess && {
      key: 're-transcribe',
      label: status === 'failed' ? t`Retry processing` : t`Re-transcribe`,
      Icon: ArrowsClockwiseIcon,
      // Retrying and re-transcribing share a key and a dialog; a failed status changes only the
      // label.
      onClick: () => openDialog('reprocess'),
    },
    can_update &&
      transcription_status === 'processed' && {
        key: 'identify-speakers',
        label: t`Identify speakers`,
        Icon: UserSoundIcon,
        // Needs the transcript rather than the whole recording, hence transcription_status: a
        // recording whose status is processed but whose transcript isn't has no such entry.
        onClick: () => openDialog('identifySpeakers'),
      },
    can_delete && {
      key: 'delete',
      label: t`Delete`,
      Icon: TrashIcon,
      variant: 'danger',
      onClick: () => openDialog('delete'),
    },
  ]
  // Both kinds of gap occur: a missing capability leaves false, and buildDownloadMenuItem gives
  // undefined when there is nothing to download.
  return items.filter((item) => item !== false && item !== undefined)
}

/**
 * Calls hooks, so it has to run on each render of useRecordingMenuItems and can't move into a
 * condition in the list.
 */
function useCopyLinkItem(recording: Recording): MenuAction {
  const { t } = useLingui()
  const toasts = useToastManager()
  const options = shareLinkOptions(t, {
    workspaceName: recording.workspace.name,
    workspaceLink: recordingPathOf(recording),
    sharedLink: recordingSharePath(recording.id),
  })
  // The link is taken out of each option and kept for the click handler; the other properties go
  // into the menu entry as they are.
  return {
    key: 'copy-link',
    label: t`Copy link`,
    Icon: LinkIcon,
    items: options.map(({ link, ...option }) => ({ ...option, onClick: () => void copyLink(link, t, toasts) })),
  }
}
