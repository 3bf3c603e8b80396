/*
 * Lists stored attachments as cards that link to their files, each with a remove button if the
 * caller allows removal. `AttachmentList` supplies the row and the list items, and
 * `AttachmentCard` draws the link with icon, name and tooltip. The size appears for uploads only.
 */
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Attachment, Id } from '~/api/index.ts'
import { formatByteSize } from '~/ui/format/format.ts'
import { typographyStyles } from '~/ui/scales.ts'
import { Text } from '~/ui/text/Text.tsx'
import { TooltipRoot, TooltipTrigger } from '~/ui/tooltip/Tooltip.tsx'
import { TooltipPopup } from '~/ui/tooltip/TooltipPopup.tsx'
import { AttachmentLink } from './AttachmentLink.tsx'
import { chipStyles } from './chipStyles.ts'
import { FileRow } from './FileRow.tsx'
import { FileTypeIcon } from './FileTypeIcon.tsx'
import { RemoveAttachmentButton } from './RemoveAttachment.tsx'

export interface AttachmentListProps {
  attachments: readonly Attachment[]
  /**
   * Receives the id after the user has confirmed. Leaving it out makes the list read-only.
   */
  onRemove?: (id: Id) => void
}

/** The files under a comment or an update. */
export function AttachmentList({ attachments, onRemove }: AttachmentListProps) {
  // No attachments still give an empty element with the role `list`, so a caller that wants
  // nothing there must leave the component out.
  return (
    <FileRow>
      {attachments.map((attachment) => (
        <div key={attachment.id} role="listitem" {...stylex.props(chipStyles.chip)}>
          <AttachmentCard attachment={attachment} />
          {onRemove && <RemoveAttachmentButton attachment={attachment} onConfirm={() => onRemove(attachment.id)} />}
        </div>
      ))}
    </FileRow>
  )
}

function AttachmentCard({ attachment }: { attachment: Attachment }) {
  const { i18n } = useLingui()
  const { name, mime_type, source } = attachment
  // These props go through `AttachmentLink`, which spreads them first and sets the address and
  // target after them, so the look can't override where the link leads.
  const look = stylex.props(typographyStyles.label3, chipStyles.content, chipStyles.link)
  return (
    <TooltipRoot>
      <TooltipTrigger render={<AttachmentLink attachment={attachment} {...look} />}>
        <FileTypeIcon name={name} mimeType={mime_type} />
        <Text truncate>{name}</Text>
        {source.type === 'upload' && (
          <Text variant="caption" color="textTertiary" style={chipStyles.detail}>
            {formatByteSize(source.size, i18n.locale)}
          </Text>
        )}
      </TooltipTrigger>
      <TooltipPopup>{name}</TooltipPopup>
    </TooltipRoot>
  )
}
