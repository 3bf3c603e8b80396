import { useEffect, useRef, type KeyboardEvent } from 'react'

const LIST_KEYS = ['ArrowDown', 'ArrowUp', 'Enter']

const nextFrame = () => new Promise(requestAnimationFrame)

/**
 * Quick hands type a name and Enter before its matches have arrived. For such a list: hand each `keydown` over, and leave
 * alone those for which the answer is true. They wait until the list is ready, and are pressed then, unless another text
 * is typed first.
 */
export function useEarlyKeys(isReady: boolean): (event: KeyboardEvent<HTMLElement>) => boolean {
  const waiting = useRef<string[]>([])

  useEffect(() => {
    const keys = waiting.current
    if (!isReady || keys.length === 0) return undefined
    let isLeft = false
    const press = async () => {
      // The list marks its first match once it has drawn it, and the next one after each key.
      await nextFrame()
      while (!isLeft && keys.length > 0) {
        await nextFrame()
        await nextFrame()
        const key = isLeft ? undefined : keys.shift()
        if (key) {
          document.activeElement?.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true }))
        }
      }
    }
    void press()
    return () => {
      isLeft = true
      waiting.current = []
    }
  }, [isReady])

  return (event) => {
    const { key, target, nativeEvent } = event
    // One that has waited.
    if (!nativeEvent.isTrusted) return false
    const isForList = LIST_KEYS.includes(key) || (key.length === 1 && !(target instanceof HTMLInputElement))
    const isPlain = !nativeEvent.isComposing && !event.ctrlKey && !event.metaKey && !event.altKey
    const keys = waiting.current
    if (!isForList || !isPlain) keys.length = 0
    else if (!isReady || keys.length > 0) {
      event.preventDefault()
      keys.push(key)
      return true
    }
    return false
  }
}
