import type { KeyboardEvent } from 'react'
import { isPlain } from '~/ui/focus/keyPlaces.ts'

/** Opens the picker of a task's row or card whose letter is pressed while anything in it has the focus. */
export function openPickerByKey(event: KeyboardEvent<HTMLElement>): void {
  const { key, target, currentTarget } = event
  if (!isPlain(event) || event.nativeEvent.isComposing) return
  // What is typed into an open picker rises to here too.
  if (!/^[a-z]$/i.test(key) || !currentTarget.contains(target as Node)) return
  const field = currentTarget.querySelector<HTMLElement>(`[data-key="${key.toUpperCase()}"]`)
  const button = field?.querySelector<HTMLElement>('button')
  if (!field || !button) return
  event.preventDefault()
  button.focus()
  button.click()
  returnFocus(field, target as HTMLElement)
}

/** A picker that closes gives the focus to its button. It goes on to where the letter was pressed. */
function returnFocus(field: HTMLElement, origin: HTMLElement): void {
  const waiting = new AbortController()
  const isInPopup = (element: Element) =>
    element.closest('[data-base-ui-portal]') !== field.closest('[data-base-ui-portal]')
  let hadFocus = false
  const passOn = ({ target }: FocusEvent) => {
    const isPicker = isInPopup(target as Element)
    hadFocus ||= isPicker
    // The row or the picker's own button may have it for a moment before the open picker takes it.
    const isOpening = !hadFocus && (target as Element).ariaExpanded === 'true'
    if (target === origin || isOpening || isPicker) return
    waiting.abort()
    if (field.contains(target as Node)) origin.focus()
  }
  document.addEventListener('focusin', passOn, { signal: waiting.signal })
}
