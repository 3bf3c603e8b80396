/*
 * Draws a glyph and a few words in one inline row. The glyph is hidden from screen readers, so the
 * words have to carry the meaning alone.
 */
import type { ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import type { IconGlyph } from '~/ui/icon.ts'
import { iconSizeStyles } from '~/ui/scales.ts'
import { spacing } from '~/ui/tokens.stylex'

/** A few words behind their glyph. */
export const BookingFact = ({ Icon, children }: { Icon: IconGlyph; children: ReactNode }) => (
  <span {...stylex.props(styles.fact)}>
    <Icon aria-hidden {...stylex.props(iconSizeStyles.sm)} />
    {children}
  </span>
)

const styles = stylex.create({ fact: { display: 'inline-flex', alignItems: 'center', gap: spacing.sm } })
