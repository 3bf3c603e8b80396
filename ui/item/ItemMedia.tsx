/*
 * Gives the icon, avatar or image at the start of an item a box of fixed size that doesn't shrink,
 * so long text beside it can't squeeze it.
 */
import type { ComponentPropsWithRef } from 'react'
import * as stylex from '@stylexjs/stylex'
import type { Styled } from '../scales.ts'
import { colors, iconSizes, radii } from '../tokens.stylex'

export type ItemMediaProps = Styled<ComponentPropsWithRef<'div'>> & {
  variant?: 'icon' | 'avatar' | 'image'
}

export function ItemMedia({ variant = 'icon', style, ...others }: ItemMediaProps) {
  // `data-variant` comes before the caller's props, which may replace it; the styles come after
  // them.
  return <div data-variant={variant} {...others} {...stylex.props(styles.base, styles[variant], style)} />
}

/**
 * Only `image` clips what is larger than its box, to keep the rounded corners.
 */
const styles = stylex.create({
  base: {
    display: 'inline-flex',
    alignItems: 'center',
    justifyContent: 'center',
    flexShrink: 0,
    color: colors.textTertiary,
  },
  // Glyphs without a size of their own are as large as the font.
  icon: { width: iconSizes.lg, height: iconSizes.lg, fontSize: iconSizes.lg },
  avatar: { width: iconSizes.xl, height: iconSizes.xl },
  image: { width: 40, height: 40, overflow: 'hidden', borderRadius: radii.md, backgroundColor: colors.bgSubtle },
})
