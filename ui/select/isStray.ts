import type { KeyboardEvent } from 'react'
import { isPlain, isText } from '../focus/keyPlaces.ts'
import { plainLetters } from '../format/plainLetters.ts'

/** After it the control begins a new word, too. In ms. */
const PAUSE = 750
let typed = ''
let typedAt = 0

/**
 * Whether a letter belongs to a word that no option begins with. By itself the control would begin anew with it: "portal"
 * would end at whatever begins with its last letters.
 */
export function isStray(event: KeyboardEvent, list: Element): boolean {
  const { key, timeStamp } = event
  if (timeStamp - typedAt > PAUSE || !isText(key)) typed = ''
  // A space alone chooses.
  if (!isText(key) || !isPlain(event) || typed + key === ' ') return false
  typed += key
  typedAt = timeStamp
  const word = plainLetters(typed)
  const names = [...list.querySelectorAll('[role=option] > :not([aria-hidden])')]
  // The same letter again leads to the next option with it.
  return word !== word[0]!.repeat(word.length) && !names.some((name) => plainLetters(name.textContent).startsWith(word))
}
