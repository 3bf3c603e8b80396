/*
 * A multi-line text control for a Base UI field: `Field.Control` gets the value, name and ref, and
 * the native element it renders gets the remaining props. States show as attributes or browser
 * states, which the styles read. Of the styles, a later one wins: type, base, variant, growth,
 * then the caller's own.
 */
import type { ComponentPropsWithRef } from 'react'
import { Field } from '@base-ui/react/field'
import * as stylex from '@stylexjs/stylex'
import { typographyStyles, type Styled } from '../scales.ts'
import { colors, motion, radii, shadows, spacing } from '../tokens.stylex'
import { useReadOnly } from './sending.ts'
import { useCaretAtEnd } from './useCaretAtEnd.ts'

export type TextareaProps = Styled<ComponentPropsWithRef<'textarea'>> & {
  variant?: 'outline' | 'transparent' | 'ghost'
  /**
   * Chooses only the typography; the padding belongs to the variant.
   */
  size?: 'md' | 'lg'
  /** Grows and shrinks with its text, from `rows` lines on. */
  autoResize?: boolean
  /**
   * When false, the attributes are left out altogether: the styles ask only whether `data-invalid`
   * is there, so even a value of "false" would look like an error.
   */
  invalid?: boolean
  onValueChange?: (text: string) => void
}

export function Textarea(props: TextareaProps) {
  const {
    variant = 'outline',
    size = 'md',
    autoResize = false,
    invalid = false,
    rows = 4,
    value,
    defaultValue,
    disabled,
    name,
    id,
    autoFocus,
    onChange,
    onValueChange,
    readOnly,
    style,
    ...others
  } = props
  const area = useCaretAtEnd()
  // Being controlled depends on `value` being passed, not on what it holds: null or undefined then
  // shows as an empty text, and React doesn't take the field for an uncontrolled one.
  // `defaultValue` counts only without `value`.
  return (
    <Field.Control
      ref={area}
      {...{ disabled, name, id, autoFocus }}
      {...('value' in props ? { value: value ?? '' } : { defaultValue })}
      render={
        <textarea
          {...others}
          rows={rows}
          readOnly={useReadOnly(readOnly)}
          {...(invalid && { 'aria-invalid': true, 'data-invalid': '' })}
          onChange={(event) => {
            onChange?.(event)
            // Read after `onChange` has run: the text that the element holds by then.
            onValueChange?.(event.currentTarget.value)
          }}
        />
      }
      {...stylex.props(
        typographyStyles[size === 'lg' ? 'body1' : 'body2'],
        styles.base,
        variantStyles[variant],
        autoResize && styles.autoResize(rows),
        style,
      )}
    />
  )
}

const invalidField = ':is([data-invalid])'

/**
 * The box includes padding and borders, so a least height in rows has to add them as
 * `--textarea-frame`. With lines of 20px, two rows make 2 × 20 + 14 = 54px: `ghost` may shrink to
 * that, while `outline` stays at its 72px.
 */
const styles = stylex.create({
  base: {
    display: 'block',
    boxSizing: 'border-box',
    width: '100%',
    borderStyle: 'solid',
    borderRadius: radii.md,
    outline: 'none',
    cursor: { default: 'text', ':disabled': 'not-allowed' },
    '::placeholder': { color: colors.textPlaceholder },
    transitionProperty: 'background-color, border-color, box-shadow',
    transitionDuration: motion.durationFast,
    transitionTimingFunction: motion.easingOut,
  },
  // The element's own `rows` has no say while its height follows the text.
  autoResize: (rows: number) => ({
    fieldSizing: 'content',
    resize: 'none',
    minHeight: `max(var(--textarea-least, 0px), ${rows}lh + var(--textarea-frame))`,
  }),
})

/**
 * Hover colours sit in variables that are only the default of a property, so hovering can't cover
 * those for focus or errors. Whoever changes block padding or border width has to adapt
 * `--textarea-frame`.
 */
const variantStyles = stylex.create({
  outline: {
    '--textarea-frame': '14px',
    '--textarea-border': {
      default: colors.border,
      ':hover': { default: colors.borderStrong, ':disabled': colors.border },
    },
    '--textarea-least': '72px',
    minHeight: 'var(--textarea-least)',
    resize: 'vertical',
    paddingBlock: spacing.sm,
    paddingInline: spacing.lg,
    borderWidth: 1,
    borderColor: {
      default: 'var(--textarea-border)',
      ':focus-visible': { default: colors.brand, [invalidField]: colors.danger },
      [invalidField]: colors.danger,
    },
    backgroundColor: { default: colors.bgBase, ':disabled': colors.bgMuted },
    color: colors.textPrimary,
    opacity: { default: 1, ':disabled': 0.7 },
    boxShadow: {
      default: shadows.shadowXs,
      ':focus-visible': { default: shadows.shadowFocus, [invalidField]: shadows.shadowFocusDanger },
    },
  },
  transparent: {
    '--textarea-frame': '0px',
    resize: 'none',
    padding: 0,
    borderWidth: 0,
    borderRadius: 0,
    backgroundColor: 'transparent',
    color: 'inherit',
  },
  ghost: {
    '--textarea-frame': '14px',
    '--textarea-fill': { default: 'transparent', ':hover': colors.bgHover },
    resize: 'none',
    paddingBlock: spacing.sm,
    paddingInline: spacing.md,
    borderWidth: 1,
    borderColor: { default: 'transparent', [invalidField]: colors.danger },
    backgroundColor: { default: 'var(--textarea-fill)', ':focus': colors.bgSubtle, ':disabled': 'transparent' },
    color: colors.textSecondary,
    boxShadow: {
      default: 'none',
      ':focus-visible': { default: shadows.shadowFocus, [invalidField]: shadows.shadowFocusDanger },
    },
  },
})
