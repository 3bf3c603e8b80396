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
  const handleClick = (event: MouseEvent) => {
    const isStray = event.detail > 1 && last?.isConnected === false
    last = (event.target as Element).closest(`${BUTTON}, ${ITEM}`)
    if (!isStray) return
    event.preventDefault()
    event.stopImmediatePropagation()
  }
  window.addEventListener('click', handleClick, { signal, capture: true })
  return () => listening.abort()
}
