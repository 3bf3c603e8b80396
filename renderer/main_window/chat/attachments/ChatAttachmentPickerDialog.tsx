/*
 * Opens the dialog that fits the chosen target: a search among the workspace's recordings, or the
 * picker for one drive account. Either way the choice is turned into a chat attachment and goes to
 * `onAdd`. The dialogs hold no open state of their own here; the owner shows one by rendering it
 * and, told by `onClose`, takes it away.
 */
import { Trans } from '@lingui/react/macro'
import type { Id } from '~/api/index.ts'
import { Dialog, DialogBody, DialogDescription, DialogHeader, DialogPopup, DialogTitle } from '~/ui/dialog/Dialog.tsx'
import { OwnEvents } from '~/ui/popover/OwnEvents.tsx'
import { WorkspaceDrivePickerDialog } from '../../attachments/drive/DrivePickerDialog.tsx'
import { useWorkspace } from '../../core/session/session.ts'
import { ContextItemSearchList } from '../../entities/ContextItemSearchList.tsx'
import { recordingAttachmentFromContextItem, type ChatAttachment } from '../chatAttachments.ts'
import type { ChatAttachmentTarget, DriveConnection } from './ChatAttachMenuItems.tsx'
import { CHAT_DRIVE_MIME_TYPES } from './chatFileTypes.ts'

export interface ChatAttachmentPickerDialogProps extends DriveConnection {
  target: ChatAttachmentTarget
  /** Recordings that are attached already. */
  excludedIds: readonly Id[]
  onAdd: (attachment: ChatAttachment) => void
  onClose: () => void
}

/** Lets the user choose one recording or one file of a drive. It is open as long as it is there. */
export function ChatAttachmentPickerDialog(props: ChatAttachmentPickerDialogProps) {
  const { target, excludedIds, onAdd, onClose, connecting, onConnect } = props
  // The check also narrows the target: below it only a drive remains, which has an account.
  if (target.type === 'recording') return <RecordingPicker {...{ excludedIds, onAdd, onClose }} />
  const { account } = target
  // A picked file is wrapped as it is, with a type that sets it apart from a recording. For a new
  // connection the account's email serves as the login hint; a missing one becomes undefined,
  // since the hint is optional but may not be null. `reconnecting` is true while any provider is
  // being connected, not only this account's.
  return (
    <WorkspaceDrivePickerDialog
      account={account}
      acceptedMimeTypes={CHAT_DRIVE_MIME_TYPES}
      onPick={(data) => onAdd({ type: 'external_file', data })}
      onClose={onClose}
      onReconnect={() => onConnect(account.integration_name, account.account_email ?? undefined)}
      reconnecting={connecting !== null}
    />
  )
}

type RecordingPickerProps = Pick<ChatAttachmentPickerDialogProps, 'excludedIds' | 'onAdd' | 'onClose'>

/**
 * `open` is fixed, so a wish to close changes nothing by itself: it is passed to the owner, who
 * has to remove the picker.
 */
function RecordingPicker({ excludedIds, onAdd, onClose }: RecordingPickerProps) {
  const { id } = useWorkspace()
  return (
    <Dialog open onOpenChange={(open) => !open && onClose()}>
      <OwnEvents>
        <DialogPopup size="md">
          <DialogHeader>
            <DialogTitle>
              <Trans>Add recording</Trans>
            </DialogTitle>
            <DialogDescription>
              <Trans>Attach a recording to reference in this chat.</Trans>
            </DialogDescription>
          </DialogHeader>
          <DialogBody>
            <ContextItemSearchList
              workspaceId={id}
              kinds={['recording']}
              excludedIds={excludedIds}
              fixedHeight
              onSelect={(item) => {
                // The conversion may yield nothing. Then no attachment is added, but the dialog
                // closes all the same.
                const attachment = recordingAttachmentFromContextItem(item)
                if (attachment) onAdd(attachment)
                onClose()
              }}
            />
          </DialogBody>
        </DialogPopup>
      </OwnEvents>
    </Dialog>
  )
}
