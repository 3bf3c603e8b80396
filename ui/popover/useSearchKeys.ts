import { useEffect, useEffectEvent, useRef, type KeyboardEvent } from 'react'
import type { BaseUIEvent } from '@base-ui/react/types'
import { isPlain } from '../focus/keyPlaces.ts'
import { useEnterForMatch } from './useEnterForMatch.ts'

const ENTRY = ':is([role=option], [role^=menuitem])'
/** `data-fixed` marks what stands in the list whatever is searched for. */
const MATCH = `${ENTRY}:not([data-fixed])`

const findEntry = (search: HTMLElement | null, selector: string): HTMLElement | null =>
  document.getElementById(search?.getAttribute('aria-controls') ?? '')?.querySelector<HTMLElement>(selector) ?? null

/**
 * The `onKeyDown` of the search above a list whose entries are marked: no key chooses what belongs to an earlier text, and
 * Enter takes the first match, or what an arrow key or the mouse has marked. `hurry` ends the pause after typing.
 * `chooseFirst` chooses the first match for who has left the list before it came.
 */
export function useSearchKeys(settled = true, hurry?: () => void, chooseFirst?: () => void) {
  const search = useRef<HTMLInputElement>(null)
  const movedIn = useRef<string>(null)
  /** Whether the mouse has moved since the last letter. */
  const isPointed = useRef(false)
  const askedFor = useRef('')
  const takeMatch = useEnterForMatch(settled, () => {
    // Some fields are empty again once they are left.
    if (search.current?.value.trim() !== askedFor.current) return
    if (chooseFirst && document.activeElement !== search.current) return chooseFirst()
    const pointed = isPointed.current ? findEntry(search.current, `${ENTRY}:hover`) : null
    ;(pointed ?? findEntry(search.current, MATCH))?.click()
  })
  const notePointer = useEffectEvent(({ isTrusted }: MouseEvent) => {
    if (isTrusted) isPointed.current = settled
  })
  useEffect(() => {
    const note = (event: MouseEvent) => notePointer(event)
    window.addEventListener('mousemove', note)
    return () => window.removeEventListener('mousemove', note)
  }, [])
  return (event: KeyboardEvent<HTMLInputElement>) => {
    const { key, currentTarget, nativeEvent } = event
    search.current = currentTarget
    if (key !== 'Enter') isPointed.current = false
    const text = currentTarget.value.trim()
    if (key === 'Enter') askedFor.current = text
    const isMove = key === 'ArrowDown' || key === 'ArrowUp'
    const hasMatch = text !== '' && findEntry(currentTarget, MATCH) !== null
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
