/*
 * Composes the look of a trigger from style pieces chosen by size, appearance and flags. StyleX
 * lets the later of two pieces win where both set the same property, so the order inside
 * `triggerProps` is part of the result: base first, then size and appearance, then the flags, and
 * the caller's `style` at the end.
 */
import * as stylex from '@stylexjs/stylex'
import { CONTROL_TYPE, controlPaddingStyles, controlSizeStyles, type ControlSize } from '../field/controlSize.ts'
import { typographyStyles, type Style } from '../scales.ts'
import { colors, motion, shadows, sizes, spacing } from '../tokens.stylex'

/**
 * Matches for as long as the element carries `data-popup-open`, which keeps the trigger
 * highlighted after the pointer has moved into the popup.
 */
const open = ':is([data-popup-open])'
/**
 * Used both by itself and inside `:focus-visible`, so an invalid trigger keeps the danger colour
 * when it takes the focus instead of turning to the brand colour.
 */
const invalid = ':is([data-invalid])'

/**
 * `base` reads its resting border from `--trigger-border`, which `default` and `ghost` each set.
 * An appearance can thus change the border for hover and open without repeating the rules for
 * focus and invalid. A new appearance has to set the variable too.
 */
export const triggerStyles = stylex.create({
  base: {
    display: 'flex',
    alignItems: 'center',
    justifyContent: 'flex-start',
    gap: spacing.md,
    boxSizing: 'border-box',
    minWidth: 0,
    overflow: 'hidden',
    textAlign: 'start',
    whiteSpace: 'nowrap',
    userSelect: 'none',
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: {
      default: 'var(--trigger-border)',
      ':focus-visible': { default: colors.brand, [invalid]: colors.danger },
      [invalid]: colors.danger,
    },
    boxShadow: {
      default: 'none',
      ':focus-visible': { default: shadows.shadowFocus, [invalid]: shadows.shadowFocusDanger },
    },
    outline: { default: 'none', ':focus-visible': '2px solid transparent' },
    cursor: { default: 'pointer', ':disabled': 'not-allowed' },
    opacity: { default: 1, ':disabled': 0.6 },
    transitionProperty: 'background-color, border-color, box-shadow, color',
    transitionDuration: motion.durationFast,
    transitionTimingFunction: motion.easingOut,
  },
  default: {
    '--trigger-border': {
      default: colors.border,
      [open]: colors.borderStrong,
      ':hover': { default: colors.borderStrong, ':disabled': colors.border },
    },
    backgroundColor: {
      default: colors.bgBase,
      [open]: colors.bgHover,
      ':disabled': colors.bgMuted,
      ':hover': { default: colors.bgHover, ':disabled': colors.bgMuted },
    },
    color: colors.textPrimary,
  },
  ghost: {
    '--trigger-border': 'transparent',
    backgroundColor: {
      default: 'transparent',
      [open]: colors.bgHover,
      ':hover': { default: colors.bgHover, ':disabled': 'transparent' },
    },
    color: colors.textSecondary,
    // Without a frame that could fade it is all text, which is still to be read.
    opacity: 1,
  },
  fullWidth: { width: '100%' },
  flush: { paddingInline: 0 },
  icon: { justifyContent: 'center', gap: 0, paddingInline: 0 },
  leading: {
    display: 'inline-flex',
    alignItems: 'center',
    justifyContent: 'center',
    flexShrink: 0,
    minWidth: 'var(--icon-slot, auto)',
  },
  value: { flexGrow: 1, flexShrink: 1 },
  glyph: { color: colors.textTertiary },
  placeholder: { color: colors.textPlaceholder },
})

/**
 * Applied after `fullWidth`, so a trigger with both `icon` and `fullWidth` keeps this fixed width.
 */
const squareStyles = stylex.create({
  sm: { width: sizes.controlSm },
  md: { width: sizes.controlMd },
  lg: { width: sizes.controlLg },
})

export interface TriggerLook {
  size: ControlSize
  appearance: 'default' | 'ghost'
  fullWidth?: boolean
  /**
   * Drops the inline padding but leaves the border and its width.
   */
  flush?: boolean
  /** Square. */
  icon?: boolean
  style?: Style
}

/** The look of a field-like button that opens a list or a calendar. */
export const triggerProps = ({ size, appearance, fullWidth, flush, icon, style }: TriggerLook) =>
  stylex.props(
    typographyStyles[CONTROL_TYPE[size]],
    triggerStyles.base,
    controlSizeStyles[size],
    controlPaddingStyles[size],
    triggerStyles[appearance],
    fullWidth && triggerStyles.fullWidth,
    flush && triggerStyles.flush,
    icon && triggerStyles.icon,
    icon && squareStyles[size],
    style,
  )
