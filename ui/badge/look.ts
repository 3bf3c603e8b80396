/*
 * Holds the colours of a badge in three tables, one for each appearance, with the same six
 * variants in each. Badge looks up a table and then a row, so a variant added to one table has to
 * be added to the others too.
 */
import * as stylex from '@stylexjs/stylex'
import { colors, shadows } from '../tokens.stylex'

/**
 * What outline badges share whatever their variant; Badge applies it before the variant's row.
 */
export const appearanceStyles = stylex.create({
  outline: { backgroundColor: colors.bgBase, boxShadow: shadows.shadowXs },
})

/**
 * BadgeVariant takes its names from these keys. The neutral row also serves the ai variant, here
 * and in the other two tables.
 */
export const subtleStyles = stylex.create({
  neutral: { backgroundColor: colors.bgMuted, borderColor: colors.borderSubtle, color: colors.textSecondary },
  brand: { backgroundColor: colors.brandSubtle, borderColor: colors.brandBorder, color: colors.brand },
  success: { backgroundColor: colors.successSubtle, borderColor: colors.successBorder, color: colors.success },
  warning: { backgroundColor: colors.warningSubtle, borderColor: colors.warningBorder, color: colors.warning },
  danger: { backgroundColor: colors.dangerSubtle, borderColor: colors.dangerBorder, color: colors.danger },
  info: { backgroundColor: colors.infoSubtle, borderColor: colors.infoBorder, color: colors.info },
})

/**
 * The border repeats the fill, so it doesn't show but still takes up its 1 px, as in the other
 * appearances.
 */
export const solidStyles = stylex.create({
  neutral: { backgroundColor: colors.bgInverse, borderColor: colors.bgInverse, color: colors.textOnInverse },
  brand: { backgroundColor: colors.brand, borderColor: colors.brand, color: colors.brandForeground },
  success: { backgroundColor: colors.success, borderColor: colors.success, color: colors.successForeground },
  warning: { backgroundColor: colors.warning, borderColor: colors.warning, color: colors.warningForeground },
  danger: { backgroundColor: colors.danger, borderColor: colors.danger, color: colors.dangerForeground },
  info: { backgroundColor: colors.info, borderColor: colors.info, color: colors.infoForeground },
})

/**
 * No row sets a background: it would override the one from appearanceStyles.outline, which is
 * applied earlier.
 */
export const outlineStyles = stylex.create({
  neutral: { borderColor: colors.border, color: colors.textSecondary },
  brand: { borderColor: colors.brandBorder, color: colors.brand },
  success: { borderColor: colors.successBorder, color: colors.success },
  warning: { borderColor: colors.warningBorder, color: colors.warning },
  danger: { borderColor: colors.dangerBorder, color: colors.danger },
  info: { borderColor: colors.infoBorder, color: colors.info },
})
