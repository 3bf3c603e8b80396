/*
 * Wraps the headless popover so that each request to open or close passes one check before the
 * caller hears of it: a refused one is cancelled in the headless root, an accepted one goes on to
 * `onOpenChange`. The root hands `setUnsent` down through a context, which the content still
 * reaches from its portal, because context follows the React tree and not the DOM. The content
 * puts its children into a `DialogHost` and lays its own styles over the look it shares with the
 * menus.
 */
import { Popover as BasePopover } from '@base-ui/react/popover'
import * as stylex from '@stylexjs/stylex'
import { DialogHost } from '../dialog/DialogHost.tsx'
import { MarkUnsentContext, useUnsentGuard } from '../dialog/unsentDialog.ts'
import { useReadOnly } from '../field/sending.ts'
import { typographyStyles, type Styled } from '../scales.ts'
import { sizes, spacing } from '../tokens.stylex'
import { popupMenuStyles } from './popupMenuStyles.ts'

export function Popover<Payload>({ onOpenChange, ...others }: BasePopover.Root.Props<Payload>) {
  const { setUnsent, staysOpen } = useUnsentGuard(others.open)
  const isReadOnly = useReadOnly()
  return (
    <MarkUnsentContext value={setUnsent}>
      <BasePopover.Root
        {...others}
        onOpenChange={(open, details) => {
          // The second click of a double click would close what the first has opened.
          const isSecondClick = details.event instanceof MouseEvent && details.event.detail > 1
          // Cancelling leaves the headless state as it was, so a popover without a controlled
          // `open` obeys as well. Read-only refuses opening alone: one that is already open can
          // still be closed.
          if (isSecondClick || staysOpen(details) || (open && isReadOnly)) details.cancel()
          else onOpenChange?.(open, details)
        }}
      />
    </MarkUnsentContext>
  )
}

export const PopoverTrigger = BasePopover.Trigger
export const PopoverClose = BasePopover.Close

export type PopoverContentProps = Styled<BasePopover.Popup.Props> &
  Pick<BasePopover.Positioner.Props, 'side' | 'align' | 'sideOffset' | 'anchor'> & {
    /** `list` is for popovers whose whole content is a list of options. */
    variant?: 'default' | 'list'
    /**
     * Takes the width of the anchor, up to the space there is. Applied after `list`, it also drops
     * that one's minimum: at an anchor of 120px a list is 120px wide, not 180px.
     */
    matchAnchorWidth?: boolean
  }

export function PopoverContent({
  side = 'bottom',
  align = 'center',
  sideOffset = 6,
  anchor,
  variant = 'default',
  matchAnchorWidth = false,
  style,
  onKeyDown,
  children,
  ...others
}: PopoverContentProps) {
  return (
    <BasePopover.Portal>
      <BasePopover.Positioner {...{ side, align, sideOffset, anchor }} {...stylex.props(popupMenuStyles.positioner)}>
        <BasePopover.Popup
          {...others}
          onKeyDown={(event) => {
            // The caller's handler runs first, so that the reset after it also lifts a block the
            // caller has put on Escape.
            onKeyDown?.(event)
            // A search field keeps it from its own list alone. Unheard here, it would also close the dialog around this.
            if (event.key === 'Escape') Object.assign(event, { baseUIHandlerPrevented: false })
          }}
          {...stylex.props(
            typographyStyles.body2,
            popupMenuStyles.popup,
            styles.popup,
            variant === 'list' && styles.list,
            matchAnchorWidth && styles.anchorWidth,
            style,
          )}
        >
          <DialogHost>{children}</DialogHost>
        </BasePopover.Popup>
      </BasePopover.Positioner>
    </BasePopover.Portal>
  )
}

const styles = stylex.create({
  popup: {
    width: 'max-content',
    minWidth: 0,
    maxWidth: `min(${sizes.popoverMaxWidth}, var(--available-width))`,
    maxHeight: 'var(--available-height)',
    overflow: 'auto',
    padding: spacing.lg,
  },
  list: {
    minWidth: 180,
    maxHeight: `min(${sizes.popoverListMaxHeight}, var(--available-height))`,
    paddingBlock: spacing.xs,
    paddingInline: 0,
  },
  anchorWidth: { width: 'var(--anchor-width)', minWidth: 0, maxWidth: 'var(--available-width)' },
})
