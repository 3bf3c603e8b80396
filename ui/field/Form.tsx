import { useState } from 'react'
import { flushSync } from 'react-dom'
import { Form as BaseForm } from '@base-ui/react/form'
import * as stylex from '@stylexjs/stylex'
import type { Styled } from '../scales.ts'
import { SendingContext } from './sending.ts'

export type FormProps<Values extends Record<string, unknown> = Record<string, unknown>> = Styled<
  BaseForm.Props<Values>
> & { sending?: boolean }

/**
 * Checks its fields on submit, focuses the first invalid one, and calls `onFormSubmit` only when all are valid. `errors`
 * holds the service's messages by field name; each leaves when its field changes, and all when the form is sent again.
 */
export function Form<Values extends Record<string, unknown> = Record<string, unknown>>({
  errors,
  sending = false,
  style,
  ...others
}: FormProps<Values>) {
  const { shown, dismiss } = useDismissibleErrors(errors)
  return (
    <SendingContext value={sending}>
      <BaseForm
        {...others}
        aria-busy={sending}
        errors={shown}
        // What the service refused before may be right by now, and the form would keep it back.
        onSubmitCapture={() => flushSync(dismiss)}
        {...stylex.props(style)}
      />
    </SendingContext>
  )
}

type Errors = BaseForm.Props['errors']

/**
 * The same object for as long as the messages are the same. Callers build theirs on every render, and each new object
 * would bring back the messages of fields that have changed since.
 */
function useDismissibleErrors(errors: Errors) {
  const [state, setState] = useState({ errors, isDismissed: false })
  if (errors !== state.errors && JSON.stringify(errors) !== JSON.stringify(state.errors)) {
    setState({ errors, isDismissed: false })
  }
  return {
    shown: state.isDismissed ? undefined : state.errors,
    dismiss: () => setState((known) => ({ ...known, isDismissed: true })),
  }
}
