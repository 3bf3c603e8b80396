import { FIELD } from './keyPlaces.ts'

/** Another tab than the one that is open would open by the focus alone. */
export const BUTTON = 'a[href], button:not([role=tab][tabindex="-1"])'
const CONTROL = `${BUTTON}, ${FIELD}, select, [tabindex]`

/** What may have the focus: asking each whether it can have it is dear on a long page. */
export const controlsIn = (area: ParentNode) => [...area.querySelectorAll<HTMLElement>(CONTROL)]

export const isShown = (element: Element) => element.checkVisibility()
/** Whether it will be of use again, as in a form that is being sent. */
export const isBusy = (control: Element) => control.matches(':disabled, [inert] *, form[aria-busy=true] *')

/** Whether it can have the focus. */
export const isUsable = (element: Element) =>
  element.matches(CONTROL) &&
  !element.matches('[aria-hidden=true]') &&
  !element.matches(':disabled, [inert] *') &&
  isShown(element)

/** Whether the Tab key stops at it. */
export const isStop = (element: Element) => element.getAttribute('tabindex') !== '-1' && isUsable(element)

/** Whether it hasn't been scrolled away. */
export function isInView(element: Element): boolean {
  const { x, y, width, height } = element.getBoundingClientRect()
  return element.contains(document.elementFromPoint(x + width / 2, y + height / 2))
}
