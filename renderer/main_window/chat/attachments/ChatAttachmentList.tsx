/*
 * Puts attachments in a row of chips, at the start or the end of the line, and draws nothing at
 * all for an empty list.
 */
import * as stylex from '@stylexjs/stylex'
import { chipStyles } from '../../attachments/chipStyles.ts'
import { chatAttachmentKey, type ChatAttachment } from '../chatAttachments.ts'
import { ChatAttachmentChip } from './ChatAttachmentChip.tsx'

export interface ChatAttachmentListProps {
  attachments: readonly ChatAttachment[]
  onRemove?: (attachment: ChatAttachment) => void
  /** `end` stands over the user's own messages. */
  align?: 'start' | 'end'
}

export function ChatAttachmentList({ attachments, onRemove, align = 'start' }: ChatAttachmentListProps) {
  if (attachments.length === 0) return null
  // A chip gets a callback only if the list has one. Wrapping it unconditionally would make each
  // chip removable and so take away its link.
  return (
    <div {...stylex.props(chipStyles.row, align === 'end' ? styles.end : styles.start)}>
      {attachments.map((attachment) => (
        <ChatAttachmentChip
          key={chatAttachmentKey(attachment)}
          attachment={attachment}
          onRemove={onRemove && (() => onRemove(attachment))}
        />
      ))}
    </div>
  )
}

const styles = stylex.create({
  start: { width: '100%' },
  end: { justifyContent: 'flex-end', maxWidth: '85%' },
})
