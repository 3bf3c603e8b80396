import { EMPTY_PLACE, FIELD, isChoice, isPlain, isText, TEXT } from './keyPlaces.ts'

/** What goes so long after the last press was somebody else's doing. */
const OWN_DOING_MS = 3000
/** Until one has seen that something else has the focus, and a press is for that. */
const REACTION_MS = 400
/** Who was writing looks at the keys, or goes on in their mind. */
const WRITERS_REACTION_MS = 2000
/** Whose last letter is older than this isn't writing any more. */
const WRITING_MS = 10_000

/** They lead on, and change nothing. */
const MOVES = /^(Arrow|Page|Tab$|Home$|End$)/

/** Whether a key does something where it is pressed, rather than lead on or write. */
const isAct = (key: string, place: Element) =>
  key === 'Enter' || (!place.matches(FIELD) && (isText(key) || key === 'Delete' || key === 'Backspace'))
/** Whether what has the focus may go or change by a key. */
const isDoing = (key: string, place: Element) =>
  place.matches(FIELD) ? key === 'Enter' || key === 'Escape' : !MOVES.test(key)

/** When the last key was pressed, if that may have removed something. */
let doneAt = -Infinity
/** What stands for something that somebody else has removed. */
let unseen: { place: Element; since: number; reaction: number } | undefined
/** When a letter was written last. */
let wroteAt = -Infinity
let pressedOn: EventTarget | null = null

/** What has the focus has taken the place of something else: until one has seen that, no key is for it. */
export function markUnseen(): void {
  const place = document.activeElement!
  const now = performance.now()
  if (now - doneAt < OWN_DOING_MS) return
  const wasWriting = !place.matches(FIELD) && now - wroteAt < WRITING_MS
  unseen = { place, since: now, reaction: wasWriting ? WRITERS_REACTION_MS : REACTION_MS }
}

/** Who presses the mouse has seen where. */
export function notePress(now: number): void {
  doneAt = now
  unseen = undefined
}

/** Whether a key was meant for what had the focus before. `isOpening` if it is soon to be elsewhere. */
export function isStray(event: KeyboardEvent, key: string, isOpening: boolean): boolean {
  const { timeStamp, repeat } = event
  const place = event.target as Element
  if (isPlain(event) && unseen?.place === place && timeStamp - unseen.since < unseen.reaction && isAct(key, place)) {
    // Who was writing goes on until they look up.
    if (isText(key)) unseen.since = timeStamp
    return true
  }
  if (isPlain(event) && isText(key) && place.matches(FIELD)) wroteAt = timeStamp
  // What is pressed when the focus is gone already has changed nothing.
  if (!place.matches(EMPTY_PLACE)) doneAt = !isPlain(event) || isDoing(key, place) ? timeStamp : -Infinity
  // Held down, Enter would remove one entry after the other, or send the text to which a dialog gives the focus back.
  const isElsewhere = place !== pressedOn || isOpening
  if (repeat) return isElsewhere ? isChoice(key) || key === 'Escape' : key === 'Enter' && !place.matches(TEXT)
  pressedOn = place
  return false
}
