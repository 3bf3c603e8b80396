import { DIALOG, EMPTY_PLACE, FIELD, isChoice, isPlain, isText, TEXT } from './keyPlaces.ts'

/** What goes so long after the last press was somebody else's doing. */
const OWN_DOING_MS = 3000
/** Until one has seen that something else has the focus, and a press is for that. */
const REACTION_MS = 400
/** Who was writing looks at the keys, or goes on in their mind. */
export const WRITERS_REACTION_MS = 2000

/** They lead on, and change nothing. */
const MOVES = /^(Arrow|Page|F\d|Tab$|Home$|End$)/

/** Whether a key does something where it is pressed, rather than lead on or write. */
const isAct = (key: string, place: Element) =>
  place.matches(FIELD) ? key === 'Enter' || key === 'Escape' : !MOVES.test(key)

/** The last press, if it may have removed or closed something. */
let act: { key?: string; at: number } | undefined
/** What has got the focus without its user having seen that yet, and what isn't for it: any key, or a certain one. */
let unseen: { place: Element; since: number; reaction: number; key?: string } | undefined
let pressedOn: EventTarget | null = null

/** What has the focus has taken the place of something else: until one has seen that, no key is for it. */
export function markUnseen(last?: Element): void {
  const place = document.activeElement!
  const now = performance.now()
  // Who has waited for it knows where they are.
  if (last?.matches(EMPTY_PLACE) || (act && now - act.at < OWN_DOING_MS)) return
  const wasWriting = last?.matches(FIELD) && !place.matches(FIELD)
  unseen = { place, since: now, reaction: wasWriting ? WRITERS_REACTION_MS : REACTION_MS }
}

/** The focus is back where it was before: the second of two quick presses of a dialog's button is still for that. */
export function markReturned(last: Element): void {
  const place = document.activeElement!
  const dialog = last.matches(FIELD) ? null : last.closest(DIALOG)
  if (act?.key && dialog?.contains(place) === false)
    unseen = { place, since: act.at, reaction: REACTION_MS, key: act.key }
}

/** Who presses the mouse has seen where. */
export function notePress(now: number): void {
  act = { at: now }
  unseen = undefined
}

function isForRemoved(key: string, place: Element, now: number): boolean {
  const isUnseen = unseen?.place === place && now - unseen.since < unseen.reaction && (unseen.key ?? key) === key
  if (!isUnseen || !isAct(key, place) || key === 'Escape') return false
  // Who was writing goes on until they look up.
  if (isText(key)) unseen!.since = now
  return true
}

/** Held down, Enter would remove one entry after the other, or send the text to which a dialog gives the focus back. */
const isHeldTooLong = (key: string, place: Element, isOpening: boolean) =>
  place !== pressedOn || isOpening ? isChoice(key) || key === 'Escape' : key === 'Enter' && !place.matches(TEXT)

/** Whether a key was meant for what had the focus before. `isOpening` if it is soon to be elsewhere. */
export function isStray(event: KeyboardEvent, key: string, isOpening: boolean): boolean {
  const { timeStamp, repeat } = event
  const place = event.target as Element
  if (isPlain(event) && isForRemoved(key, place, timeStamp)) return true
  // What is pressed when the focus is gone already has changed nothing.
  if (!place.matches(EMPTY_PLACE)) act = !isPlain(event) || isAct(key, place) ? { key, at: timeStamp } : undefined
  if (repeat) return isHeldTooLong(key, place, isOpening)
  pressedOn = place
  return false
}
