import type { KeyboardEvent } from 'react'

/** Opens the picker of a task's row or card whose letter is pressed while anything in it has the focus. */
export function openPickerByKey(event: KeyboardEvent<HTMLElement>): void {
  const { key, target, currentTarget } = event
  if (event.ctrlKey || event.metaKey || event.altKey || event.nativeEvent.isComposing) return
  // What is typed into an open picker rises to here too.
  if (!/^[a-z]$/i.test(key) || !currentTarget.contains(target as Node)) return
  const button = currentTarget.querySelector<HTMLElement>(`[data-key="${key.toUpperCase()}"] button`)
  if (!button) return
  event.preventDefault()
  button.focus()
  button.click()
}
