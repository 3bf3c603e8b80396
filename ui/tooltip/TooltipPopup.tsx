/*
 * Renders the popup of a tooltip in a portal. It has to stand inside a tooltip root, which decides
 * whether it is open. The positioner carries the placement and stacking, the popup inside it the
 * look and the transition, so scaling the popup doesn't disturb its position.
 */
import type { ReactNode } from 'react'
import { Tooltip as BaseTooltip } from '@base-ui/react/tooltip'
import * as stylex from '@stylexjs/stylex'
import { typographyStyles, type Style } from '../scales.ts'
import { colors, layers, motion, radii, shadows, sizes, spacing } from '../tokens.stylex'
import { ARROW_HEIGHT, TooltipArrow } from './TooltipArrow.tsx'

/**
 * Wrappers may pass these on as undefined, and the defaults of TooltipPopup then apply.
 */
export type TooltipPlacement = {
  side?: 'top' | 'bottom' | 'left' | 'right'
  align?: 'start' | 'center' | 'end'
  /** Distance from the anchor in px. */
  sideOffset?: number
}

export type TooltipPopupProps = TooltipPlacement & {
  /**
   * Lets a trigger name the popup in aria-describedby, as InfoTooltip does.
   */
  id?: string
  /** What it points at when it has no trigger. */
  anchor?: Element
  arrow?: boolean
  style?: Style
  children: ReactNode
}

export function TooltipPopup({
  id,
  anchor,
  side = 'top',
  align = 'center',
  sideOffset = 6,
  arrow = false,
  style,
  children,
}: TooltipPopupProps) {
  return (
    <BaseTooltip.Portal>
      <BaseTooltip.Positioner
        anchor={anchor}
        side={side}
        align={align}
        sideOffset={arrow ? sideOffset + ARROW_HEIGHT : sideOffset}
        {...stylex.props(styles.positioner)}
      >
        <BaseTooltip.Popup
          id={id}
          {...stylex.props(typographyStyles.body3, styles.popup, arrow && styles.withArrow, style)}
        >
          {arrow && <TooltipArrow />}
          {children}
        </BaseTooltip.Popup>
      </BaseTooltip.Positioner>
    </BaseTooltip.Portal>
  )
}

/**
 * Matches while the popup enters or leaves, so it fades and scales both ways.
 */
const moving = ':is([data-starting-style], [data-ending-style])'

/**
 * With 200px left beside the anchor, min(280px, 200px) keeps the popup within them. The arrow lies
 * outside the popup's box and would be cut off by the hidden overflow, so withArrow has to come
 * after popup where they are combined.
 */
const styles = stylex.create({
  positioner: { zIndex: layers.zIndexTooltip },
  popup: {
    boxSizing: 'border-box',
    maxWidth: `min(${sizes.helperTextMaxWidth}, var(--available-width))`,
    paddingBlock: spacing.xs,
    paddingInline: spacing.md,
    overflow: 'hidden',
    overflowWrap: 'anywhere',
    textWrap: 'pretty',
    backgroundColor: colors.bgInverse,
    color: colors.textOnInverse,
    borderRadius: radii.md,
    boxShadow: shadows.shadowMd,
    transformOrigin: 'var(--transform-origin)',
    opacity: { default: 1, [moving]: 0 },
    transform: { default: 'scale(1)', [moving]: 'scale(0.92)' },
    transitionProperty: 'opacity, transform',
    // From one tooltip straight to the next there is nothing to animate.
    transitionDuration: { default: motion.durationFast, ':is([data-instant])': '0s' },
    transitionTimingFunction: motion.easingOut,
  },
  withArrow: { overflow: 'visible' },
})
