/*
 * Draws a native label with its text and, for a required field, an asterisk that `aria-hidden`
 * keeps from assistive technology. The caller's `style` is merged last, so it wins over the
 * label's own.
 */
import type { ComponentPropsWithRef } from 'react'
import * as stylex from '@stylexjs/stylex'
import { typographyStyles, type Styled } from '../scales.ts'
import { colors, spacing } from '../tokens.stylex'

export type LabelProps = Styled<ComponentPropsWithRef<'label'>> & { required?: boolean }

/**
 * `required` is taken out of the props here, so it draws the mark but doesn't reach the label
 * element.
 */
export function Label({ required = false, style, children, ...others }: LabelProps) {
  return (
    <label {...others} {...stylex.props(typographyStyles.label2, styles.label, style)}>
      {children}
      {required && (
        <span aria-hidden {...stylex.props(styles.mark)}>
          *
        </span>
      )}
    </label>
  )
}

const styles = stylex.create({
  label: {
    display: 'inline-flex',
    alignItems: 'center',
    gap: spacing.sm,
    color: colors.textPrimary,
    cursor: 'default',
    userSelect: 'none',
  },
  mark: { color: colors.danger },
})
