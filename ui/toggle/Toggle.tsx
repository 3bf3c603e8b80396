/*
 * Styles the toggle and toggle group of Base UI. No state is held here: the library marks a
 * pressed toggle with data-pressed, and the styles react to that attribute. A group reaches its
 * toggles through two CSS custom properties set on its container, and a toggle outside a group
 * gets the fallback values instead. The outline variant brings its own pressed background, so of
 * the two it takes only the group's shadow.
 */
import { Toggle as BaseToggle } from '@base-ui/react/toggle'
import { ToggleGroup as BaseToggleGroup } from '@base-ui/react/toggle-group'
import * as stylex from '@stylexjs/stylex'
import type { IconGlyph } from '../icon.ts'
import { iconSizeStyles, typographyStyles, type Styled } from '../scales.ts'
import { colors, motion, radii, shadows, sizes, spacing } from '../tokens.stylex'

export type ToggleProps = Styled<BaseToggle.Props<string>> & {
  /**
   * Indexes sizeStyles, squareStyles and iconSizeStyles alike, so a new size needs an entry in all
   * three.
   */
  size?: 'sm' | 'md'
  variant?: 'default' | 'outline'
  /**
   * Drawn hidden from screen readers, so a toggle without children needs an aria-label from its
   * caller.
   */
  Icon?: IconGlyph
  rounded?: boolean
}

/** A button that stays pressed. */
export function Toggle({
  size = 'md',
  variant = 'default',
  Icon,
  rounded = false,
  style,
  children,
  ...others
}: ToggleProps) {
  // Later styles win. Without children the square style drops the inline padding, so md becomes
  // 32px by 32px; rounded then replaces the 6px corners, and the caller's style comes last.
  return (
    <BaseToggle
      {...others}
      {...stylex.props(
        typographyStyles.label2,
        styles.toggle,
        sizeStyles[size],
        !children && squareStyles[size],
        variant === 'outline' && styles.outline,
        rounded && styles.rounded,
        style,
      )}
    >
      {Icon && <Icon aria-hidden {...stylex.props(iconSizeStyles[size])} />}
      {children}
    </BaseToggle>
  )
}

export type ToggleGroupProps = Styled<BaseToggleGroup.Props<string>>

/** Toggles of which one is pressed, or several with `multiple`. */
export function ToggleGroup({ style, ...others }: ToggleGroupProps) {
  return <BaseToggleGroup {...others} {...stylex.props(styles.group, style)} />
}

/**
 * Wrapped in :is() so that the attribute selector can serve as a StyleX condition, which starts
 * with a colon like a pseudo-class.
 */
const pressed = ':is([data-pressed])'
/** On the muted ground of a group the pressed toggle stands out as a raised one. */
const pressedColor = `var(--toggle-pressed-color, ${colors.bgActive})`

/**
 * The hover branches name the pressed colour again, else hovering a pressed toggle would make it
 * look unpressed. The transparent border keeps the size equal to that of the outline variant. The
 * transparent focus outline becomes visible in forced-colours mode, where box shadows are dropped.
 */
const styles = stylex.create({
  toggle: {
    display: 'inline-flex',
    alignItems: 'center',
    justifyContent: 'center',
    flexShrink: 0,
    gap: spacing.sm,
    boxSizing: 'border-box',
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: 'transparent',
    whiteSpace: 'nowrap',
    userSelect: 'none',
    backgroundColor: {
      default: 'transparent',
      [pressed]: pressedColor,
      ':hover': { default: colors.bgHover, [pressed]: pressedColor, ':disabled': 'transparent' },
    },
    color: { default: colors.textSecondary, [pressed]: colors.textPrimary },
    opacity: { default: 1, ':disabled': 0.55 },
    cursor: { default: 'pointer', ':disabled': 'not-allowed' },
    outline: { default: 'none', ':focus-visible': '2px solid transparent' },
    boxShadow: {
      default: 'none',
      [pressed]: 'var(--toggle-pressed-shadow, none)',
      ':focus-visible': shadows.shadowFocus,
    },
    transitionProperty: 'background-color, border-color, box-shadow, color',
    transitionDuration: motion.durationFast,
    transitionTimingFunction: motion.easingOut,
  },
  outline: {
    borderColor: { default: colors.border, [pressed]: colors.brandBorder },
    backgroundColor: {
      default: 'transparent',
      [pressed]: colors.brandSubtle,
      ':hover': { default: colors.bgHover, [pressed]: colors.brandSubtleHover, ':disabled': 'transparent' },
    },
  },
  rounded: { borderRadius: radii.full },
  group: {
    display: 'inline-flex',
    alignItems: 'center',
    gap: spacing.half,
    padding: spacing.half,
    borderRadius: radii.lg,
    backgroundColor: colors.bgMuted,
    '--toggle-pressed-color': `light-dark(${colors.bgElevated}, ${colors.bgActive})`,
    '--toggle-pressed-shadow': shadows.shadowMd,
  },
})

const sizeStyles = stylex.create({
  sm: { height: sizes.controlSm, paddingInline: spacing.md, borderRadius: radii.md },
  md: { height: sizes.controlMd, paddingInline: spacing.lg, borderRadius: radii.md },
})

const squareStyles = stylex.create({
  sm: { width: sizes.controlSm, paddingInline: 0 },
  md: { width: sizes.controlMd, paddingInline: 0 },
})
