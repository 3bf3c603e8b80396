import { FIELD } from './keyPlaces.ts'

/** For a list, its search or the button that opens it: keys wait until it has what they are for. */
export const readiness = (isReady: boolean) => (isReady ? undefined : { 'data-not-ready': '' })
export const NOT_READY = '[data-not-ready]'

/** The loading state of a list or page, a stop that its content takes over. */
export const TO_COME = '[role=status][tabindex="0"]'
/** The button that asks for more items, which who goes beyond the last one wants. */
export const MORE = '[data-more-items]'

/** How much is on its way that takes the place of what the page still shows. */
let replacements = 0

/** For a page or an order of rows, until the function that this gives is called: keys aren't for the last one. */
export function startReplacing(): () => void {
  let isOver = false
  replacements += 1
  return () => {
    if (!isOver) replacements -= 1
    isOver = true
  }
}

/** Whether somebody is in a page that another one, or another order of its rows, is about to replace. */
export const isReplaced = (place: Element) => replacements > 0 && place.matches(`main, main :not(${FIELD})`)
