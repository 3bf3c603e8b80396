import { useEffect, useLayoutEffect, useRef, type KeyboardEvent } from 'react'
import { leaveField } from '../focus/leaveField.ts'

const LIST_KEYS = ['ArrowDown', 'ArrowUp', 'Enter']
const MODIFIERS = ['Shift', 'Control', 'Alt', 'Meta', 'CapsLock']

/** A list marks its first match, and the next one after a key, some frames after it has been drawn. */
const TIME_TO_MARK = 3

const nextFrame = () => new Promise(requestAnimationFrame)

/** A key of ours moves, types and presses nothing by itself, as one of the user's does where nobody takes it. */
function press(key: string): void {
  const target = document.activeElement as HTMLElement
  const event = new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true })
  if (!target.dispatchEvent(event)) return
  if (key === 'Tab') leaveField(target)
  else if (key.length === 1) document.execCommand('insertText', false, key)
  else if (key === 'Enter' && target.matches('a, button')) target.click()
}

/** Enter in a search without a match chooses nothing, and what follows it was typed for a list that is closed. */
const choosesNothing = () =>
  document.activeElement instanceof HTMLInputElement && !document.activeElement.hasAttribute('aria-activedescendant')

/** The next list, which one of the keys has opened, takes the focus once it is there. */
const isOpening = () => document.activeElement?.matches('button[aria-haspopup][aria-expanded=true]')

/**
 * Quick hands type a name, Enter and what comes next before the matches have arrived. For such a list: hand each `keydown`
 * over, and leave alone those for which the answer is true. They are pressed once it is ready, unless the text is changed.
 */
export function useEarlyKeys(isReady: boolean): (event: KeyboardEvent<HTMLElement>) => boolean {
  const waiting = useRef<string[]>([])
  const ready = useRef(isReady)
  useLayoutEffect(() => {
    ready.current = isReady
  })
  useEffect(() => {
    const keys = waiting.current
    return () => void (keys.length = 0)
  }, [])

  async function pressWaiting(keys: string[]): Promise<void> {
    let frames = 0
    while (keys.length > 0) {
      await nextFrame()
      frames = ready.current && !isOpening() ? frames + 1 : 0
      if (frames < TIME_TO_MARK || keys.length === 0) continue
      frames = 0
      if (keys[0] === 'Enter' && choosesNothing()) keys.length = 0
      else press(keys.shift()!)
    }
  }

  return (event) => {
    const { key, target, nativeEvent } = event
    // One that has waited.
    if (!nativeEvent.isTrusted || MODIFIERS.includes(key)) return false
    const keys = waiting.current
    const isPlain = !nativeEvent.isComposing && !event.ctrlKey && !event.metaKey && !event.altKey
    const isText = key.length === 1
    const isForList = LIST_KEYS.includes(key) || (isText && !(target instanceof HTMLInputElement))
    const isForNext = keys.includes('Enter') && (isText || (key === 'Tab' && !event.shiftKey))
    if (!isPlain || !(isForList || isForNext)) keys.length = 0
    else if (!isReady || keys.length > 0) {
      event.preventDefault()
      keys.push(key)
      if (keys.length === 1) void pressWaiting(keys)
      return true
    }
    return false
  }
}
