/*
 * Draws one attachment as a chip with an icon and a label, or hands it to the thumbnail chip if it
 * is an image. Label, link and the text for retrying are worked out beforehand, so both kinds
 * agree on them. A failed upload carries its message as a hint and gets a button to try again.
 */
import { useLingui } from '@lingui/react/macro'
import { ArrowClockwiseIcon } from '@phosphor-icons/react/ArrowClockwise'
import { XIcon } from '@phosphor-icons/react/X'
import * as stylex from '@stylexjs/stylex'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { typographyStyles } from '~/ui/scales.ts'
import { truncateStyles } from '~/ui/text/truncate.ts'
import { colors } from '~/ui/tokens.stylex'
import { chipStyles } from '../../attachments/chipStyles.ts'
import { UNAVAILABLE_ITEM_LABEL } from '../../core/vocabulary/labels.ts'
import { isImageAttachment, type ChatAttachment } from '../chatAttachments.ts'
import { ChatAttachmentIcon } from './ChatAttachmentIcon.tsx'
import { chatAttachmentHref, chatAttachmentLabel } from './chatAttachmentLinks.ts'
import { ChatImageAttachmentChip } from './ChatImageAttachmentChip.tsx'

export interface ChatAttachmentChipProps {
  attachment: ChatAttachment
  /** A chip that can be removed is no link. */
  onRemove?: () => void
}

export function ChatAttachmentChip({ attachment, onRemove }: ChatAttachmentChipProps) {
  const { t, i18n } = useLingui()
  // The fallback stands in where an attachment has no label, as null or undefined.
  const label = chatAttachmentLabel(attachment) ?? i18n._(UNAVAILABLE_ITEM_LABEL)
  const href = onRemove ? undefined : chatAttachmentHref(attachment)
  const retryLabel = t`Retry`
  if (isImageAttachment(attachment))
    return <ChatImageAttachmentChip {...{ attachment, label, href, retryLabel, onRemove }} />

  // Holds the attachment itself instead of a boolean: its type is narrowed to a failed upload, so
  // `message` and `retry` can be read without another check. It is null for everything else.
  const failed = attachment.type === 'upload' && attachment.status === 'failed' ? attachment : null
  const content = (
    <>
      <ChatAttachmentIcon attachment={attachment} />
      <span {...stylex.props(truncateStyles.line)}>{label}</span>
    </>
  )
  // React leaves out an attribute that is undefined, so only a failed chip has a hint. Without a
  // link, be it because the chip can be removed or because the attachment has none, the same
  // content stands in a plain span. The buttons come after it, never inside the link.
  return (
    <div
      data-hint={failed?.message}
      {...stylex.props(chipStyles.chip, failed && chipStyles.failed, attachment.type === 'unavailable' && styles.muted)}
    >
      {href ? (
        <a
          href={href}
          target="_blank"
          rel="noopener noreferrer"
          {...stylex.props(typographyStyles.label3, chipStyles.content, chipStyles.link)}
        >
          {content}
        </a>
      ) : (
        <span {...stylex.props(typographyStyles.label3, chipStyles.content, failed && styles.danger)}>{content}</span>
      )}
      {failed && <IconButton size="xs" Icon={ArrowClockwiseIcon} label={retryLabel} onClick={failed.retry} />}
      {onRemove && <IconButton size="xs" Icon={XIcon} label={t`Remove ${{ title: label }}`} onClick={onRemove} />}
    </div>
  )
}

const styles = stylex.create({
  muted: { opacity: 0.7, borderStyle: 'dashed' },
  danger: { color: colors.danger },
})
