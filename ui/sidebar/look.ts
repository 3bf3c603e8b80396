/*
 * Holds styles that sidebar components share, so that their buttons, focus rings and lists stay
 * alike. Components put them first and their own styles after them, which lets the later ones win.
 */
import * as stylex from '@stylexjs/stylex'
import { colors, motion, radii, shadows, spacing } from '../tokens.stylex'
import { sidebarSizes } from './sidebar.stylex'

/**
 * The focus ring is a shadow, which forced-colors mode removes; the transparent outline becomes
 * visible there and takes over. `opacity` is among the transitions because the actions of an entry
 * fade in by it.
 */
export const sidebarLook = stylex.create({
  /** A square icon button in a header, or over the end of an entry. */
  action: {
    display: 'inline-flex',
    alignItems: 'center',
    justifyContent: 'center',
    flexShrink: 0,
    width: sidebarSizes.action,
    height: sidebarSizes.action,
    borderRadius: radii.sm,
    backgroundColor: { default: 'transparent', ':hover': colors.bgActive },
    color: { default: colors.textTertiary, ':hover': colors.textPrimary },
    cursor: 'pointer',
    textDecorationLine: 'none',
  },
  focusable: {
    outline: { default: 'none', ':focus-visible': '2px solid transparent' },
    boxShadow: { default: 'none', ':focus-visible': shadows.shadowFocus },
    transitionProperty: 'background-color, color, box-shadow, opacity',
    transitionDuration: motion.durationFast,
    transitionTimingFunction: motion.easingOut,
  },
  list: { display: 'flex', flexDirection: 'column', gap: 1, padding: 0, listStyleType: 'none' },
})

/**
 * `header` is positioned so that `action` is placed against it. `besideAction` keeps free the room
 * of one action: its 20px and its distance from the edge.
 */
export const groupLook = stylex.create({
  group: { display: 'flex', flexDirection: 'column', gap: spacing.half, width: '100%' },
  header: { position: 'relative', display: 'flex', alignItems: 'center', minHeight: spacing.xl3 },
  label: { flexGrow: 1, paddingInline: spacing.md, color: colors.textTertiary, userSelect: 'none' },
  /** Lies over the end of the header, all of which folds the group. */
  action: { position: 'absolute', insetInlineEnd: spacing.xs, display: 'flex', gap: spacing.half },
  besideAction: { marginInlineEnd: `calc(${sidebarSizes.action} + ${spacing.xs})` },
})
