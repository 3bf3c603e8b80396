/*
 * Shows the entries of a text being written, followed by a button that adds more. Uploads from the
 * computer and picks from a drive both end in the same setter, `onValueChange`, and come back
 * through `value` as chips. After either, the focus moves to the text if an `editor` was given.
 */
import { memo, useRef, type RefObject } from 'react'
import { useLingui } from '@lingui/react/macro'
import { PaperclipIcon } from '@phosphor-icons/react/Paperclip'
import * as stylex from '@stylexjs/stylex'
import type { Id } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import type { MarkdownEditorHandle } from '~/ui/markdown/editorProps.ts'
import { addPickedAttachment, type SetUploadEntries, type UploadEntry } from './attachmentEntries.ts'
import { AttachMenu } from './AttachMenu.tsx'
import { chipStyles } from './chipStyles.ts'
import { FileChooser } from './FileChooser.tsx'
import { FileRow } from './FileRow.tsx'
import { UploadEntryChips } from './UploadEntryChips.tsx'
import { useAttachmentFileUploads } from './useAttachmentFileUploads.ts'

interface AddAttachmentProps {
  workspaceId: Id
  /** The setter of `useAttachmentEntries`. */
  onValueChange: SetUploadEntries
  disabled?: boolean
  /** The text, in which the user goes on once they have chosen something. */
  editor?: RefObject<Pick<MarkdownEditorHandle, 'focus'> | null>
}

export interface AttachmentsInputProps extends AddAttachmentProps {
  /**
   * Kept apart from the props for adding, so that `AddAttachment` never receives the entries.
   */
  value: readonly UploadEntry[]
}

/** The attachments of a text that is being written. */
export function AttachmentsInput({ value, ...add }: AttachmentsInputProps) {
  return (
    <div {...stylex.props(chipStyles.row)}>
      {value.length > 0 && (
        <FileRow inline>
          <UploadEntryChips entries={value} setEntries={add.onValueChange} />
        </FileRow>
      )}
      <AddAttachment {...add} />
    </div>
  )
}

/**
 * Memoized so that a change in the entries alone doesn't render the menu and chooser again. This
 * holds only while the caller passes the same setter and `editor` ref each time.
 */
const AddAttachment = memo(function AddAttachment(props: AddAttachmentProps) {
  const { workspaceId, onValueChange, disabled, editor } = props
  const { t } = useLingui()
  const chooser = useRef<HTMLInputElement>(null)
  const upload = useAttachmentFileUploads(workspaceId, onValueChange)
  return (
    <>
      <FileChooser
        ref={chooser}
        disabled={disabled}
        onChoose={(files) => {
          // The chooser calls back only with at least one file, so a cancelled choice leaves the
          // focus alone.
          files.forEach(upload)
          editor?.current?.focus()
        }}
      />
      <AttachMenu
        trigger={<Button variant="ghost" size="sm" Icon={PaperclipIcon} aria-label={t`Add attachment`} />}
        disabled={disabled}
        onUpload={() => chooser.current?.click()}
        onPick={(pick) => {
          // A fresh id for each pick, so picking the same file twice doesn't reuse one.
          addPickedAttachment(pick, crypto.randomUUID(), onValueChange)
          // The dialog gives the focus back to the menu's button as it goes.
          requestAnimationFrame(() => editor?.current?.focus())
        }}
      />
    </>
  )
})
