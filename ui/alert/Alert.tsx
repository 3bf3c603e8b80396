/*
 * Draws a bordered notice with an optional icon beside a column of text. `Alert` lays out the icon
 * and the column, and the title, description and actions are styled boxes meant as its children.
 * They share no state or context: the variant reaches only the border and the icon, while the text
 * keeps its own colours.
 */
import type { ComponentPropsWithRef } from 'react'
import * as stylex from '@stylexjs/stylex'
import type { IconGlyph } from '../icon.ts'
import { iconSizeStyles, typographyStyles, type Styled } from '../scales.ts'
import { colors, radii, spacing } from '../tokens.stylex'

/**
 * Without `variant` the notice is neutral, and without `Icon` the text column takes the whole
 * width.
 */
export type AlertProps = Styled<ComponentPropsWithRef<'div'>> & {
  variant?: 'neutral' | 'info' | 'success' | 'warning' | 'danger'
  Icon?: IconGlyph
}

/** A notice inside a page or a dialog. */
export function Alert({ variant = 'neutral', Icon, style, children, ...others }: AlertProps) {
  // The order of the spreads matters. `role` comes first, so a caller can pass another one, such
  // as `note` for text that should not interrupt. `style` comes last within `stylex.props`, so it
  // wins over the variant's border colour.
  return (
    <div role="alert" {...others} {...stylex.props(styles.alert, borderStyles[variant], style)}>
      {Icon && <Icon aria-hidden {...stylex.props(iconSizeStyles.lg, styles.icon, iconStyles[variant])} />}
      <div {...stylex.props(typographyStyles.body2, styles.content)}>{children}</div>
    </div>
  )
}

export function AlertTitle({ style, ...others }: Styled<ComponentPropsWithRef<'div'>>) {
  return <div {...others} {...stylex.props(typographyStyles.label2, styles.title, style)} />
}

export function AlertDescription({ style, ...others }: Styled<ComponentPropsWithRef<'div'>>) {
  return <div {...others} {...stylex.props(typographyStyles.body2, styles.description, style)} />
}

export function AlertActions({ style, ...others }: Styled<ComponentPropsWithRef<'div'>>) {
  return <div {...others} {...stylex.props(styles.actions, style)} />
}

/**
 * `minWidth: 0` lets the text column become narrower than its longest word, and `overflowWrap`
 * then breaks that word. Without the two, a long address would push past the border.
 */
const styles = stylex.create({
  alert: {
    display: 'flex',
    alignItems: 'flex-start',
    gap: spacing.lg,
    width: '100%',
    padding: spacing.lg,
    borderWidth: 1,
    borderStyle: 'solid',
    borderRadius: radii.lg,
    backgroundColor: colors.bgBase,
  },
  icon: { marginTop: 2 },
  content: {
    display: 'flex',
    flexDirection: 'column',
    flexGrow: 1,
    flexShrink: 1,
    gap: spacing.xs,
    minWidth: 0,
    overflowWrap: 'anywhere',
    color: colors.textPrimary,
  },
  title: { color: colors.textPrimary },
  description: { color: colors.textSecondary },
  actions: {
    display: 'flex',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: spacing.md,
    rowGap: spacing.sm,
    marginTop: spacing.sm,
  },
})

/**
 * Holds only the colour; width and line style come from `styles.alert`. A new variant needs a key
 * here and in `iconStyles`, because both are looked up by the same name.
 */
const borderStyles = stylex.create({
  neutral: { borderColor: colors.borderStrong },
  info: { borderColor: colors.info },
  success: { borderColor: colors.success },
  warning: { borderColor: colors.warning },
  danger: { borderColor: colors.danger },
})

const iconStyles = stylex.create({
  neutral: { color: colors.textTertiary },
  info: { color: colors.info },
  success: { color: colors.success },
  warning: { color: colors.warning },
  danger: { color: colors.danger },
})
