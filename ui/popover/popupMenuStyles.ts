import * as stylex from '@stylexjs/stylex'
import { colors, iconSizes, layers, motion, radii, shadows, spacing } from '../tokens.stylex'

const moving = ':is([data-starting-style], [data-ending-style])'
const highlighted = ':is([data-highlighted])'
const disabled = ':is([data-disabled])'
/** While a popup or dialog fades away it keeps the focus, and the next key with it: under the keyboard it goes at once. */
const leftByKey = ':is([data-closed]):has(:focus-visible)'

/** For what opens over the page like them, but is larger. */
export const fadeStyles = stylex.create({
  normal: {
    transitionDuration: {
      default: motion.durationNormal,
      '@media (prefers-reduced-motion: reduce)': '0s',
      [leftByKey]: '0s',
    },
  },
  slow: {
    transitionDuration: {
      default: motion.durationSlow,
      '@media (prefers-reduced-motion: reduce)': '0s',
      [leftByKey]: '0s',
    },
  },
})

/** The one look of popup lists: menus, selects and comboboxes. */
export const popupMenuStyles = stylex.create({
  positioner: { zIndex: layers.zIndexPopover, outline: 'none' },
  popup: {
    boxSizing: 'border-box',
    minWidth: 180,
    paddingBlock: spacing.xs,
    paddingInline: 0,
    overflow: 'hidden',
    // A long name without a blank loses nothing, nor does the mark behind it.
    overflowWrap: 'anywhere',
    overscrollBehavior: 'contain',
    backgroundColor: colors.bgElevated,
    color: colors.textPrimary,
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.borderSubtle,
    borderRadius: radii.lg,
    boxShadow: shadows.shadowPopover,
    outline: 'none',
    // Where it lies over the title bar, a press belongs to it and not to the window.
    WebkitAppRegion: 'no-drag',
    transformOrigin: 'var(--transform-origin)',
    opacity: { default: 1, [moving]: 0 },
    transform: { default: 'scale(1)', [moving]: 'scale(0.96)' },
    transitionProperty: 'opacity, transform',
    transitionDuration: { default: motion.durationFast, [leftByKey]: '0s' },
    transitionTimingFunction: motion.easingOut,
  },
  item: {
    display: 'flex',
    alignItems: 'center',
    gap: spacing.md,
    paddingBlock: spacing.sm,
    paddingInline: spacing.lg,
    color: colors.textPrimary,
    backgroundColor: { default: 'transparent', [highlighted]: colors.bgHover },
    cursor: { default: 'pointer', [disabled]: 'not-allowed' },
    opacity: { default: 1, [disabled]: 0.5 },
    outline: 'none',
    textDecorationLine: 'none',
    userSelect: 'none',
    transitionProperty: 'background-color, color',
    transitionDuration: motion.durationFast,
    transitionTimingFunction: motion.easingOut,
  },
  itemDanger: {
    color: colors.danger,
    backgroundColor: { default: 'transparent', [highlighted]: colors.dangerSubtle },
  },
  shortcut: { marginInlineStart: 'auto', color: colors.textTertiary, letterSpacing: '0.02em' },
  groupLabel: { paddingBlock: spacing.xs, paddingInline: spacing.lg, color: colors.textTertiary },
  separator: { height: 1, marginBlock: spacing.xs, marginInline: 0, backgroundColor: colors.borderSubtle },
  indicator: {
    display: 'inline-flex',
    alignItems: 'center',
    justifyContent: 'center',
    flexShrink: 0,
    width: iconSizes.md,
    height: iconSizes.md,
    marginInlineStart: 'auto',
    color: colors.brand,
  },
})
