/*
 * Shows a value as an optional leading element and one line of text, which is cut off when too
 * long. The placeholder replaces the children while the value is empty.
 */
import type { ComponentPropsWithRef, ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import { isEmptyValue } from '../field/isEmptyValue.ts'
import type { Styled } from '../scales.ts'
import { truncateStyles } from '../text/truncate.ts'
import { colors, spacing } from '../tokens.stylex'

export type SelectValueProps = Styled<ComponentPropsWithRef<'span'>> & {
  value?: unknown
  /** Stands in place of the children while there is no value. */
  placeholder?: ReactNode
  leading?: ReactNode
}

/** The text of a value, for use in `renderValue`. */
export function SelectValue({ value, placeholder, leading, children, style, ...others }: SelectValueProps) {
  // Without a placeholder the children are shown even for an empty value.
  const empty = Boolean(placeholder) && isEmptyValue(value)
  const text = empty ? placeholder : children
  // A 0 counts as text and is drawn. With text present the leading element is hidden from
  // assistive technology; alone, it is left readable.
  const hasText = text !== undefined && text !== null && text !== false && text !== ''
  return (
    <span {...others} {...stylex.props(styles.value, style)}>
      {leading && (
        <span aria-hidden={hasText} {...stylex.props(styles.leading)}>
          {leading}
        </span>
      )}
      {hasText && <span {...stylex.props(truncateStyles.line, empty && styles.placeholder)}>{text}</span>}
    </span>
  )
}

/**
 * The gap and the leading width can be set from outside through the two variables, and fall back
 * to the values here.
 */
const styles = stylex.create({
  value: {
    display: 'flex',
    alignItems: 'center',
    gap: `var(--icon-gap, ${spacing.sm})`,
    maxWidth: '100%',
    minWidth: 0,
  },
  leading: {
    display: 'inline-flex',
    alignItems: 'center',
    justifyContent: 'center',
    flexShrink: 0,
    minWidth: 'var(--icon-slot, auto)',
  },
  placeholder: { color: colors.textPlaceholder },
})
