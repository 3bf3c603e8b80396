/*
 * Joins the markdown editor to the document's session, its attachments and the user's connected
 * drives. The session works on the editor through a shared handle and supplies further editor
 * props, along with any recovered draft, which is shown above the text. Choosing a drive in the
 * block menu opens a picker for that account, and the picked file is attached to the document
 * before it is embedded through the same handle.
 */
import { useRef, useState } from 'react'
import { Trans, useLingui } from '@lingui/react/macro'
import { HardDrivesIcon } from '@phosphor-icons/react/HardDrives'
import type { DriveAccount } from '~/api/index.ts'
import type { BlockMenuItem, MarkdownEditorHandle } from '~/ui/markdown/editorProps.ts'
import { MarkdownEditor } from '~/ui/markdown/MarkdownEditor.tsx'
import type { DriveFilePick } from '../../../attachments/drive/driveItems.ts'
import { WorkspaceDrivePickerDialog } from '../../../attachments/drive/DrivePickerDialog.tsx'
import { useDriveProviders } from '../../../integrations/driveProviders.ts'
import { resolveDocUrl } from './attachmentUrls.ts'
import { DocFileCard } from './DocFileCard.tsx'
import { docTextStyles } from './docTextStyles.ts'
import { RecoveryNotice } from '../../../core/drafts/RecoveryNotice.tsx'
import { useDocAttachments } from './useDocAttachments.ts'
import { useDocBlockLabels } from './useDocBlockLabels.ts'
import { useDocSession, type DocSessionOptions } from './useDocSession.ts'

export interface DocConnect {
  /** The integration whose account is being connected. */
  connecting: string | null
  /**
   * The hint carries the email of the account to reconnect, where it is known.
   */
  onConnect: (integration: string, loginHint?: string) => void
}

export interface DocEditorProps extends DocSessionOptions, DocConnect {
  'aria-label': string
}

/** The text of a document, which saves by itself and shows what others write into it. */
export function DocEditor({ connecting, onConnect, 'aria-label': label, ...options }: DocEditorProps) {
  const { t } = useLingui()
  const { file } = options
  const canEdit = file.capabilities.can_update
  const handle = useRef<MarkdownEditorHandle>(null)
  // What remains in `editing` is spread last onto the MarkdownEditor, so it wins over a prop of
  // the same name set there.
  const { recovery, discardRecovery, ...editing } = useDocSession(handle, options)
  const { attach, upload } = useDocAttachments(file)
  const [account, setAccount] = useState<DriveAccount | null>(null)
  const drives = useDriveProviders(file.workspace_id, { enabled: canEdit })

  // Nothing is embedded when attaching yields no result. A drive file goes in as a file card even
  // if it is a picture, since `image` is fixed to false.
  const embed = async ({ input }: DriveFilePick) => {
    const attached = await attach(input)
    if (attached) handle.current?.embedFile({ ...attached, image: false })
  }
  // Empty for readers and until the providers have loaded, so the menu has no drive entries in
  // either case.
  const accounts = canEdit && drives.status === 'success' ? drives.providers : []
  // One entry per connected account, not per provider. The email in brackets tells two accounts of
  // the same provider apart.
  const driveItems = accounts.flatMap(({ provider, accounts: connected }) =>
    connected.map((drive): BlockMenuItem => {
      const name = provider.display_name
      const label = drive.account_email ? `${name} (${drive.account_email})` : name
      // Running the entry just stores the account, which mounts the picker; closing it sets null
      // again. The dialog counts as reconnecting while any integration is being connected, not
      // just this one.
      return { id: drive.integration_id, label, Icon: HardDrivesIcon, run: () => setAccount(drive) }
    }),
  )
  return (
    <>
      {recovery && (
        <RecoveryNotice markdown={recovery} onDiscard={discardRecovery}>
          <Trans>There’s a local draft you can copy and paste into the doc.</Trans>
        </RecoveryNotice>
      )}
      <MarkdownEditor
        ref={handle}
        blocks
        readOnly={!canEdit}
        placeholder={canEdit ? t`Start writing` : undefined}
        aria-label={label}
        size="xl"
        minHeight={0}
        style={docTextStyles.text}
        resolveUrl={resolveDocUrl}
        blockLabels={useDocBlockLabels()}
        renderFile={({ name, url }) => <DocFileCard name={name} href={resolveDocUrl(url)} />}
        onUploadAttachment={upload}
        blockMenuItems={driveItems}
        {...editing}
      />
      {account && (
        <WorkspaceDrivePickerDialog
          account={account}
          onPick={(pick) => void embed(pick)}
          onClose={() => setAccount(null)}
          reconnecting={connecting !== null}
          onReconnect={() => onConnect(account.integration_name, account.account_email ?? undefined)}
        />
      )}
    </>
  )
}
