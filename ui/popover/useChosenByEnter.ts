import { useRef, type KeyboardEvent } from 'react'
import type { BaseUIEvent } from '@base-ui/react/types'
import { pressOnceReady } from '../focus/earlyKeys.ts'
import { isPlain } from '../focus/keyPlaces.ts'

/**
 * The `onKeyDown` of a list's search: keeps Enter from choosing anything that doesn't belong to the text. Its first match is
 * marked some frames after the text has changed, and keys that lead on from there, or choose it, wait for that.
 */
export function useChosenByEnter(text: string, hasMatch: boolean) {
  const movedFor = useRef<string>(null)
  const typed = text.trim()
  return (event: KeyboardEvent<HTMLInputElement>) => {
    const { key, nativeEvent, currentTarget } = event
    const isMove = key === 'ArrowDown' || key === 'ArrowUp'
    const isForMatch = (isMove || key === 'Enter') && typed !== '' && hasMatch && isPlain(nativeEvent)
    if (isForMatch && nativeEvent.isTrusted && !currentTarget.hasAttribute('aria-activedescendant')) {
      event.preventDefault()
      ;(event as BaseUIEvent<typeof event>).preventBaseUIHandler()
      return pressOnceReady(key)
    }
    if (isMove) movedFor.current = typed
    const isChosen = !typed || hasMatch || movedFor.current === typed
    if (key === 'Enter' && !isChosen) (event as BaseUIEvent<typeof event>).preventBaseUIHandler()
  }
}
