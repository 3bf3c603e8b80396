import { useRef, type KeyboardEvent } from 'react'
import type { BaseUIEvent } from '@base-ui/react/types'

/** The `onKeyDown` of a list's search: keeps Enter from choosing anything that doesn't belong to the text. */
export function useChosenByEnter(text: string, hasMatch: boolean) {
  const movedFor = useRef<string>(null)
  const typed = text.trim()
  return (event: KeyboardEvent<HTMLInputElement>) => {
    if (event.key === 'ArrowDown' || event.key === 'ArrowUp') movedFor.current = typed
    const isChosen = !typed || hasMatch || movedFor.current === typed
    if (event.key === 'Enter' && !isChosen) (event as BaseUIEvent<typeof event>).preventBaseUIHandler()
  }
}
