import { createContext, use, useRef, useState } from 'react'
import { isWriting } from '~/ui/focus/keyPlaces.ts'
import { getApiFieldErrors } from '../errors/fieldErrors.ts'
import { useFailureToast } from '../errors/useFailureToast.ts'

/** One opening of the dialog around a request: a later one is none of its business. */
export const DialogOpeningContext = createContext<{
  open: boolean
  isOpen: () => boolean
  close: () => void
} | null>(null)

export interface DialogRequestOptions<Answer, Choice = void> {
  /** Sends the request: the mutation's `mutateAsync`. `choice` is what `submit` was given, if a press chooses something. */
  send: (choice: Choice) => Promise<Answer>
  /** "Couldn't …" */
  failureTitle: string
  /** The body's fields that the dialog shows. A refusal that names only others becomes a toast. */
  fields?: readonly string[]
  /** What must follow: it happens after the dialog has closed, and also when the user has closed it before the answer. */
  onSuccess?: (answer: Answer) => void
  /** Goes to what the answer leads to, unless the user has gone on to another page or text before it came. */
  leadOn?: (answer: Answer) => void
  /** Takes a failure for itself by returning true, as the `handleError` of `useReauthentication` does. */
  onError?: (error: unknown) => boolean
}

export interface DialogRequest<Choice = void> {
  /** Does nothing while a request runs. */
  submit: (choice: Choice) => Promise<void>
  isPending: boolean
  /** For the form: the service's messages by field. */
  errors: Record<string, string | string[]> | undefined
}

/**
 * The request of a create, edit, rename or delete dialog. Use it inside a `RequestDialog`, with a `RequestForm`; a plain
 * question with one answer is a `ConfirmDialog`.
 */
export function useDialogRequest<Answer, Choice = void>(
  options: DialogRequestOptions<Answer, Choice>,
): DialogRequest<Choice> {
  const { fields = [] } = options
  const dialog = use(DialogOpeningContext)
  const showFailure = useFailureToast()
  const [isPending, setPending] = useState(false)
  const [errors, setErrors] = useState<DialogRequest['errors']>()
  // The state is a render late for a second press.
  const running = useRef(false)

  const readFieldErrors = (error: unknown) => {
    const shown = Object.entries(getApiFieldErrors(error) ?? {}).filter(([name]) => fields.includes(name))
    return shown.length > 0 ? Object.fromEntries(shown) : undefined
  }

  async function submit(choice: Choice): Promise<void> {
    if (running.current) return
    running.current = true
    setPending(true)
    setErrors(undefined)
    const { pathname } = window.location
    const end = () => {
      running.current = false
      setPending(false)
    }
    let answer: Answer
    try {
      answer = await options.send(choice)
    } catch (error) {
      end()
      if (options.onError?.(error)) return
      // Nobody reads them once the dialog is closed.
      const fieldErrors = dialog?.isOpen() === false ? undefined : readFieldErrors(error)
      if (fieldErrors) setErrors(fieldErrors)
      else showFailure(options.failureTitle, error)
      return
    }
    const isWaiting = pathname === window.location.pathname && (dialog?.isOpen() !== false || !isWriting())
    // A dialog that fades away still takes a second press: its request stays the only one.
    if (dialog) dialog.close()
    else end()
    options.onSuccess?.(answer)
    if (isWaiting) options.leadOn?.(answer)
  }

  return { submit, isPending, errors }
}
