import type { KeyboardEvent } from 'react'
import { isFree } from '~/ui/focus/keyPlaces.ts'
import { stopOf } from '~/ui/focus/moveAmongItems.ts'

/** Up and down lead on from the search field to the first hit, and from the hits of one kind to those of the next. */
export function moveThroughResults(event: KeyboardEvent<HTMLElement>): void {
  const { key, target, currentTarget: page } = event
  const step = { ArrowDown: 1, ArrowUp: -1 }[key]
  if (!step || !isFree(event) || event.shiftKey) return
  const places = [...page.querySelectorAll<HTMLElement>('[type=search], [role=tabpanel] [role=listitem]')]
  const place = places.findIndex((each) => each.contains(target as Node))
  const next = place < 0 ? undefined : places[place + step]
  if (!next) return
  event.preventDefault()
  ;(stopOf(next) ?? next).focus()
}
