/**
 * Does something at once, or when the mouse is released: what changes the page during a press can move the pressed button
 * away from the pointer, and it would do nothing.
 */
export function afterPress(act: () => void): void {
  if (!document.querySelector(':active')) return act()
  const waiting = new AbortController()
  const end = () => {
    waiting.abort()
    act()
  }
  for (const event of ['pointerup', 'pointercancel']) {
    window.addEventListener(event, end, { signal: waiting.signal, capture: true })
  }
}
