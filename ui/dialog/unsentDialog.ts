import { createContext, use, useEffect, useState, type SyntheticEvent } from 'react'

/**
 * Told while a dialog holds something that was typed or chosen and not sent; the function that it gives is called once it
 * no longer does. The app keeps the page under it until then.
 */
export const UnsentDialogContext = createContext<() => () => void>(() => () => undefined)

/** Tells the dialog around whether closing it would lose something. */
export const MarkUnsentContext = createContext<(isUnsent: boolean) => void>(() => undefined)

/** For what is chosen in a dialog. What is typed in one it notices itself. */
export function useUnsentDialog(isUnsent: boolean): void {
  const mark = use(MarkUnsentContext)
  useEffect(() => mark(isUnsent), [mark, isUnsent])
}

/** Escape and a press beside it, which are too easily made, don't close what holds something unsent. */
export function useUnsentGuard(open: boolean | undefined) {
  const [isUnsent, setUnsent] = useState(false)
  if (open === false && isUnsent) setUnsent(false)
  const hold = use(UnsentDialogContext)
  useEffect(() => (isUnsent ? hold() : undefined), [isUnsent, hold])
  const staysOpen = ({ reason }: { reason: string }) =>
    isUnsent && (reason === 'outside-press' || reason === 'escape-key')
  return { setUnsent, staysOpen }
}

/** Words that only look for something. */
const SEARCH = '[type=search], [role=combobox]:not([data-own-words])'

/** React's events rise to the dialogs around one, where nothing was typed. */
const noted = new WeakSet<Event>()

/** The editor takes what is pasted or dropped without an `input` event. */
export function useTypingMark() {
  const mark = use(MarkUnsentContext)
  const note = (event: SyntheticEvent) => {
    if (noted.has(event.nativeEvent)) return
    noted.add(event.nativeEvent)
    if (!(event.target as Element).closest(SEARCH)) mark(true)
  }
  return { onInput: note, onPaste: note, onDrop: note }
}
