import { TEXT } from './keyPlaces.ts'

/** Held down, Enter presses once: else it would press what has the focus next, too. For a whole window. */
export function pressOnce(): () => void {
  let pressedIn: EventTarget | null = null
  const handle = (event: KeyboardEvent) => {
    const { key, repeat, target } = event
    if (!repeat) pressedIn = target
    if (key !== 'Enter' || !repeat || (target === pressedIn && (target as Element).matches(TEXT))) return
    event.preventDefault()
    event.stopImmediatePropagation()
  }
  window.addEventListener('keydown', handle, { capture: true })
  return () => window.removeEventListener('keydown', handle, { capture: true })
}
