/*
 * Renders a plain text input that takes its type style from a variant and its width from the
 * element around it. Caller props are spread after the defaults, so `type` and `autoComplete` can
 * be replaced. The change handler and the styles come after them, so both callbacks stay wired
 * whatever is passed.
 */
import type { ComponentPropsWithRef } from 'react'
import * as stylex from '@stylexjs/stylex'
import { typographyStyles, type Styled, type TypographyVariant } from '../scales.ts'
import { colors } from '../tokens.stylex'

export type BareInputProps = Styled<ComponentPropsWithRef<'input'>> & {
  variant?: TypographyVariant
  onValueChange?: (text: string) => void
}

/** One line of text without a frame, which looks like the text around it. */
export function BareInput({ variant = 'body2', onValueChange, onChange, style, ...others }: BareInputProps) {
  return (
    <input
      type="text"
      autoComplete="off"
      {...others}
      onChange={(event) => {
        // `onChange` runs first with the whole event; `onValueChange` then gets the text as it
        // stands in the element.
        onChange?.(event)
        onValueChange?.(event.currentTarget.value)
      }}
      {...stylex.props(typographyStyles[variant], styles.input, style)}
    />
  )
}

const styles = stylex.create({
  input: {
    boxSizing: 'border-box',
    width: '100%',
    minWidth: 0,
    padding: 0,
    borderWidth: 0,
    backgroundColor: 'transparent',
    color: colors.textPrimary,
    outline: 'none',
    textOverflow: 'ellipsis',
    '::placeholder': { color: colors.textPlaceholder },
  },
})
