/*
 * Wraps the emoji panel in a popover that opens from the caller's trigger and closes after a
 * choice or a removal. The panel's code is loaded lazily, with a loading state in its place until
 * it arrives.
 */
import { lazy, Suspense, useState, type ReactElement } from 'react'
import * as stylex from '@stylexjs/stylex'
import { Popover, PopoverContent, PopoverTrigger, type PopoverContentProps } from '~/ui/popover/Popover.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import type { EmojiPickerPanelProps } from './EmojiPickerPanel.tsx'

/** It brings all emoji and their names, so it is read when the first picker opens. */
const EmojiPickerPanel = lazy(() =>
  import('./EmojiPickerPanel.tsx').then((module) => ({ default: module.EmojiPickerPanel })),
)

export type EmojiPopoverProps = EmojiPickerPanelProps &
  Pick<PopoverContentProps, 'side' | 'align' | 'sideOffset'> & {
    /** The button that opens it. */
    trigger: ReactElement
  }

export function EmojiPopover({
  trigger,
  side,
  align,
  sideOffset,
  onEmojiSelect,
  onRemove,
  ...panel
}: EmojiPopoverProps) {
  const [open, setOpen] = useState(false)
  // `onRemove` is wrapped only if the caller gave one, because the panel shows its remove button
  // for any function it receives.
  return (
    <Popover open={open} onOpenChange={setOpen}>
      <PopoverTrigger render={trigger} />
      <PopoverContent {...{ side, align, sideOffset }} aria-label={panel.searchPlaceholder} style={styles.popup}>
        <Suspense fallback={<LoadingState style={styles.loading} />}>
          <EmojiPickerPanel
            {...panel}
            onEmojiSelect={(emoji) => {
              // The caller is told before the popover closes, and closing doesn't wait for
              // anything the caller starts, such as a save.
              onEmojiSelect(emoji)
              setOpen(false)
            }}
            onRemove={
              onRemove &&
              (() => {
                onRemove()
                setOpen(false)
              })
            }
          />
        </Suspense>
      </PopoverContent>
    </Popover>
  )
}

/**
 * The loading state has the panel's own size, 272 by 336, so the popup doesn't jump when the panel
 * arrives. Change both together.
 */
const styles = stylex.create({
  popup: { padding: 0, overflow: 'hidden' },
  loading: { width: 272, height: 336 },
})
