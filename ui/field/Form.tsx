import { useState } from 'react'
import { Form as BaseForm } from '@base-ui/react/form'
import * as stylex from '@stylexjs/stylex'
import type { Styled } from '../scales.ts'

export type FormProps<Values extends Record<string, unknown> = Record<string, unknown>> = Styled<BaseForm.Props<Values>>

/**
 * Checks its fields on submit, focuses the first invalid one, and calls `onFormSubmit` only when all are valid. `errors`
 * holds the service's messages by field name; each leaves when its field changes.
 */
export function Form<Values extends Record<string, unknown> = Record<string, unknown>>({
  errors,
  style,
  ...others
}: FormProps<Values>) {
  return <BaseForm {...others} errors={useSameErrors(errors)} {...stylex.props(style)} />
}

type Errors = BaseForm.Props['errors']

/**
 * The same object for as long as the messages are the same. Callers build theirs on every render, and each new object
 * would bring back the messages of fields that have changed since.
 */
function useSameErrors(errors: Errors): Errors {
  const [shown, setShown] = useState(errors)
  if (errors === shown || JSON.stringify(errors) === JSON.stringify(shown)) return shown
  setShown(errors)
  return errors
}
