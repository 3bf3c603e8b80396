import { useRef, type KeyboardEvent } from 'react'
import type { BaseUIEvent } from '@base-ui/react/types'

interface ListSearch {
  text: string
  /** False while the entries still belong to an earlier text. */
  settled?: boolean
}

/** The `onKeyDown` of a list's search: keeps Enter from choosing anything that doesn't belong to the text. */
export function useChosenByEnter({ text, settled = true }: ListSearch, hasMatch: boolean) {
  const movedFor = useRef<string>(null)
  const typed = text.trim()
  return (event: KeyboardEvent<HTMLInputElement>) => {
    if (settled && (event.key === 'ArrowDown' || event.key === 'ArrowUp')) movedFor.current = typed
    const isChosen = !typed || hasMatch || movedFor.current === typed
    if (event.key === 'Enter' && !(settled && isChosen)) (event as BaseUIEvent<typeof event>).preventBaseUIHandler()
  }
}
