import type { KeyboardEvent, MouseEvent, SyntheticEvent } from 'react'
import { controlsIn, isStop } from './controls.ts'
import { isFree } from './keyPlaces.ts'

/** The button that asks for more items, which who goes beyond the last one wants. */
const MORE = '[data-more-items]'

/** What a text lists belongs to the text. */
export const ITEM =
  'li:not([role=none], [data-md-root] li), [role=listitem], [role=treeitem], [role=row]:not(:has([role=columnheader]))'

/** What stands for a whole item without doing anything itself. */
const ROW = ':is([role=listitem], [role=row], [role=group]):not(a, button)'
const CONTROL = ':is(a[href], button, [tabindex="0"]):not(:disabled)'

/** An item itself, if it is a stop of the Tab key or has the focus all the same, and what it has. */
const controlsOf = (item: HTMLElement | undefined) =>
  item
    ? [item, ...item.querySelectorAll<HTMLElement>(CONTROL)].filter((each) => each.matches(`${CONTROL}, :focus`))
    : []

/** What stands for an item: itself, or the link in it. */
export const stopOf = (item: HTMLElement | undefined) => controlsOf(item)[0]

/** The item around the target. What a popup of an item holds isn't in the list. */
function findItem({ target, currentTarget: list }: SyntheticEvent): HTMLElement | undefined {
  const item = (target as Element).closest<HTMLElement>(ITEM)
  return item && list.contains(item) ? item : undefined
}

/**
 * Makes a list one stop of the Tab key: from an item it goes on beyond the list, save for what asks for it by
 * `data-tab-stop`, and back from a control to its item.
 */
function leaveList(event: KeyboardEvent): void {
  const { key, shiftKey, target, currentTarget } = event
  const controls = key === 'Tab' ? controlsOf(findItem(event)) : []
  const place = controls.indexOf(target as HTMLElement)
  if (place < 0) return
  if (shiftKey && place > 0) {
    event.preventDefault()
    controls[0]!.focus()
  } else if (shiftKey || !controls.slice(place + 1).some((control) => control.matches('[data-tab-stop]'))) {
    // The browser goes on from there.
    controlsOf(currentTarget as HTMLElement)
      .at(shiftKey ? 0 : -1)
      ?.focus({ preventScroll: true })
  }
}

/** The button for more items, if nothing else stands between an item and it. */
function findMore(item: HTMLElement): HTMLElement | undefined {
  const isBehind = (control: Element) =>
    !item.contains(control) && item.compareDocumentPosition(control) === Node.DOCUMENT_POSITION_FOLLOWING
  const next = controlsIn(document).find((control) => isBehind(control) && isStop(control))
  return next?.matches(MORE) ? next : undefined
}

/** Opens the page that an item links to, or else its menu. */
function openItem(item: Element): void {
  const find = (selector: string) => item.querySelector<HTMLElement>(selector)
  ;(find('a:not([target])') ?? find('[aria-haspopup=menu]'))?.click()
}

/** An item that stands in one line with another. */
const beside = (item: HTMLElement, other: HTMLElement | undefined) =>
  other?.getBoundingClientRect().top === item.getBoundingClientRect().top ? other : undefined

/**
 * For such a list: up and down lead from one item to the next, to the right and left through what else it has, and on to
 * what stands beside it. Enter on an item that is a stop itself opens it.
 */
export function moveAmongItems(event: KeyboardEvent): void {
  const { key, target, currentTarget: list } = event
  const item = findItem(event)
  const controls = controlsOf(item)
  const place = controls.indexOf(target as HTMLElement)
  // Some keys open the menu of an item.
  if (!item || place < 0 || !isFree(event)) return
  leaveList(event)
  if (event.shiftKey) return
  const items = [...list.querySelectorAll<HTMLElement>(ITEM)]
  const index = items.indexOf(item)
  const next = {
    ArrowDown:
      items
        .slice(index + 1)
        .map(stopOf)
        .find(Boolean) ?? findMore(item),
    ArrowUp: items.slice(0, index).map(stopOf).findLast(Boolean),
    ArrowRight: controls[place + 1] ?? stopOf(beside(item, items[index + 1])),
    ArrowLeft: controls[place - 1] ?? controlsOf(beside(item, items[index - 1])).at(-1),
  }[key]
  if (next) {
    next.focus()
    if (next.matches(MORE)) next.click()
  } else if (key === 'Enter' && place === 0 && (target as Element).matches(ROW)) {
    openItem(item)
  } else return
  event.preventDefault()
}

/** For such a list: a press beside the controls of an item does what Enter does there, unless it has selected text. */
export function openPressed(event: MouseEvent): void {
  const item = findItem(event)
  const control = (event.target as Element).closest('a, button, input, [tabindex]')
  const selection = getSelection()!
  if (!item || event.defaultPrevented || event.ctrlKey || event.metaKey || event.shiftKey) return
  // The second click of a double click may come to the next page.
  if (event.detail > 1) return
  if (item.contains(control) && !control!.matches(ROW)) return
  if (selection.type === 'Range' && selection.containsNode(item, true)) return
  if (!stopOf(item)?.matches('button')) openItem(item)
}
