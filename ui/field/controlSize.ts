/*
 * Maps one size name to height, corners, side padding, text and icon size, so that a control can
 * take them all from a single prop.
 */
import * as stylex from '@stylexjs/stylex'
import type { IconSize, TypographyVariant } from '../scales.ts'
import { radii, sizes, spacing } from '../tokens.stylex'

export type ControlSize = 'sm' | 'md' | 'lg'

/** The sizes that all field-like controls share, so that they line up in a row. */
export const controlSizeStyles = stylex.create({
  sm: { height: sizes.controlSm, borderRadius: radii.md },
  md: { height: sizes.controlMd, borderRadius: radii.md },
  lg: { height: sizes.controlLg, borderRadius: radii.lg },
})

/**
 * Kept apart from the heights, for controls that need those without this padding.
 */
export const controlPaddingStyles = stylex.create({
  sm: { paddingInline: spacing.md },
  md: { paddingInline: spacing.lg },
  lg: { paddingInline: spacing.lg },
})

/**
 * As a `Record`, it won't compile when a new size has no entry.
 */
export const CONTROL_TYPE: Record<ControlSize, TypographyVariant> = { sm: 'body2', md: 'body2', lg: 'body1' }
export const CONTROL_ICON: Record<ControlSize, IconSize> = { sm: 'sm', md: 'md', lg: 'lg' }
