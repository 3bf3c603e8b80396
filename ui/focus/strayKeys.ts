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

/** When the last key was pressed, if that may have removed something. */
let actedAt = -Infinity
/** What stands for something that somebody else has removed. */
let unseen: { place: Element; since: number; reaction: number } | undefined
let pressedOn: EventTarget | null = null
/** The last press of a button, and the dialog in which it stands. */
let press: { key: string; place: Element; dialog: Element | null; at: number } | undefined
/** The last button pressed before that elsewhere, which may have opened the dialog. */
let opener: Element | undefined

const hasClosed = (dialog: Element | null | undefined) =>
  dialog && (!dialog.isConnected || dialog.matches('[data-closed]'))

/**
 * Whether a key is the second of two quick presses of a button that has closed its dialog by the first. Who removes one
 * entry after the other by its button goes on with the next.
 */
function isSecondAnswer({ timeStamp: at }: KeyboardEvent, key: string, place: Element): boolean {
  const isAgain = press?.key === key && at - press.at < REACTION_MS
  if (isAgain && hasClosed(press!.dialog) && opener?.isConnected !== false) return true
  const dialog = place.closest(DIALOG)
  if ((key !== 'Enter' && key !== ' ') || place.matches(FIELD)) {
    // Another key may open the next dialog as well.
    press = dialog && press ? { ...press, at: -Infinity } : undefined
    return false
  }
  // A menu's entry goes in any case.
  if (press?.dialog !== dialog) opener = press?.place.matches('[role=menuitem]') ? undefined : press?.place
  press = { key, place, dialog, at }
  return false
}

/** What has the focus has taken the place of something else: until one has seen that, no key is for it. */
export function markUnseen(last?: Element): void {
  const place = document.activeElement!
  const now = performance.now()
  if (now - actedAt < OWN_DOING_MS) return
  const wasWriting = last?.matches(FIELD) && !place.matches(FIELD)
  unseen = { place, since: now, reaction: wasWriting ? WRITERS_REACTION_MS : REACTION_MS }
}

/** Who presses the mouse has seen where. */
export function notePress(now: number): void {
  actedAt = now
  unseen = undefined
  press = undefined
}

function isForRemoved(key: string, place: Element, now: number): boolean {
  const isUnseen = unseen?.place === place && now - unseen.since < unseen.reaction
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
  if (!repeat && isSecondAnswer(event, key, place)) return true
  // What is pressed when the focus is gone already has changed nothing.
  if (!place.matches(EMPTY_PLACE)) actedAt = !isPlain(event) || isAct(key, place) ? timeStamp : -Infinity
  if (repeat) return isHeldTooLong(key, place, isOpening)
  pressedOn = place
  return false
}
