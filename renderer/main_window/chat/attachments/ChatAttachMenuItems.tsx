/*
 * Supplies the entries for attaching something to a chat, to be placed in a menu that the caller
 * provides. An upload has its own callback; a recording or a drive account is reported as a
 * target, from which the attachment is yet to be chosen.
 */
import { Trans } from '@lingui/react/macro'
import { UploadSimpleIcon } from '@phosphor-icons/react/UploadSimple'
import { WaveformIcon } from '@phosphor-icons/react/Waveform'
import type { DriveAccount } from '~/api/index.ts'
import { DropdownMenuItem, DropdownMenuSeparator } from '~/ui/menu/DropdownMenu.tsx'
import { WorkspaceDriveAccountMenu } from '../../integrations/DriveAccountMenuItems.tsx'

/** From where the next attachment is chosen. */
export type ChatAttachmentTarget = { type: 'recording' } | { type: 'drive'; account: DriveAccount }

export interface DriveConnection {
  /** The provider whose account is being connected. */
  connecting: string | null
  /**
   * The hint names the account to sign in with, as when an existing one is connected again.
   */
  onConnect: (integration: string, loginHint?: string) => void
}

export interface ChatAttachMenuItemsProps extends DriveConnection {
  onSelect: (target: ChatAttachmentTarget) => void
  onUpload: () => void
  disabled?: boolean
}

/**
 * What is left over in `connection` is just what the drive menu needs, so a field added to
 * `DriveConnection` reaches it without a change here.
 */
export function ChatAttachMenuItems({ onSelect, onUpload, disabled, ...connection }: ChatAttachMenuItemsProps) {
  return (
    <>
      <DropdownMenuItem Icon={UploadSimpleIcon} disabled={disabled} onClick={onUpload}>
        <Trans>Upload from computer</Trans>
      </DropdownMenuItem>
      <DropdownMenuSeparator />
      <DropdownMenuItem Icon={WaveformIcon} disabled={disabled} onClick={() => onSelect({ type: 'recording' })}>
        <Trans>Add recording</Trans>
      </DropdownMenuItem>
      <WorkspaceDriveAccountMenu
        {...connection}
        disabled={disabled}
        onSelect={(account) => onSelect({ type: 'drive', account })}
      />
    </>
  )
}
