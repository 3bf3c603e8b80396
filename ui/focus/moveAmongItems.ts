import type { KeyboardEvent } from 'react'

export const ITEM = 'li, [role=listitem], [role=treeitem], [role=row]:not(:has([role=columnheader]))'
const CONTROL = 'a[href], button:not(:disabled), [tabindex="0"]'

const controlsOf = (element: Element | undefined) => [...(element?.querySelectorAll<HTMLElement>(CONTROL) ?? [])]

/** What stands for an item: itself, or the link in it. */
export const stopOf = (item: HTMLElement | undefined) => (item?.matches(CONTROL) ? item : controlsOf(item)[0])

/** The item around the target. What a popup of an item holds isn't in the list. */
function findItem({ target, currentTarget: list }: KeyboardEvent): HTMLElement | undefined {
  const item = (target as Element).closest<HTMLElement>(ITEM)
  return item && list.contains(item) ? item : undefined
}

/** Makes a list one stop of the Tab key: from an item it goes on beyond the list, and back from a control to its item. */
export function leaveList(event: KeyboardEvent): void {
  const { key, shiftKey, target, currentTarget: list } = event
  const stop = key === 'Tab' && stopOf(findItem(event))
  if (!stop) return
  if (target === stop) {
    // The browser goes on from there.
    controlsOf(list)
      .at(shiftKey ? 0 : -1)
      ?.focus({ preventScroll: true })
  } else if (shiftKey) {
    event.preventDefault()
    stop.focus()
  }
}

/**
 * For such a list: up and down lead from one item to the next, to the right and left through what else it has. Enter
 * presses the last control of an item that is a stop itself: mostly its menu.
 */
export function moveAmongItems(event: KeyboardEvent): void {
  leaveList(event)
  const { key, target, currentTarget: list, defaultPrevented } = event
  const item = findItem(event)
  // Some keys open the menu of an item.
  if (defaultPrevented || !item || event.ctrlKey || event.metaKey || event.altKey || event.shiftKey) return
  const items = [...list.querySelectorAll<HTMLElement>(ITEM)]
  const index = items.indexOf(item)
  const controls = item.matches(CONTROL) ? [item, ...controlsOf(item)] : controlsOf(item)
  const place = controls.indexOf(target as HTMLElement)
  const next = {
    ArrowDown: items
      .slice(index + 1)
      .map(stopOf)
      .find(Boolean),
    ArrowUp: items.slice(0, index).map(stopOf).findLast(Boolean),
    ArrowRight: controls[place + 1],
    ArrowLeft: controls[place - 1],
  }[key]
  if (next) next.focus()
  else if (key === 'Enter' && target === item && !item.matches('a, button')) controls.at(-1)!.click()
  else return
  event.preventDefault()
}
