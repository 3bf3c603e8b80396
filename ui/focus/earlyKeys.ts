import { isListToCome } from './enterList.ts'
import { BUSY, DIALOG, EMPTY_PLACE, FIELD, isChoice, isPlain, isText } from './keyPlaces.ts'
import { listenToKeys } from './listenToKeys.ts'
import { looksTheSame, remember, type Place } from './lostPlace.ts'
import { pressKey, SEND } from './pressKey.ts'
import { isFocusReturning } from './returnLostFocus.ts'
import { isStray, notePress, WRITERS_REACTION_MS } from './strayKeys.ts'
import { isForNewPlace, isReplaced, NOT_READY, SENDING, TO_COME } from './toCome.ts'

const PATIENCE_MS = 10_000
/** Who presses Escape later than this after a choice has seen that it takes long, and wants it no more. */
const HASTE_MS = 500
/** A list marks its first match, and the next one after a key, some frames after it has been drawn. */
const TIME_TO_MARK = 3

/** Sideways a key opens a menu's next one, and others lead to a list's end, but in a text they only move the caret. */
const leadsOn = (key: string, place: Element) =>
  key === 'ArrowDown' || key === 'ArrowUp' || (/^(Arrow|Home|End|Page)/.test(key) && !place.matches(FIELD))

/** What has opened a popup that is there, but takes the focus some frames later. */
const OPENER = ':is(button, [role=menuitem])[aria-haspopup][aria-expanded=true]'
/** Enter in a search without a match chooses nothing, and what follows it was typed for a list that is closed. */
const WITHOUT_MATCH = '[role=combobox][aria-expanded=true]:not([aria-activedescendant])'

const nextFrame = () => new Promise(requestAnimationFrame)

/** What was pressed too early, in its order. It waits until what has the focus is ready for the first of them. */
let keys: string[] = []
/** What has been asked for and takes the focus once it is there: until then they wait for that. */
let opening: { place: string } | undefined
/** Nobody has taken the first one where it was pressed: they wait for the next field. */
let isForField = false
let pressedAt = 0

export interface EarlyTextHandlers {
  /** Is told what has been typed and isn't written anywhere yet. */
  show: (text: string) => void
  /** Gets what can't be written where it was meant for. */
  giveBack: (text: string) => void
}
let earlyText: EarlyTextHandlers | undefined

function readText(): string {
  // What was typed where nothing was asked for isn't a text.
  if (isForField && !opening) return ''
  const letters = keys.map((key) => (key === 'Enter' || key === 'Tab' ? '\n' : isText(key) ? key : ''))
  return letters.join('').trim()
}
/** A letter by itself is a command, or soon typed again. */
const isLong = (text: string) => text.length > 1
/** Who is writing ahead goes on until they look up, also when there is nothing to wait for any more. */
const isWritingAhead = () => isLong(readText()) && performance.now() - pressedAt < WRITERS_REACTION_MS
const showText = () => earlyText?.show(readText())

function forget(): void {
  const text = readText()
  keys = []
  opening = undefined
  isForField = false
  showText()
  if (isLong(text)) earlyText?.giveBack(text)
}

/**
 * For a dialog or page that takes a while to open: until it has the focus, or the function that this gives is called, keys
 * are for it, and none for the page under it.
 */
export function startOpening(place: typeof DIALOG | typeof FIELD = FIELD): () => void {
  const own = { place }
  opening = own
  return async () => {
    // What one has come to takes the focus when it is drawn, and may still have to load its text.
    do await nextFrame()
    while (opening === own && (isWritingAhead() || (place === FIELD && document.querySelector(`main ${TO_COME}`))))
    if (opening === own) forget()
  }
}

/** Whether what a key is for has the focus by now, and can take it. */
function isReadyFor(key: string, place: Element): boolean {
  if (opening || isFocusReturning() || isForNewPlace(key, place) || place.closest(SENDING)) return false
  // A text is what its list is waiting for.
  return (
    (isText(key) && place.matches(FIELD)) || !(place.closest(`${NOT_READY}, ${OPENER}, ${BUSY}`) || isListToCome(place))
  )
}

/** Presses the first key, or all letters of a text at once. */
function pressNext(place: Element): void {
  do {
    const key = keys.shift()!
    const { length } = keys
    isForField = !pressKey(key) && isText(key) && place.matches(EMPTY_PLACE)
    // Who opens a list by a letter passes that on to it, before what follows.
    if (keys.length > length) keys.unshift(keys.pop()!)
    if (isForField) keys.unshift(key)
    if (isForField || !isText(key)) return
  } while (isText(keys[0]) && place.matches(FIELD))
}

let isPressing = false

async function pressKeys(): Promise<void> {
  if (isPressing) return
  isPressing = true
  let since = performance.now()
  let frames = 0
  /** The item that is to arrive before it is taken further. */
  let moving: Place | undefined
  for (;;) {
    await nextFrame()
    if (keys.length === 0 || isForField) break
    const place = document.activeElement!
    if (isForNewPlace(keys[0]!, place)) moving ??= remember(place as HTMLElement)
    frames = isReadyFor(keys[0]!, place) ? frames + 1 : 0
    if (opening) since = performance.now()
    // An item that has gone out of view has left its place to another one.
    const isOther = moving !== undefined && !looksTheSame(moving, place)
    const isVain = frames >= TIME_TO_MARK && (isOther || (keys[0] === 'Enter' && place.matches(WITHOUT_MATCH)))
    // Whatever else is pressed meanwhile: what never comes can't keep the keyboard.
    if (isVain || performance.now() - since > PATIENCE_MS) forget()
    else if (frames >= TIME_TO_MARK) {
      moving = undefined
      pressNext(place)
      showText()
      since = performance.now()
      frames = 0
    }
  }
  isPressing = false
}

