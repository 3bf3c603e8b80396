import type { FocusEvent } from 'react'

/** A window that loses the focus takes it from its fields too, and gives it back to them. */
let leftWithWindow: EventTarget | null = null

/** For a field whose old text is replaced by what is typed next, but not what somebody was typing when the window was left. */
export const selectOnEntry = {
  onFocus({ currentTarget }: FocusEvent<HTMLInputElement>) {
    if (currentTarget !== leftWithWindow) currentTarget.select()
    leftWithWindow = null
  },
  onBlur({ currentTarget }: FocusEvent<HTMLInputElement>) {
    leftWithWindow = document.hasFocus() ? null : currentTarget
  },
}
