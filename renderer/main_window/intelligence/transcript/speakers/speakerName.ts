import * as stylex from '@stylexjs/stylex'
import { colors, radii, shadows, spacing } from '~/ui/tokens.stylex'

/** A speaker's name stands at the same place whether it can be changed or not. */
export const speakerNameStyles = stylex.create({
  name: {
    display: 'inline-flex',
    alignItems: 'center',
    gap: spacing.half,
    minWidth: 0,
    height: 24,
    paddingBlock: 0,
    paddingInline: spacing.xs,
    color: colors.textPrimary,
  },
  button: {
    borderWidth: 0,
    borderRadius: radii.sm,
    backgroundColor: { default: 'transparent', ':hover': colors.bgHover },
    cursor: 'pointer',
    outline: { default: 'none', ':focus-visible': '2px solid transparent' },
    boxShadow: { default: 'none', ':focus-visible': shadows.shadowFocus },
  },
})
