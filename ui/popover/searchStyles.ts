import * as stylex from '@stylexjs/stylex'
import { colors, spacing } from '../tokens.stylex'

/** The search above a list: the look of its row, whose type style the input takes over, and of the glyph before it. */
export const searchStyles = stylex.create({
  row: {
    display: 'flex',
    alignItems: 'center',
    flexShrink: 0,
    gap: spacing.md,
    paddingBlock: spacing.md,
    paddingInline: spacing.lg,
    color: colors.textPrimary,
    borderBottomWidth: 1,
    borderBottomStyle: 'solid',
    borderBottomColor: colors.borderSubtle,
  },
  glyph: { color: colors.textTertiary },
})
