import * as stylex from '@stylexjs/stylex'
import { colors, motion, radii, shadows, sizes, spacing } from '~/ui/tokens.stylex'

/** A file or another linked thing in a wrapping row, with its buttons at the end. */
export const chipStyles = stylex.create({
  chip: {
    display: 'inline-flex',
    alignItems: 'center',
    boxSizing: 'border-box',
    minWidth: 0,
    maxWidth: `min(100%, ${sizes.helperTextMaxWidth})`,
    height: sizes.controlMd,
    paddingInlineEnd: spacing.half,
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.border,
    borderRadius: radii.md,
    backgroundColor: colors.bgBase,
  },
  failed: { borderColor: colors.dangerBorder, backgroundColor: colors.dangerSubtle },
  content: {
    display: 'flex',
    alignItems: 'center',
    flexGrow: 1,
    flexShrink: 1,
    gap: spacing.sm,
    boxSizing: 'border-box',
    minWidth: 0,
    height: '100%',
    paddingInline: spacing.md,
    borderRadius: radii.sm,
    color: colors.textPrimary,
    textDecorationLine: 'none',
  },
  link: {
    backgroundColor: { default: 'transparent', ':hover': colors.bgHover },
    outline: { default: 'none', ':focus-visible': '2px solid transparent' },
    boxShadow: { default: 'none', ':focus-visible': shadows.shadowFocus },
    transitionProperty: 'background-color, box-shadow',
    transitionDuration: motion.durationFast,
    transitionTimingFunction: motion.easingOut,
  },
  detail: { flexShrink: 0, whiteSpace: 'nowrap', fontVariantNumeric: 'tabular-nums' },
  inline: { display: 'contents' },
  row: { display: 'flex', flexWrap: 'wrap', alignItems: 'center', gap: spacing.sm, minWidth: 0 },
})
