import { BUTTON } from './controls.ts'
import { TEXT } from './keyPlaces.ts'

/**
 * Held down, Enter presses once: else it would press what has the focus next, too. And a double click presses nothing else
 * than the first of its clicks, which may have brought another button under the mouse. For a whole window.
 */
export function pressOnce(): () => void {
  const listening = new AbortController()
  const options = { signal: listening.signal, capture: true }
  const stop = (event: Event) => {
    event.preventDefault()
    event.stopImmediatePropagation()
  }
  let pressedIn: EventTarget | null = null
  const handleKey = (event: KeyboardEvent) => {
    const { key, repeat, target } = event
    if (!repeat) pressedIn = target
    if (key === 'Enter' && repeat && !(target === pressedIn && (target as Element).matches(TEXT))) stop(event)
  }
  let clicked: Element | null = null
  const handleClick = (event: MouseEvent) => {
    const button = (event.target as Element).closest(BUTTON)
    if (event.detail === 1) clicked = button
    else if (event.detail > 1 && button && button !== clicked) stop(event)
  }
  window.addEventListener('keydown', handleKey, options)
  window.addEventListener('click', handleClick, options)
  return () => listening.abort()
}
