/*
 * Draws an image attachment as a square thumbnail, with a spinner, a retry button or a remove
 * button laid over it as its state requires. An upload shows the local preview. A stored
 * attachment loads the service's copy and keeps the local preview behind it until the copy is
 * there, after which the preview's object URL is released.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { ArrowClockwiseIcon } from '@phosphor-icons/react/ArrowClockwise'
import { XIcon } from '@phosphor-icons/react/X'
import * as stylex from '@stylexjs/stylex'
import { Button } from '~/ui/button/Button.tsx'
import { Spinner } from '~/ui/spinner/Spinner.tsx'
import { colors, radii, shadows, sizes, spacing } from '~/ui/tokens.stylex'
import { apiAttachmentHref } from '../../attachments/attachmentLinks.ts'
import type { ChatAttachment } from '../chatAttachments.ts'

export interface ChatImageAttachmentChipProps {
  attachment: ChatAttachment
  label: string
  /**
   * The general chip, which draws this one, leaves it out when the image can be removed.
   */
  href?: string
  retryLabel: string
  onRemove?: () => void
}

export function ChatImageAttachmentChip({
  attachment,
  label,
  href,
  retryLabel,
  onRemove,
}: ChatImageAttachmentChipProps) {
  const { t } = useLingui()
  const failed = attachment.type === 'upload' && attachment.status === 'failed' ? attachment : null
  // A stored image has its own component because it needs state for the change from preview to
  // copy. Of the others only an upload has a source; without one React omits `src` and the frame
  // stays empty.
  const image =
    attachment.type === 'attachment' ? (
      <StoredImage attachment={attachment} label={label} />
    ) : (
      <img
        src={attachment.type === 'upload' ? attachment.previewUri : undefined}
        alt={label}
        {...stylex.props(styles.image)}
      />
    )
  // The covers and buttons are siblings of the link, not its children, so pressing one doesn't
  // follow the link. They are placed relative to the chip.
  return (
    <div data-hint={failed?.message} {...stylex.props(styles.chip, failed && styles.failed)}>
      {href ? (
        <a href={href} target="_blank" rel="noopener noreferrer" aria-label={label} {...stylex.props(styles.link)}>
          {image}
        </a>
      ) : (
        image
      )}
      {attachment.type === 'upload' && attachment.status === 'uploading' && (
        <span {...stylex.props(styles.cover)}>
          <Spinner width={14} height={14} />
        </span>
      )}
      {failed && (
        <span {...stylex.props(styles.cover)}>
          <Button
            variant="secondary"
            size="xs"
            Icon={ArrowClockwiseIcon}
            aria-label={retryLabel}
            data-hint={retryLabel}
            onClick={failed.retry}
          />
        </span>
      )}
      {onRemove && (
        <Button
          variant="secondary"
          size="xs"
          rounded
          Icon={XIcon}
          aria-label={t`Remove ${{ title: label }}`}
          onClick={onRemove}
          style={styles.remove}
        />
      )}
    </div>
  )
}

type StoredImageProps = { attachment: Extract<ChatAttachment, { type: 'attachment' }>; label: string }

/** The service's copy. Until it shows, the file that it was sent from stands in its place. */
function StoredImage({ attachment: { data, previewUri }, label }: StoredImageProps) {
  // The message forgets it with the end of its exchange, which may come before the copy.
  const [preview, setPreview] = useState(previewUri)
  // Runs when the copy has loaded. If loading fails it isn't called, and the preview stays. Once
  // revoked, the URL can't be loaded again from anywhere, so it is dropped from the state in the
  // same step; a later load event finds none and returns at once.
  const showCopy = () => {
    if (!preview) return
    URL.revokeObjectURL(preview)
    setPreview(undefined)
  }
  // The preview is the background of the same element, so the copy simply covers it as its pixels
  // arrive, and no second image has to be swapped.
  return (
    <img
      src={apiAttachmentHref(data)}
      alt={label}
      onLoad={showCopy}
      {...stylex.props(styles.image, Boolean(preview) && styles.preview(`url("${preview}")`))}
    />
  )
}

/**
 * The chip itself must not clip its content, since the remove button juts out over its corner; the
 * rounding is done on the image. The font size of zero keeps the alternative text from being
 * painted into the thumbnail while it loads, though it remains there for screen readers.
 */
const styles = stylex.create({
  chip: {
    position: 'relative',
    flexShrink: 0,
    width: 64,
    height: 64,
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.border,
    borderRadius: radii.lg,
    backgroundColor: colors.bgMuted,
  },
  failed: { borderColor: colors.danger },
  link: {
    display: 'block',
    height: '100%',
    borderRadius: radii.lg,
    outline: 'none',
    boxShadow: { default: 'none', ':focus-visible': shadows.shadowFocus },
  },
  image: {
    display: 'block',
    width: '100%',
    height: '100%',
    objectFit: 'cover',
    borderRadius: 7,
    overflow: 'hidden',
    fontSize: 0,
  },
  // A function, because the address is known only at run time. Size and position match the image's
  // `object-fit: cover`, which centres by default, so the picture doesn't jump when the copy
  // replaces it.
  preview: (image: string) => ({ backgroundImage: image, backgroundSize: 'cover', backgroundPosition: 'center' }),
  cover: {
    position: 'absolute',
    inset: 0,
    display: 'grid',
    placeItems: 'center',
    borderRadius: 7,
    backgroundColor: colors.bgOverlay,
    color: '#fff',
  },
  remove: {
    position: 'absolute',
    top: `calc(-1 * ${spacing.sm})`,
    insetInlineEnd: `calc(-1 * ${spacing.sm})`,
    width: 20,
    minWidth: 20,
    height: 20,
    maxHeight: sizes.controlXs,
  },
})
