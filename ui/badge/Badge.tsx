/*
 * Renders a pill with an optional icon at either end and a spinner while loading. The appearance
 * picks one of three colour tables and the variant a row in it; the caller's style comes last and
 * so wins.
 */
import type { ComponentPropsWithRef } from 'react'
import { SparkleIcon } from '@phosphor-icons/react/Sparkle'
import * as stylex from '@stylexjs/stylex'
import type { IconGlyph } from '../icon.ts'
import { iconSizeStyles, typographyStyles, type Styled } from '../scales.ts'
import { Spinner } from '../spinner/Spinner.tsx'
import { colors, iconSizes, radii, spacing } from '../tokens.stylex'
import { appearanceStyles, outlineStyles, solidStyles, subtleStyles } from './look.ts'

/**
 * The tables have no row for ai: it borrows the neutral one and stands out by its sparkle.
 */
export type BadgeVariant = keyof typeof subtleStyles | 'ai'
export type BadgeAppearance = keyof typeof VARIANT_STYLES

export type BadgeProps = Styled<ComponentPropsWithRef<'span'>> & {
  variant?: BadgeVariant
  appearance?: BadgeAppearance
  size?: 'sm' | 'md'
  Icon?: IconGlyph
  IconEnd?: IconGlyph
  /**
   * The spinner replaces the leading icon alone; IconEnd stays.
   */
  loading?: boolean
}

/**
 * Solid with danger gives solidStyles.danger, and outline with ai gives outlineStyles.neutral.
 */
const VARIANT_STYLES = { subtle: subtleStyles, solid: solidStyles, outline: outlineStyles }

/** A small pill for a status, a count or a label. */
export function Badge({
  variant = 'neutral',
  appearance = 'subtle',
  size = 'md',
  Icon,
  IconEnd,
  loading,
  style,
  children,
  ...others
}: BadgeProps) {
  const isAi = variant === 'ai'
  const LeadingIcon = Icon ?? (isAi ? SparkleIcon : undefined)
  // True for the built-in sparkle alone, which is filled and, except on solid, gets the ai colour.
  // An icon from the caller gets neither.
  const isMark = isAi && !Icon
  return (
    <span
      {...others}
      {...stylex.props(
        typographyStyles[size === 'sm' ? 'caption' : 'label3'],
        styles.badge,
        styles[size],
        appearance === 'outline' && appearanceStyles.outline,
        VARIANT_STYLES[appearance][isAi ? 'neutral' : variant],
        style,
      )}
    >
      {loading ? (
        <Spinner aria-hidden width={iconSizes.sm} height={iconSizes.sm} />
      ) : (
        LeadingIcon && (
          <LeadingIcon
            aria-hidden
            weight={isMark ? 'fill' : undefined}
            {...stylex.props(iconSizeStyles.sm, isMark && appearance !== 'solid' && styles.aiMark)}
          />
        )
      )}
      {children}
      {IconEnd && <IconEnd aria-hidden {...stylex.props(iconSizeStyles.sm)} />}
    </span>
  )
}

/**
 * The box counts its 1 px border in, so the least heights are 16 and 22 px overall. In sm the
 * least width equals the least height, which keeps a single digit from making a pill narrower than
 * it is high.
 */
const styles = stylex.create({
  badge: {
    display: 'inline-flex',
    alignItems: 'center',
    flexShrink: 0,
    gap: spacing.xs,
    boxSizing: 'border-box',
    width: 'fit-content',
    overflow: 'hidden',
    whiteSpace: 'nowrap',
    userSelect: 'none',
    borderWidth: 1,
    borderStyle: 'solid',
    borderRadius: radii.full,
  },
  sm: { justifyContent: 'center', minWidth: 16, minHeight: 16, paddingBlock: 0, paddingInline: spacing.xs },
  md: { minHeight: 22, paddingBlock: 2, paddingInline: spacing.md },
  aiMark: { color: colors.ai },
})
