import { controlsIn, isStop } from './controls.ts'
import { goOnIn } from './goOnIn.ts'
import { DIALOG, FIELD } from './keyPlaces.ts'

/**
 * Ends typing, and goes on in the next text: other controls would take the next letters or a second Enter for something
 * else. After `blur()` alone the keyboard would be nowhere.
 */
export function leaveField(field: HTMLElement): void {
  const isNext = (other: Element) =>
    field.compareDocumentPosition(other) === Node.DOCUMENT_POSITION_FOLLOWING && isStop(other)
  const others = controlsIn(field.closest(DIALOG) ?? document)
  // An editor that is loading is one by its role alone.
  const text = others.find((other) => other.matches(`${FIELD}, [role=textbox]`) && isNext(other))
  const next = text ?? others.find((other) => !other.matches('a') && isNext(other))
  if (text) goOnIn(text)
  else if (next) next.focus()
  else field.blur()
}
