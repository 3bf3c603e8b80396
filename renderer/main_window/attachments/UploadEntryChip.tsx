/*
 * Draws one upload entry as a chip with an icon, the name, a short detail and its buttons. The
 * entry's status decides nearly everything: the colours, the icon, whether a retry is offered and
 * how the remove button is labelled. The chip holds no upload state, so pressing a button calls
 * into the entry or the caller, and the change comes back as a new entry.
 */
import { useRef } from 'react'
import { useLingui } from '@lingui/react/macro'
import { ArrowClockwiseIcon } from '@phosphor-icons/react/ArrowClockwise'
import { WarningCircleIcon } from '@phosphor-icons/react/WarningCircle'
import { XIcon } from '@phosphor-icons/react/X'
import * as stylex from '@stylexjs/stylex'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { formatByteSize } from '~/ui/format/format.ts'
import { iconSizeStyles, textColorStyles, typographyStyles } from '~/ui/scales.ts'
import { Text } from '~/ui/text/Text.tsx'
import type { UploadEntry } from './attachmentEntries.ts'
import { chipStyles } from './chipStyles.ts'
import { FileTypeIcon } from './FileTypeIcon.tsx'

interface UploadEntryChipProps {
  entry: UploadEntry
  onRemove: () => void
  /** Too late to remove it, and too early to unlink it. */
  isLinking: boolean
}

/** A file on its way, or one that is ready to be sent along. */
export function UploadEntryChip({ entry, onRemove, isLinking }: UploadEntryChipProps) {
  const { t } = useLingui()
  const { name, mimeType, status } = entry
  const failed = status === 'failed'
  // The remove button is there in every status, which makes it a steady place for the focus when
  // the retry button vanishes.
  const remove = useRef<HTMLButtonElement>(null)
  const retry = () => {
    // The button that was pressed goes, and would pass the focus on to another file.
    remove.current?.focus()
    // Just the failed variant of an entry has a retry function, so the check is also what permits
    // the call.
    if (failed) entry.retry()
  }
  return (
    <div role="listitem" {...stylex.props(chipStyles.chip, failed && chipStyles.failed)}>
      <div title={name} {...stylex.props(typographyStyles.label3, chipStyles.content)}>
        {failed ? (
          <WarningCircleIcon aria-hidden {...stylex.props(iconSizeStyles.sm, textColorStyles.danger)} />
        ) : (
          <FileTypeIcon name={name} mimeType={mimeType} />
        )}
        <Text truncate color={failed ? 'danger' : undefined}>
          {name}
        </Text>
        <EntryDetail entry={entry} />
      </div>
      {failed && <IconButton type="button" size="xs" Icon={ArrowClockwiseIcon} label={t`Retry`} onClick={retry} />}
      <IconButton
        ref={remove}
        type="button"
        size="xs"
        Icon={XIcon}
        label={status === 'uploading' ? t`Cancel upload` : t`Remove attachment`}
        loading={isLinking}
        onClick={onRemove}
      />
    </div>
  )
}

function EntryDetail({ entry }: { entry: UploadEntry }) {
  const { t, i18n } = useLingui()
  const { status, size } = entry
  // With 500 of 2000 bytes loaded this gives 25. An empty file divides by 1 instead of 0, so it
  // shows 0% and not NaN.
  const percent = status === 'uploading' ? Math.round((entry.loaded / Math.max(1, size ?? 0)) * 100) : 0
  // A ready or existing entry of unknown size yields false, and then no detail is drawn. The
  // comparison with undefined lets a size of 0 still be shown.
  const text =
    status === 'failed'
      ? t`Upload failed`
      : status === 'uploading'
        ? t`Uploading… ${percent}%`
        : size !== undefined && formatByteSize(size, i18n.locale)
  return (
    text && (
      <Text variant="caption" color={status === 'failed' ? 'danger' : 'textTertiary'} style={chipStyles.detail}>
        {text}
      </Text>
    )
  )
}
