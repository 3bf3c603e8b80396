import { useRef, type KeyboardEvent } from 'react'
import type { BaseUIEvent } from '@base-ui/react/types'
import { useEarlyKeys } from './useEarlyKeys.ts'

interface ListSearch {
  text: string
  /** False while the entries still belong to an earlier text. */
  settled?: boolean
}

/** The `onKeyDown` of a list's search: keeps Enter from choosing anything that doesn't belong to the text. */
export function useChosenByEnter({ text, settled = true }: ListSearch, hasMatch: boolean) {
  const movedFor = useRef<string>(null)
  const waits = useEarlyKeys(settled)
  const typed = text.trim()
  return (event: KeyboardEvent<HTMLInputElement>) => {
    const isEarly = waits(event)
    if (!isEarly && (event.key === 'ArrowDown' || event.key === 'ArrowUp')) movedFor.current = typed
    const isChosen = !typed || hasMatch || movedFor.current === typed
    if (isEarly || (event.key === 'Enter' && !isChosen)) (event as BaseUIEvent<typeof event>).preventBaseUIHandler()
  }
}
