import { useRef, type KeyboardEvent } from 'react'
import type { BaseUIEvent } from '@base-ui/react/types'
import { isPlain } from '../focus/keyPlaces.ts'
import { useEnterForMatch } from './useEnterForMatch.ts'

/** `data-fixed` marks what stands in the list whatever is searched for. */
const MATCH = ':is([role=option], [role^=menuitem]):not([data-fixed])'

const findMatch = (search: HTMLElement | null): HTMLElement | null =>
  document.getElementById(search?.getAttribute('aria-controls') ?? '')?.querySelector<HTMLElement>(MATCH) ?? null

/**
 * The `onKeyDown` of the search above a list whose entries are marked: no key chooses what belongs to an earlier text, and
 * Enter takes the first match, or what an arrow key has marked. `hurry` ends the pause after typing.
 */
export function useSearchKeys(settled = true, hurry?: () => void) {
  const search = useRef<HTMLInputElement>(null)
  const movedIn = useRef<string>(null)
  const takeMatch = useEnterForMatch(settled, () => findMatch(search.current)?.click())
  return (event: KeyboardEvent<HTMLInputElement>) => {
    const { key, currentTarget, nativeEvent } = event
    search.current = currentTarget
    const text = currentTarget.value.trim()
    const isMove = key === 'ArrowDown' || key === 'ArrowUp'
    const hasMatch = text !== '' && findMatch(currentTarget) !== null
    // The first match is marked some frames after the text has changed, and arrow keys lead on from there.
    if (settled && isMove && currentTarget.hasAttribute('aria-activedescendant')) movedIn.current = text
    const isForMarked = settled && (!hasMatch || movedIn.current === text)
    const isForList = (isMove || key === 'Enter') && isPlain(nativeEvent) && !nativeEvent.isComposing
    if (isForList && !isForMarked) {
      event.preventDefault()
      ;(event as Partial<BaseUIEvent<typeof event>>).preventBaseUIHandler?.()
      if (!settled) hurry?.()
    }
    if (text && !isForMarked) takeMatch(event)
  }
}
