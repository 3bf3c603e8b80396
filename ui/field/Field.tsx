/*
 * Wraps Base UI's field parts with the styles of this design, while Base UI ties label, control,
 * description and error to each other. In each part the styles are spread after the caller's
 * props. `FieldLabel` adds behaviour of its own: a press on it also leads into a formatted text,
 * which a native label can't focus.
 */
import type { ComponentPropsWithRef, MouseEvent } from 'react'
import { Field as BaseField } from '@base-ui/react/field'
import * as stylex from '@stylexjs/stylex'
import { goOnIn } from '../focus/goOnIn.ts'
import { typographyStyles, type Styled } from '../scales.ts'
import { colors, spacing } from '../tokens.stylex'

export type FieldProps = Styled<BaseField.Root.Props>

/** A label, a control, a help text and an error message around one named value of a form. */
export function Field({ style, ...others }: FieldProps) {
  return <BaseField.Root {...others} {...stylex.props(styles.field, style)} />
}

/**
 * `required` here draws the asterisk and nothing more; the control needs its own `required` to be
 * checked.
 */
export type FieldLabelProps = Styled<BaseField.Label.Props> & { required?: boolean }

/** The browser itself only knows fields of one kind of text. */
function goToText({ currentTarget }: MouseEvent<HTMLElement>) {
  // Looks among everything inside the label's parent and takes the first editable text, so label
  // and editor have to share that parent. For a plain input nothing is found, and the label's
  // usual behaviour does the work.
  const text = currentTarget.parentElement!.querySelector<HTMLElement>('[contenteditable=true]')
  if (text) goOnIn(text)
}

/**
 * `onClick` stands before `others`, so a caller's own handler replaces the jump into the text. The
 * asterisk is hidden from screen readers, which keeps the field's name 'Name' and not 'Name *'.
 */
export function FieldLabel({ required = false, style, children, ...others }: FieldLabelProps) {
  return (
    <BaseField.Label onClick={goToText} {...others} {...stylex.props(typographyStyles.label1, styles.label, style)}>
      {children}
      {required && (
        <span aria-hidden="true" {...stylex.props(styles.asterisk)}>
          *
        </span>
      )}
    </BaseField.Label>
  )
}

/**
 * Stacks whole fields, with a wider gap than the one between the parts of a single field.
 */
export type FieldGroupProps = Styled<ComponentPropsWithRef<'div'>>

export function FieldGroup({ style, ...others }: FieldGroupProps) {
  return <div {...others} {...stylex.props(styles.group, style)} />
}

export type FieldDescriptionProps = Styled<BaseField.Description.Props>

export function FieldDescription({ style, ...others }: FieldDescriptionProps) {
  return <BaseField.Description {...others} {...stylex.props(typographyStyles.body3, styles.description, style)} />
}

export type FieldErrorProps = Styled<BaseField.Error.Props>

/** Shows the field's validation message, or its own children while the field is invalid. */
export function FieldError({ style, ...others }: FieldErrorProps) {
  return <BaseField.Error {...others} {...stylex.props(typographyStyles.body3, styles.error, style)} />
}

/**
 * The label starts at the left and is no wider than its text, so a press on the empty space beside
 * it isn't a press on the label.
 */
const styles = stylex.create({
  field: { display: 'flex', flexDirection: 'column', gap: spacing.xs, minWidth: 0 },
  label: {
    display: 'inline-flex',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: spacing.half,
    color: colors.textPrimary,
    cursor: { default: 'default', ':is([data-disabled])': 'not-allowed' },
    userSelect: 'none',
  },
  asterisk: { color: colors.danger },
  group: { display: 'flex', flexDirection: 'column', gap: spacing.lg },
  description: { color: colors.textTertiary },
  error: { display: 'flex', gap: spacing.xs, color: colors.danger },
})
