/*
 * Holds the styles of a button in layers that Button stacks: base, size, square, focus ring,
 * variant, state, and then the modifiers and the caller's style. A variant mostly just sets custom
 * properties named --button-*, and the enabled and disabled styles read them, so colours and
 * states stay apart. For each property the last style applied wins, which makes the order in
 * Button matter: square clears the padding of the size, link replaces the height of the size with
 * auto, and disabled takes away the underline that link shows on hover.
 */
import * as stylex from '@stylexjs/stylex'
import { colors, motion, radii, shadows, sizes, spacing } from '../tokens.stylex'

/** A tooltip marks its trigger as open too, but never as expanded. */
const popupOpen = ':is([data-popup-open][aria-expanded="true"])'

/**
 * Button applies either enabled or disabled, never both. Disabled reads only the resting colours,
 * so hover and press leave it unchanged. Some properties are optional and have a fallback in
 * var(): secondary sets no --button-border-active, so its border when pressed is the hover one,
 * whereas primary sets its own. Likewise ghost sets --button-text-open but no --button-text-hover,
 * so its text changes for an open popup and not on hover. Loading comes after disabled, so its
 * wait cursor wins over not-allowed. The label's minWidth of 0 lets it shrink below its text,
 * without which the ellipsis wouldn't appear.
 */
export const lookStyles = stylex.create({
  base: {
    display: 'inline-flex',
    alignItems: 'center',
    justifyContent: 'center',
    flexShrink: 0,
    gap: spacing.sm,
    overflow: 'hidden',
    whiteSpace: 'nowrap',
    borderWidth: 1,
    borderStyle: 'solid',
    textDecorationLine: 'none',
    userSelect: 'none',
    // Drawn only where the system replaces colours and drops shadows.
    outline: { default: 'none', ':focus-visible': '2px solid transparent' },
    transitionProperty: 'background-color, border-color, color, box-shadow, transform',
    transitionDuration: motion.durationFast,
    transitionTimingFunction: motion.easingOut,
  },
  enabled: {
    cursor: 'pointer',
    backgroundColor: {
      default: 'var(--button-fill)',
      [popupOpen]: 'var(--button-fill-hover)',
      ':hover': 'var(--button-fill-hover)',
      ':active': 'var(--button-fill-active)',
    },
    borderColor: {
      default: 'var(--button-border)',
      [popupOpen]: 'var(--button-border-hover)',
      ':hover': 'var(--button-border-hover)',
      ':active': 'var(--button-border-active, var(--button-border-hover))',
    },
    color: {
      default: 'var(--button-text)',
      [popupOpen]: 'var(--button-text-open, var(--button-text))',
      ':hover': 'var(--button-text-hover, var(--button-text))',
    },
    transform: { default: 'none', ':active': 'translateY(0.5px)' },
  },
  disabled: {
    cursor: 'not-allowed',
    opacity: 0.55,
    backgroundColor: 'var(--button-fill)',
    borderColor: 'var(--button-border)',
    color: 'var(--button-text)',
    textDecorationLine: 'none',
  },
  loading: { cursor: 'wait' },
  noInset: { paddingInline: 0 },
  fullWidth: { width: '100%' },
  rounded: { borderRadius: radii.full },
  aiIcon: { color: colors.ai },
  label: { minWidth: 0, overflow: 'hidden', textOverflow: 'ellipsis' },
})

/**
 * The height is fixed and the content centred by the base style, so there is only inline padding.
 * The radius is a default: the chip and link variants come later and may replace what is set here,
 * as chip does with full rounding and link with its height and padding.
 */
export const sizeStyles = stylex.create({
  xs: { height: sizes.controlXs, paddingInline: spacing.sm, borderRadius: radii.md },
  sm: { height: sizes.controlSm, paddingInline: spacing.md, borderRadius: radii.md },
  md: { height: sizes.controlMd, paddingInline: spacing.lg, borderRadius: radii.md },
  lg: { height: sizes.controlLg, paddingInline: spacing.xl, borderRadius: radii.lg },
})

/**
 * Each width uses the same token as the height in sizeStyles, which makes the button square: 24,
 * 28, 32 and 36 px from xs to lg, as the tests expect. The padding has to go, or it would eat into
 * the room for the icon.
 */
