import { FIELD } from './keyPlaces.ts'

/** For a list, its search or the button that opens it: keys wait until it has what they are for. */
export const readiness = (isReady: boolean) => (isReady ? undefined : { 'data-not-ready': '' })
export const NOT_READY = '[data-not-ready]'

/** The loading state of a list or page, a stop that its content takes over. */
export const TO_COME = '[role=status][tabindex="0"]'
/** The button that asks for more items, which who goes beyond the last one wants. */
export const MORE = '[data-more-items]'
export const askForMore = (place: HTMLElement) => place.matches(MORE) && place.click()

/** What is on its way and takes the place of what the page still shows. */
const replacements = new Set<object>()

/** For a page or an order of rows, until the function that this gives is called: keys aren't for the last one. */
export function startReplacing(): () => void {
  const own = {}
  replacements.add(own)
  return () => void replacements.delete(own)
}

/** Whether somebody is in a page that another one, or another order of its rows, is about to replace. */
export const isReplaced = (place: Element) => replacements.size > 0 && place.matches(`main, main :not(${FIELD})`)
