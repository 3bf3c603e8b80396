import { PreviewCard as BasePreviewCard } from '@base-ui/react/preview-card'
import * as stylex from '@stylexjs/stylex'
import { typographyStyles, type Styled } from '../scales.ts'
import { colors, layers, motion, radii, shadows, sizes, spacing } from '../tokens.stylex'

/** A card about what a link leads to, shown while the pointer rests on the link or the link has the focus. */
export const PreviewCard = BasePreviewCard.Root
export const PreviewCardTrigger = BasePreviewCard.Trigger

export type PreviewCardPopupProps = Styled<BasePreviewCard.Popup.Props> &
  Pick<BasePreviewCard.Positioner.Props, 'side' | 'align' | 'sideOffset'>

export function PreviewCardPopup({
  side = 'bottom',
  align = 'center',
  sideOffset = 6,
  style,
  ...others
}: PreviewCardPopupProps) {
  return (
    <BasePreviewCard.Portal>
      <BasePreviewCard.Positioner {...{ side, align, sideOffset }} {...stylex.props(styles.positioner)}>
        <BasePreviewCard.Popup {...others} {...stylex.props(typographyStyles.body2, styles.popup, style)} />
      </BasePreviewCard.Positioner>
    </BasePreviewCard.Portal>
  )
}

const moving = ':is([data-starting-style], [data-ending-style])'

const styles = stylex.create({
  positioner: { zIndex: layers.zIndexPopover },
  popup: {
    boxSizing: 'border-box',
    maxWidth: `min(${sizes.previewCardMaxWidth}, var(--available-width))`,
    maxHeight: 'var(--available-height)',
    padding: spacing.lg,
    overflow: 'auto',
    overflowWrap: 'anywhere',
    backgroundColor: colors.bgElevated,
    color: colors.textPrimary,
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.borderSubtle,
    borderRadius: radii.lg,
    boxShadow: shadows.shadowPopover,
    transformOrigin: 'var(--transform-origin)',
    opacity: { default: 1, [moving]: 0 },
    transform: { default: 'scale(1)', [moving]: 'scale(0.96)' },
    transitionProperty: 'opacity, transform',
    transitionDuration: motion.durationFast,
    transitionTimingFunction: motion.easingOut,
  },
})
