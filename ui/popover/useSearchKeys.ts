import { useEffect, useRef, type KeyboardEvent } from 'react'
import type { BaseUIEvent } from '@base-ui/react/types'
import { isPlain } from '../focus/keyPlaces.ts'

/** `data-fixed` marks what stands in the list whatever is searched for. */
const MATCH = ':is([role=option], [role^=menuitem]):not([data-fixed])'

const findMatch = (search: HTMLElement) =>
  document.getElementById(search.getAttribute('aria-controls') ?? '')?.querySelector<HTMLElement>(MATCH)

/**
 * The `onKeyDown` of a search that is answered a moment later: no key chooses what belongs to an earlier text. Enter takes the
 * first match, also one that is still to come unless another key follows, or what an arrow key has marked. `hurry` ends the
 * pause after typing.
 */
export function useSearchKeys(settled = true, hurry?: () => void) {
  const waiting = useRef<HTMLElement>(null)
  const movedIn = useRef<string>(null)
  useEffect(() => {
    if (!settled || !waiting.current) return
    findMatch(waiting.current)?.click()
    waiting.current = null
  }, [settled])
  return (event: KeyboardEvent<HTMLInputElement>) => {
    const { key, currentTarget: search, nativeEvent } = event
    waiting.current = null
    const isMove = key === 'ArrowDown' || key === 'ArrowUp'
    if (nativeEvent.isComposing || !isPlain(nativeEvent) || !(isMove || key === 'Enter')) return
    const text = search.value.trim()
    // The first match is marked some frames after the text has changed, and arrow keys lead on from there.
    const isMarked = !text || !findMatch(search) || search.hasAttribute('aria-activedescendant')
    if (settled && isMove && isMarked) movedIn.current = text
    if (settled && (!text || movedIn.current === text)) return
    event.preventDefault()
    ;(event as Partial<BaseUIEvent<typeof event>>).preventBaseUIHandler?.()
    if (isMove || !text) return
    if (settled) findMatch(search)?.click()
    else {
      waiting.current = search
      hurry?.()
    }
  }
}