/** Presses a key once what has the focus, or is just getting it, is ready for it. */
export function pressOnceReady(key: string): void {
  // What nobody has taken was for a field, and not for what takes this one.
  if (isForField && !opening) keys = []
  isForField = false
  keys.push(key)
  void pressKeys()
}

/** An arrow key that goes round a menu's end marks the entry there, which has the focus a frame later than Enter comes. */
const isBesideHighlight = (entry: Element) =>
  !entry.matches('[data-highlighted]') &&
  Boolean(entry.closest('[role=menu], [role=listbox]')?.querySelector('[data-highlighted]'))

function stop(event: Event): void {
  event.preventDefault()
  event.stopImmediatePropagation()
}

/**
 * Quick hands go on while the page, dialog or list that they have asked for is still on its way. For a whole window: what
 * they press for it is pressed once it is there.
 */
export function keepEarlyKeys(text?: EarlyTextHandlers): () => void {
  const listening = new AbortController()
  const { signal } = listening
  earlyText = text
  /** The last key that was left to something that may take it. */
  let left: KeyboardEvent | undefined

  /** Only once all have heard a key is it known whether it was for one of them, such as the one that has opened a dialog. */
  const forgetTaken = (now: number) => {
    const isTaken = left?.defaultPrevented || left?.eventPhase
    if (isForField && (isTaken || (!opening && now - pressedAt > PATIENCE_MS))) keys = []
  }

  /** Whether what a key is for is still on its way. */
  const isEarly = (key: string, place: Element): boolean => {
    // Tab leads on from where a field is still to come, unless something has been typed for it.
    if (opening) return opening.place === DIALOG || isChoice(key) || (key === 'Tab' && keys.length > 0)
    // What follows a key that waits does so, too.
    if (keys.length > 0 && !isForField) return isChoice(key) || leadsOn(key, place) || key === 'Tab'
    if (isForNewPlace(key, place)) return true
    // Who is only impatient presses the same once more.
    if (place.closest(SENDING)) return leadsOn(key, place) || (isText(key) && (key !== ' ' || left?.key === 'Enter'))
    const hasOpened = left?.target === place && place.matches(OPENER)
    const isWaiting = hasOpened || place.closest(NOT_READY) !== null
    // On a page it may be one of the next one's own keys, or a text for its field.
    if (isText(key)) return place.matches('main') ? isReplaced(place) : isWaiting && !place.matches(FIELD)
    if (key === 'Enter' && isBesideHighlight(place)) return true
    if (key === 'ArrowDown' && isListToCome(place)) return true
    if (leadsOn(key, place) && isFocusReturning()) return true
    return isWaiting && (key === 'Enter' || leadsOn(key, place))
  }
  const keep = (key: string, { target, timeStamp, repeat }: KeyboardEvent): boolean => {
    const place = target as HTMLElement
    if (key === 'Backspace' && isText(keys.at(-1))) keys.pop()
    else if (key === 'Escape') {
      // It closes what is opening, or the list from which something was chosen.
      if (opening || timeStamp - pressedAt > HASTE_MS || !keys.includes('Enter')) return false
      pressOnceReady(key)
    } else if (!isEarly(key, place)) return false
    else {
      // Nobody chooses an item that they haven't seen yet, and a held key goes on by itself.
      const isUnseen = keys[0]?.startsWith('Arrow') && isChoice(key) && isListToCome(place)
      if (!isUnseen && !repeat) pressOnceReady(key)
    }
    return true
  }
  const handleKey = (key: string, event: KeyboardEvent) => {
    const { target, timeStamp } = event
    if (isStray(event, key, opening !== undefined)) return stop(event)
    forgetTaken(timeStamp)
    if (key === 'Enter' && (event.ctrlKey || event.metaKey) && readText()) {
      pressOnceReady(SEND)
      return stop(event)
    }
    const isKept = isPlain(event) && !(key === 'Tab' && event.shiftKey) && keep(key, event)
    pressedAt = timeStamp
    const isBusy = (target as Element).matches(BUSY)
    left = isKept || isBusy ? undefined : event
    if (isKept) {
      showText()
      return stop(event)
    }
    const isForNobody = isPlain(event) && isChoice(key) && (isBusy || (target as Element).matches(EMPTY_PLACE))
    if (!isForNobody || !isForField) forget()
    if (!isForNobody) return
    keys.push(key)
    isForField = true
  }
  const follow = ({ target, timeStamp }: FocusEvent) => {
    forgetTaken(timeStamp)
    const place = target as Element
    const hasOpened = opening !== undefined && place.closest(opening.place) !== null
    if (hasOpened) opening = undefined
    if (opening || !(hasOpened || (isForField && place.matches(FIELD)))) return
    // A press by itself was for what was there, and never for a question that nobody has seen yet.
    const start = keys.findIndex((key) => key !== 'Enter' && key !== ' ')
    keys = start < 0 ? [] : keys.slice(start)
    isForField = false
    void pressKeys()
  }
  const handlePointer = ({ target, timeStamp }: PointerEvent) => {
    notePress(timeStamp)
    // Who presses what is busy already is only impatient.
    if (!(target as Element).closest(BUSY)) forget()
  }
  listenToKeys(handleKey, signal)
  window.addEventListener('pointerdown', handlePointer, { signal, capture: true })
  window.addEventListener('focusin', follow, { signal })
  return () => {
    listening.abort()
    earlyText = undefined
    forget()
    notePress(-Infinity)
  }
}
