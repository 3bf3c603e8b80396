/*
 * Draws an icon, hidden from assistive technology, beside one line of text that is cut off when
 * room runs out.
 */
import * as stylex from '@stylexjs/stylex'
import type { IconGlyph } from '~/ui/icon.ts'
import { iconSizeStyles } from '~/ui/scales.ts'
import { Text } from '~/ui/text/Text.tsx'
import { spacing } from '~/ui/tokens.stylex'

/** A few words behind their glyph. */
export const MeetingFact = ({ Icon, children }: { Icon: IconGlyph; children: string }) => (
  <span {...stylex.props(styles.fact)}>
    <Icon aria-hidden {...stylex.props(iconSizeStyles.sm)} />
    <Text truncate>{children}</Text>
  </span>
)

/**
 * The zero minimum width lets the fact shrink inside a flex row.
 */
const styles = stylex.create({
  fact: { display: 'inline-flex', alignItems: 'center', gap: spacing.sm, minWidth: 0 },
})
