import { FIELD } from './keyPlaces.ts'

/** For a list, its search or the button that opens it: keys wait until it has what they are for. */
export const readiness = (isReady: boolean) => (isReady ? undefined : { 'data-not-ready': '' })

/** For what stands in the place of items that are still on their way: arrow keys that are pressed there wait for them. */
export const itemsToCome = { 'data-not-ready': 'items' } as const
export const TO_COME = '[data-not-ready=items]'
/** For the button that asks for more items, which who goes beyond the last one wants. */
export const moreItems = { 'data-more-items': '' } as const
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
