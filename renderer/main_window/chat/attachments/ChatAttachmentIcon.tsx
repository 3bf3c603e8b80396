/*
 * Picks the icon for an attachment by its type and, for an upload, by its status. The plain icons
 * are hidden from screen readers.
 */
import { ProhibitIcon } from '@phosphor-icons/react/Prohibit'
import { WarningCircleIcon } from '@phosphor-icons/react/WarningCircle'
import { WaveformIcon } from '@phosphor-icons/react/Waveform'
import * as stylex from '@stylexjs/stylex'
import { iconSizeStyles, textColorStyles } from '~/ui/scales.ts'
import { Spinner } from '~/ui/spinner/Spinner.tsx'
import { FileTypeIcon } from '../../attachments/FileTypeIcon.tsx'
import type { ChatAttachment } from '../chatAttachments.ts'

export function ChatAttachmentIcon({ attachment }: { attachment: ChatAttachment }) {
  // There is no default: a new type of attachment needs a case here, or no icon is returned for
  // it.
  switch (attachment.type) {
    case 'attachment':
    case 'external_file':
      return <FileTypeIcon name={attachment.data.name} mimeType={attachment.data.mime_type} />
    case 'recording':
      return <WaveformIcon aria-hidden {...stylex.props(iconSizeStyles.md, textColorStyles.textSecondary)} />
    case 'unavailable':
      return <ProhibitIcon aria-hidden {...stylex.props(iconSizeStyles.md)} />
    // The status is tested in turn, and whatever is neither uploading nor ready gets the warning.
    // A further status would therefore look like a failure until it has its own line.
    case 'upload':
      if (attachment.status === 'uploading') return <Spinner width={14} height={14} />
      if (attachment.status === 'ready') return <FileTypeIcon name={attachment.name} mimeType={attachment.mimeType} />
      return <WarningCircleIcon aria-hidden {...stylex.props(iconSizeStyles.md, textColorStyles.danger)} />
  }
}
