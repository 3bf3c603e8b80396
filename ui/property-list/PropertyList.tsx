/*
 * Lays out labelled values as a `dl`, with the label beside its value or above it. The list owns
 * the grid; terms and details are its direct cells, so their order in the markup decides which
 * label meets which value.
 */
import type { ComponentPropsWithRef } from 'react'
import * as stylex from '@stylexjs/stylex'
import { iconSlots, typographyStyles, type Styled } from '../scales.ts'
import { colors, sizes, spacing } from '../tokens.stylex'

export type PropertyListProps = Styled<ComponentPropsWithRef<'dl'>> & {
  /** `vertical` puts each label above its value. */
  orientation?: 'horizontal' | 'vertical'
}

/** What a record consists of: pairs of a `PropertyTerm` and its `PropertyDetail`. */
export function PropertyList({ orientation = 'horizontal', style, ...others }: PropertyListProps) {
  // `iconSlots` sets its variables here once, and they are inherited by all terms and details.
  return <dl {...others} {...stylex.props(styles.list, iconSlots, styles[orientation], style)} />
}

export function PropertyTerm({ style, ...others }: Styled<ComponentPropsWithRef<'dt'>>) {
  return <dt {...others} {...stylex.props(typographyStyles.body3, styles.term, style)} />
}

export function PropertyDetail({ style, ...others }: Styled<ComponentPropsWithRef<'dd'>>) {
  return <dd {...others} {...stylex.props(typographyStyles.body2, styles.detail, style)} />
}

/**
 * The 0 in `minmax(0, 1fr)` lets a long value become narrower than its content instead of widening
 * the grid. `minHeight` keeps a row of plain text as high as one with a small control.
 */
const styles = stylex.create({
  list: { display: 'grid', alignItems: 'center', margin: 0 },
  horizontal: { gridTemplateColumns: '88px minmax(0, 1fr)', columnGap: spacing.md, rowGap: spacing.xs },
  vertical: { gridTemplateColumns: 'minmax(0, 1fr)', rowGap: spacing.half },
  term: { display: 'flex', alignItems: 'center', gap: spacing.xs, color: colors.textTertiary },
  detail: {
    display: 'flex',
    alignItems: 'center',
    minWidth: 0,
    minHeight: sizes.controlSm,
    margin: 0,
    color: colors.textPrimary,
  },
})
