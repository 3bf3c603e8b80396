import { BUTTON } from './controls.ts'
import { ITEM } from './moveAmongItems.ts'

/**
 * The second press of a double click is for what the first has removed or left, and not for what is under the pointer by
 * then, such as the "Approve" of the next request. For a whole window.
 */
export function stopStrayClicks(): () => void {
  const listening = new AbortController()
  const { signal } = listening
  let last: Element | null = null
  let isStray = false
  const handle = (event: MouseEvent) => {
    const { type, target, detail } = event
    if (type === 'mousedown') isStray = detail > 1 && last?.isConnected === false
    else last = (target as Element).closest(`${BUTTON}, ${ITEM}`)
    if (!isStray || detail < 2) return
    // Nor does it take the focus, or select a text.
    event.preventDefault()
    event.stopImmediatePropagation()
  }
  window.addEventListener('mousedown', handle, { signal, capture: true })
  window.addEventListener('click', handle, { signal, capture: true })
  return () => listening.abort()
}
