/*
 * Puts the kit's styles on Base UI's preview card. Root and trigger are passed on as they are;
 * only the popup is wrapped, so that callers write one element in place of portal, positioner and
 * popup.
 */
import { PreviewCard as BasePreviewCard } from '@base-ui/react/preview-card'
import * as stylex from '@stylexjs/stylex'
import { popupMenuStyles } from '../popover/popupMenuStyles.ts'
import { typographyStyles, type Styled } from '../scales.ts'
import { sizes, spacing } from '../tokens.stylex'

/** A card about what a link leads to, shown while the pointer rests on the link or the link has the focus. */
export const PreviewCard = BasePreviewCard.Root
export const PreviewCardTrigger = BasePreviewCard.Trigger

export type PreviewCardPopupProps = Styled<BasePreviewCard.Popup.Props> &
  Pick<BasePreviewCard.Positioner.Props, 'side' | 'align' | 'sideOffset'>

/**
 * Where the card stands is the positioner's matter, so the three placement props go there and all
 * others to the popup itself.
 */
export function PreviewCardPopup({
  side = 'bottom',
  align = 'center',
  sideOffset = 6,
  style,
  ...others
}: PreviewCardPopupProps) {
  return (
    <BasePreviewCard.Portal>
      <BasePreviewCard.Positioner {...{ side, align, sideOffset }} {...stylex.props(popupMenuStyles.positioner)}>
        <BasePreviewCard.Popup
          {...others}
          {...stylex.props(typographyStyles.body2, popupMenuStyles.popup, styles.popup, style)}
        />
      </BasePreviewCard.Positioner>
    </BasePreviewCard.Portal>
  )
}

/**
 * Base UI's positioner sets both `--available` variables to the room left on the chosen side: a
 * longer card scrolls inside itself.
 */
const styles = stylex.create({
  popup: {
    minWidth: 0,
    maxWidth: `min(${sizes.previewCardMaxWidth}, var(--available-width))`,
    maxHeight: 'var(--available-height)',
    padding: spacing.lg,
    overflow: 'auto',
  },
})
