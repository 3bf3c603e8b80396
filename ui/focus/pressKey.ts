import { FIELD, isText } from './keyPlaces.ts'
import { leaveField } from './leaveField.ts'

/** Ctrl+Enter: sends a text in which Enter begins a new line. */
export const SEND = 'Send'

/**
 * Presses a key where the focus is. One of ours moves, types and presses nothing by itself, as one of the user's does where
 * nobody takes it. False if nobody had a use for it.
 */
export function pressKey(key: string): boolean {
  const target = document.activeElement as HTMLElement
  const pressed = key === SEND ? { key: 'Enter', ctrlKey: true } : { key }
  const keyCode = pressed.key === 'Enter' ? 13 : 0
  const event = new KeyboardEvent('keydown', { ...pressed, keyCode, bubbles: true, cancelable: true })
  if (!target.dispatchEvent(event)) return true
  // Who has heard it may have moved the focus: lists lead to their end before Tab.
  const place = document.activeElement as HTMLElement
  if (key === 'Tab') leaveField(place)
  else if (target.matches('a, button') && (key === 'Enter' || key === ' ')) target.click()
  else if (isText(key) && place.matches(FIELD)) document.execCommand('insertText', false, key)
  else if (target instanceof HTMLInputElement) target.form?.querySelector<HTMLElement>('[type=submit]')?.click()
  else return false
  return true
}
