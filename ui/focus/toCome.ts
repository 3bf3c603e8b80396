import { FIELD } from './keyPlaces.ts'

/** For a list, its search or the button that opens it: keys wait until it has what they are for. */
export const readiness = (isReady: boolean) => (isReady ? undefined : { 'data-not-ready': '' })
export const NOT_READY = '[data-not-ready]'

/** For a form or button whose dialog closes with the answer to what it has sent: keys are for what one comes back to. */
export const sending = (isSending: boolean) => (isSending ? { 'data-sending': '' } : undefined)
export const SENDING = '[data-sending]'

/** For an item that was moved and is still shown where it was: from there one goes on where it soon is. */
export const MOVING = { 'data-moving': '' }
/** For an item that another change takes elsewhere. One goes on where it was, and takes it further from where it soon is. */
export const LEAVING = { 'data-leaving': '' }
/** Whether a key waits until the item that has the focus has arrived. */
export const isForNewPlace = (key: string, place: Element) =>
  (key.startsWith('Arrow') && place.closest('[data-moving]') !== null) ||
  (key === ' ' && place.closest('[data-moving], [data-leaving]') !== null)

/** The loading state of a list or page, a stop that its content takes over. */
export const TO_COME = '[role=status][tabindex="0"]'
/** The button that asks for more items, which who goes beyond the last one wants. */
export const MORE = '[data-more-items]'

/** For each page, or order of rows, that is on its way: the page that still shows the last one. */
const replaced = new Set<{ page: Element | null }>()

/** For a page or an order of rows, until the function that this gives is called: keys aren't for the last one. */
export function startReplacing(): () => void {
  const own = { page: document.querySelector('main') }
  replaced.add(own)
  return () => void replaced.delete(own)
}

/** Whether somebody is in a page that another one, or another order of its rows, is about to replace. */
export const isReplaced = (place: Element) =>
  !place.matches(FIELD) && [...replaced].some(({ page }) => page?.contains(place))
