/*
 * Offers the sources for a new attachment in a menu and, once a drive account is selected, shows
 * that drive's picker. Uploading is left to the caller through `onUpload`, while a file picked
 * from a drive comes back through `onPick`. The menu and the dialog share one connection state, so
 * connecting from either shows in both.
 */
import { useState, type ReactElement } from 'react'
import { Trans } from '@lingui/react/macro'
import { UploadSimpleIcon } from '@phosphor-icons/react/UploadSimple'
import type { DriveAccount } from '~/api/index.ts'
import { DropdownMenu, DropdownMenuContent, DropdownMenuItem, DropdownMenuTrigger } from '~/ui/menu/DropdownMenu.tsx'
import { WorkspaceDriveAccountMenu } from '../integrations/DriveAccountMenuItems.tsx'
import { useConnectIntegration } from '../integrations/useConnectIntegration.ts'
import type { DriveFilePick } from './drive/driveItems.ts'
import { WorkspaceDrivePickerDialog } from './drive/DrivePickerDialog.tsx'

export interface AttachMenuProps {
  trigger: ReactElement
  disabled?: boolean
  onUpload: () => void
  onPick: (pick: DriveFilePick) => void
}

/** Where a new attachment comes from: the computer or a connected drive. */
export function AttachMenu({ trigger, disabled, onUpload, onPick }: AttachMenuProps) {
  // Also decides whether the picker is open: selecting an account mounts it, and null, set on
  // closing, removes it along with its state.
  const [account, setAccount] = useState<DriveAccount | null>(null)
  const { connecting, connect } = useConnectIntegration()
  // Reconnecting passes the account's address as `loginHint`; an account without one passes
  // undefined. The promise is dropped on purpose, as progress shows through `connecting`.
  const connectAccount = (integration: string, loginHint?: string) => void connect(integration, { loginHint })
  return (
    <>
      <DropdownMenu>
        <DropdownMenuTrigger render={trigger} disabled={disabled} />
        <DropdownMenuContent>
          <DropdownMenuItem Icon={UploadSimpleIcon} disabled={disabled} onClick={onUpload}>
            <Trans>Upload from computer</Trans>
          </DropdownMenuItem>
          <WorkspaceDriveAccountMenu
            connecting={connecting}
            disabled={disabled}
            onSelect={setAccount}
            onConnect={connectAccount}
          />
        </DropdownMenuContent>
      </DropdownMenu>
      {account && (
        <WorkspaceDrivePickerDialog
          account={account}
          onPick={onPick}
          onClose={() => setAccount(null)}
          onReconnect={() => connectAccount(account.integration_name, account.account_email ?? undefined)}
          reconnecting={connecting !== null}
        />
      )}
    </>
  )
}
