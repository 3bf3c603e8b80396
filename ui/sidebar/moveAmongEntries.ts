import type { KeyboardEvent } from 'react'
import { isFree } from '../focus/keyPlaces.ts'

/** What stands before an entry only unfolds it, as the arrow keys do. */
const CONTROL = 'a[href], button:not(:disabled, [data-side=start])'

/** What can be done with an entry or a group: to its right. */
const isAction = (control: Element | undefined) => control?.matches('[data-side]')

/** Marks what holds the entries of a sidebar. */
export const entriesMark = { 'data-entries': '' } as const

/**
 * Makes the entries of a sidebar one stop of the Tab key, which begins at the page in view: up and down lead from one to
 * the next, right and left through its actions.
 */
export function moveAmongEntries(event: KeyboardEvent<HTMLElement>): void {
  const { key, shiftKey, target, currentTarget: sidebar } = event
  const entries = sidebar.querySelector('[data-entries]')
  if (!entries || !isFree(event)) return
  const controls = [...sidebar.querySelectorAll<HTMLElement>(CONTROL)].filter((each) => each.checkVisibility())
  const place = controls.indexOf(target as HTMLElement)
  // What a popup holds isn't in the sidebar.
  if (place < 0) return
  const inside = controls.filter((each) => entries.contains(each))
  const isInside = entries.contains(target as Node)

  if (key === 'Tab') {
    const next = controls[place + (shiftKey ? -1 : 1)]
    // The browser goes on from the first or last one.
    if (isInside) inside.at(shiftKey ? 0 : -1)?.focus({ preventScroll: true })
    else if (next && entries.contains(next)) goTo(inside.findLast((each) => each.matches('[data-active]')) ?? next)
    return
  }
  if (!isInside || shiftKey) return
  const lines = inside.filter((each) => !isAction(each))
  const line = lines.findLastIndex((each) => inside.indexOf(each) <= inside.indexOf(target as HTMLElement))
  const next = {
    ArrowDown: lines[line + 1],
    ArrowUp: lines[line - 1],
    ArrowRight: isAction(controls[place + 1]) ? controls[place + 1] : undefined,
    ArrowLeft: isAction(controls[place]) ? controls[place - 1] : undefined,
  }[key]
  if (next) goTo(next)

  function goTo(control: HTMLElement) {
    event.preventDefault()
    control.focus()
  }
}