export const squareStyles = stylex.create({
  xs: { width: sizes.controlXs, paddingInline: 0 },
  sm: { width: sizes.controlSm, paddingInline: 0 },
  md: { width: sizes.controlMd, paddingInline: 0 },
  lg: { width: sizes.controlLg, paddingInline: 0 },
})

/**
 * Ring and resting shadow share one property, so on focus the ring replaces the small shadow and
 * isn't added to it. Button picks raised for outline, ai for ai and danger for destructive; the
 * other variants get plain. With focus-visible the ring follows keyboard focus and normally stays
 * away after a mouse click.
 */
export const focusStyles = stylex.create({
  plain: { boxShadow: { default: 'none', ':focus-visible': shadows.shadowFocus } },
  danger: { boxShadow: { default: 'none', ':focus-visible': shadows.shadowFocusDanger } },
  raised: { boxShadow: { default: shadows.shadowXs, ':focus-visible': shadows.shadowFocus } },
  ai: { boxShadow: { default: shadows.shadowXs, ':focus-visible': shadows.shadowFocusAi } },
})

/** The colours of each variant, which `lookStyles` puts to use at rest, on hover, pressed and while a popup is open. */
export const variantStyles = stylex.create({
  primary: {
    '--button-fill': colors.brand,
    '--button-fill-hover': colors.brandHover,
    '--button-fill-active': colors.brandActive,
    '--button-border': colors.brand,
    '--button-border-hover': colors.brandHover,
    '--button-border-active': colors.brandActive,
    '--button-text': colors.brandForeground,
  },
  secondary: {
    '--button-fill': colors.bgMuted,
    '--button-fill-hover': colors.bgHover,
    '--button-fill-active': colors.bgActive,
    '--button-border': colors.borderSubtle,
    '--button-border-hover': colors.border,
    '--button-text': colors.textPrimary,
  },
  outline: {
    '--button-fill': colors.bgBase,
    '--button-fill-hover': colors.bgHover,
    '--button-fill-active': colors.bgActive,
    '--button-border': colors.border,
    '--button-border-hover': colors.borderStrong,
    '--button-text': colors.textPrimary,
  },
  ai: {
    '--button-fill': colors.bgBase,
    '--button-fill-hover': colors.aiSubtle,
    '--button-fill-active': colors.aiSubtleHover,
    '--button-border': colors.border,
    '--button-border-hover': colors.aiBorder,
    '--button-text': colors.textPrimary,
  },
  ghost: {
    '--button-fill': 'transparent',
    '--button-fill-hover': colors.bgHover,
    '--button-fill-active': colors.bgActive,
    '--button-border': 'transparent',
    '--button-border-hover': 'transparent',
    '--button-text': colors.textSecondary,
    '--button-text-open': colors.textPrimary,
  },
  'ghost-primary': {
    '--button-fill': 'transparent',
    '--button-fill-hover': colors.bgHover,
    '--button-fill-active': colors.bgActive,
    '--button-border': 'transparent',
    '--button-border-hover': 'transparent',
    '--button-text': colors.brandActive,
  },
  chip: {
    borderRadius: radii.full,
    '--button-fill': colors.bgMuted,
    '--button-fill-hover': colors.bgHover,
    '--button-fill-active': colors.bgActive,
    '--button-border': colors.borderSubtle,
    '--button-border-hover': colors.border,
    '--button-text': colors.textSecondary,
    '--button-text-hover': colors.textPrimary,
    '--button-text-open': colors.textPrimary,
  },
  destructive: {
    '--button-fill': colors.danger,
    '--button-fill-hover': colors.dangerHover,
    '--button-fill-active': colors.dangerHover,
    '--button-border': colors.danger,
    '--button-border-hover': colors.dangerHover,
    '--button-text': colors.dangerForeground,
  },
  link: {
    height: 'auto',
    paddingInline: 0,
    textDecorationLine: { default: 'none', ':hover': 'underline' },
    textUnderlineOffset: 2,
    '--button-fill': 'transparent',
    '--button-fill-hover': 'transparent',
    '--button-fill-active': 'transparent',
    '--button-border': 'transparent',
    '--button-border-hover': 'transparent',
    '--button-text': colors.textLink,
  },
})
