/*
 * Shows one attachment as a chip that links to its file, with removal in two steps. The chip's
 * remove button only opens a dialog, and `onRemove` runs when that dialog is confirmed.
 */
import { useState } from 'react'
import type { Attachment } from '~/api/index.ts'
import { AttachmentLink } from './AttachmentLink.tsx'
import { FileTypeIcon } from './FileTypeIcon.tsx'
import { RemovableLinkChip } from './RemovableLinkChip.tsx'
import { RemoveAttachmentDialog } from './RemoveAttachment.tsx'

export interface AttachmentChipProps {
  attachment: Attachment
  /** Called once the user has confirmed. */
  onRemove?: () => void
}

export function AttachmentChip({ attachment, onRemove }: AttachmentChipProps) {
  const { name, mime_type } = attachment
  // Stays false without `onRemove`, since the chip then gets no remove handler and the dialog
  // isn't rendered at all.
  const [confirming, setConfirming] = useState(false)
  return (
    <>
      <RemovableLinkChip
        leading={<FileTypeIcon name={name} mimeType={mime_type} />}
        title={name}
        render={<AttachmentLink attachment={attachment} />}
        onRemove={onRemove && (() => setConfirming(true))}
      />
      {onRemove && (
        <RemoveAttachmentDialog
          attachment={attachment}
          open={confirming}
          onOpenChange={setConfirming}
          onConfirm={onRemove}
        />
      )}
    </>
  )
}
