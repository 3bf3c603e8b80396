/*
 * Renders a glyph in the colour of its tone and decides how it is read aloud. Standing alone, the
 * span is an image named by `label`; beside a visible name it is hidden, so that the name isn't
 * heard twice. The inner icon is hidden either way.
 */
import * as stylex from '@stylexjs/stylex'
import type { IconGlyph, IconWeight } from '~/ui/icon.ts'
import { colors } from '~/ui/tokens.stylex'

/**
 * Derived from the keys of `toneStyles`, so a tone added there can be used in a ToneGlyph without
 * another change.
 */
export type Tone = keyof typeof toneStyles

export interface ToneGlyph {
  Icon: IconGlyph
  weight: IconWeight
  tone: Tone
}

export interface ToneIconProps {
  glyph: ToneGlyph
  label: string
  size: number
  /** Its name stands beside it, and is heard once. */
  besideName?: boolean
}

/** A coloured glyph that stands for a value, and says which. */
export function ToneIcon({ glyph, label, size, besideName = false }: ToneIconProps) {
  const { Icon, weight, tone } = glyph
  return (
    <span
      {...(besideName ? { 'aria-hidden': true } : { role: 'img', 'aria-label': label })}
      {...stylex.props(styles.icon, toneStyles[tone])}
    >
      <Icon aria-hidden weight={weight} style={{ width: size, height: size }} />
    </span>
  )
}

const styles = stylex.create({ icon: { display: 'inline-flex', flexShrink: 0 } })

const toneStyles = stylex.create({
  danger: { color: colors.danger },
  warning: { color: colors.warning },
  success: { color: colors.success },
  strong: { color: colors.textSecondary },
  muted: { color: colors.textTertiary },
  faint: { color: colors.textQuaternary },
})
