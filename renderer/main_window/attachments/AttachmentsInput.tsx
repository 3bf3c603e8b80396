import { useRef } from 'react'
import { useLingui } from '@lingui/react/macro'
import { PaperclipIcon } from '@phosphor-icons/react/Paperclip'
import * as stylex from '@stylexjs/stylex'
import type { Id } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import {
  addPickedAttachment,
  removeAttachmentEntry,
  type SetUploadEntries,
  type UploadEntry,
} from './attachmentEntries.ts'
import { AttachMenu } from './AttachMenu.tsx'
import { chipStyles } from './chipStyles.ts'
import { FileChooser } from './FileChooser.tsx'
import { UploadEntryChip } from './UploadEntryChip.tsx'
import { useAttachmentFileUploads } from './useAttachmentFileUploads.ts'

export interface AttachmentsInputProps {
  workspaceId: Id
  value: readonly UploadEntry[]
  /** The setter of `useAttachmentEntries`. */
  onValueChange: SetUploadEntries
  disabled?: boolean
}

/** The attachments of a text that is being written. */
export function AttachmentsInput({ workspaceId, value, onValueChange, disabled }: AttachmentsInputProps) {
  const { t } = useLingui()
  const chooser = useRef<HTMLInputElement>(null)
  const upload = useAttachmentFileUploads(workspaceId, onValueChange)
  return (
    <div {...stylex.props(chipStyles.row)}>
      {value.map((entry) => (
        <UploadEntryChip key={entry.id} entry={entry} onRemove={() => removeAttachmentEntry(entry, onValueChange)} />
      ))}
      <FileChooser ref={chooser} disabled={disabled} onChoose={upload} />
      <AttachMenu
        trigger={<Button variant="ghost" size="sm" Icon={PaperclipIcon} aria-label={t`Add attachment`} />}
        disabled={disabled}
        onUpload={() => chooser.current?.click()}
        onPick={(pick) => addPickedAttachment(pick, crypto.randomUUID(), onValueChange)}
      />
    </div>
  )
}
