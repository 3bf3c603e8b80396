import { DIALOG, EMPTY_PLACE, FIELD, isChoice, isPlain, isText } from './keyPlaces.ts'
import { isListToCome } from './enterList.ts'
import { leaveField } from './leaveField.ts'
import { askForMore, ITEM, MORE, TO_COME } from './moveAmongItems.ts'
import { isFocusReturning } from './returnLostFocus.ts'
import { isStray, notePress } from './strayKeys.ts'

const PATIENCE_MS = 10_000
/** Who presses Escape later than this after a choice has seen that it takes long, and wants it no more. */
const HASTE_MS = 500
/** A list marks its first match, and the next one after a key, some frames after it has been drawn. */
const TIME_TO_MARK = 3
const TIME_TO_DRAW = 1

/** They do nothing by themselves. */
const SILENT = ['Shift', 'Control', 'Alt', 'AltGraph', 'Meta', 'CapsLock', 'Dead']
/** The code of a key that an input method has taken, also of the first one, before its composition begins. */
const COMPOSING = 229
const ARROWS = ['ArrowDown', 'ArrowUp']

/** Controls that wait for an answer take no key, though they keep the browser from acting on it. */
const BUSY = '[aria-disabled=true]'
/** A button whose popup is there, but takes the focus some frames later. */
const OPENER = 'button[aria-haspopup][aria-expanded=true]'
const NOT_READY = `[data-not-ready], ${OPENER}, ${BUSY}`
const LOADING_PAGE = 'main [role=status][tabindex]'
/** Enter in a search without a match chooses nothing, and what follows it was typed for a list that is closed. */
const WITHOUT_MATCH = '[role=combobox][aria-expanded=true]:not([aria-activedescendant])'

const nextFrame = () => new Promise(requestAnimationFrame)

/** For a list, its search or the button that opens it: keys wait until it has what they are for. */
export const readiness = (isReady: boolean) => (isReady ? undefined : { 'data-not-ready': '' })

const isWithin = (place: string) => document.activeElement!.closest(place) !== null
/** Who writes somewhere by now isn't taken to what was asked for before. */
export const isWriting = () => isWithin(FIELD)
/** Nor does what arrives beside the page take the focus from who chooses something there. */
export const isOccupied = () => isWriting() || isWithin('[role=listbox], [role=menu]')

/** What has been asked for, and takes the focus once it is there. */
let opening: { place: string } | undefined
/** What was pressed too early, in its order. */
let keys: string[] = []
/** The first of them is a letter that nobody took where it was pressed: it waits for the next field. */
let isForField = false

export interface EarlyTextHandlers {
  /** Is told what has been typed and isn't written anywhere yet. */
  show: (text: string) => void
  /** Gets what can't be written where it was meant for. */
  giveBack: (text: string) => void
}
const UNHEARD: EarlyTextHandlers = { show: () => {}, giveBack: () => {} }
let earlyText = UNHEARD

const textOf = (keys: readonly string[]) =>
  keys
    .map((key) => (key === 'Enter' || key === 'Tab' ? '\n' : isText(key) ? key : ''))
    .join('')
    .trim()

/** What was typed where nothing was asked for isn't a text. */
const readText = () => (isForField && !opening ? '' : textOf(keys))
const showText = () => earlyText.show(readText())

function forget(): void {
  const text = readText()
  keys = []
  isForField = false
  opening = undefined
  showText()
  // A letter by itself is a command, or soon typed again.
  if (text.length > 1) earlyText.giveBack(text)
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
    while (opening === own && place === FIELD && document.querySelector(LOADING_PAGE))
    if (opening === own) forget()
  }
}

/** An arrow key that goes round a menu's end marks the entry there, which has the focus a frame later than Enter comes. */
const isLeft = (target: Element) =>
  !target.matches('[data-highlighted]') &&
  Boolean(target.closest('[role=menu], [role=listbox]')?.querySelector('[data-highlighted]'))

function stop(event: Event): void {
  event.preventDefault()
  event.stopImmediatePropagation()
}

/** How much is on its way that takes the place of what the page still shows. */
let replacements = 0

/** For a page or an order of rows, until the function that this gives is called: arrow keys aren't for the last one. */
export function startReplacing(): () => void {
  let isOver = false
  replacements += 1
  return () => {
    if (!isOver) replacements -= 1
    isOver = true
  }
}

/** Whether arrow keys are for items that are still on their way. */
const isBeforeItems = (place: HTMLElement) =>
  place.matches(`${TO_COME}, ${MORE}`) ||
  (replacements > 0 && place.matches(`main, main :not(${FIELD})`)) ||
  isListToCome(place)

/**
 * A key of ours moves, types and presses nothing by itself, as one of the user's does where nobody takes it. False for a
 * letter that still has nobody.
 */
function press(key: string): boolean {
  const target = document.activeElement as HTMLElement
  const keyCode = key === 'Enter' ? 13 : 0
  if (!target.dispatchEvent(new KeyboardEvent('keydown', { key, keyCode, bubbles: true, cancelable: true })))
    return true
  // Lists have led to their end before.
  if (key === 'Tab') leaveField(document.activeElement as HTMLElement)
  else if (target.matches('a, button') && (key === 'Enter' || key === ' ')) target.click()
  else if (isText(key) && document.activeElement!.matches(FIELD)) document.execCommand('insertText', false, key)
  else if (target instanceof HTMLInputElement) target.form?.querySelector<HTMLElement>('[type=submit]')?.click()
  return !isText(key) || !target.matches(EMPTY_PLACE)
}

/** Whether what a key is for has the focus by now, and can take it. */
function isReadyFor(key: string, place: HTMLElement): boolean {
  if (opening || isFocusReturning()) return false
  // A text is what its list is waiting for.
  return (isText(key) && place.matches(FIELD)) || !(place.closest(NOT_READY) || isBeforeItems(place))
}

let isPressing = false

async function pressKeys(): Promise<void> {
  if (isPressing) return
  isPressing = true
  let pressedLast = performance.now()
  let frames = 0
  for (;;) {
    await nextFrame()
    if (keys.length === 0 || isForField) break
    const place = document.activeElement as HTMLElement
    frames = isReadyFor(keys[0]!, place) ? frames + 1 : 0
    if (opening) pressedLast = performance.now()
    const isVain = keys[0] === 'Enter' && frames >= TIME_TO_MARK && place.matches(WITHOUT_MATCH)
    // Whatever else is pressed meanwhile: what never comes can't keep the keyboard.
    if (isVain || performance.now() - pressedLast > PATIENCE_MS) forget()
    if (frames < (place.closest(ITEM) ? TIME_TO_DRAW : TIME_TO_MARK)) continue
    frames = 0
    pressedLast = performance.now()
    while (keys.length > 0) {
      const key = keys.shift()!
      isForField = !press(key)
      if (isForField) keys.unshift(key)
      if (isForField || !isText(key) || !isText(keys[0]) || !place.matches(FIELD)) break
    }
    showText()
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

/**
 * Quick hands go on while the page, dialog or list that they have asked for is still on its way. For a whole window: what
 * they press for it is pressed once it is there.
 */
export function keepEarlyKeys(text = UNHEARD): () => void {
  const listening = new AbortController()
  const { signal } = listening
  earlyText = text
  let pressedAt = 0
  /** The last key that was left to something that may take it. */
  let left: KeyboardEvent | undefined

  /** Only once all have heard a key is it known whether it was for one of them, such as the one that has opened a dialog. */
  const forgetTaken = (now: number) => {
    const isTaken = left?.defaultPrevented || left?.eventPhase
    if (isForField && (isTaken || (!opening && now - pressedAt > PATIENCE_MS))) keys = []
  }

  /** Whether what a key is for is still on its way. */
  const isEarly = (key: string, place: HTMLElement): boolean => {
    // Tab leads on from where a field is still to come, unless something has been typed for it.
    if (opening) return opening.place === DIALOG || isChoice(key) || (key === 'Tab' && keys.length > 0)
    // What follows a key that waits does so, too.
    if (keys.length > 0 && !isForField) return isChoice(key) || ARROWS.includes(key) || key === 'Tab'
    // It may be one of the next page's own keys, or a text for its field.
    if (isText(key)) return replacements > 0 && place.matches('main')
    if (key === 'Enter' && isLeft(place)) return true
    if (key === 'ArrowDown' && isBeforeItems(place)) return true
    if (ARROWS.includes(key) && isFocusReturning()) return true
    const hasOpened = left?.target === place && place.matches(OPENER)
    return (key === 'Enter' || ARROWS.includes(key)) && (hasOpened || place.closest('[data-not-ready=""]') !== null)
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
      const isUnseen = ARROWS.includes(keys[0]!) && isChoice(key) && isBeforeItems(place)
      if (!isUnseen && !repeat) pressOnceReady(key)
      askForMore(place)
    }
    return true
  }
  const handleKey = (event: KeyboardEvent, key = event.key) => {
    const { target, isTrusted, timeStamp } = event
    // An input method has its own way with the keys that it takes.
    if (!isTrusted || SILENT.includes(key) || event.isComposing || event.keyCode === COMPOSING) return
    if (isStray(event, key, opening !== undefined)) return stop(event)
    forgetTaken(timeStamp)
    const isKept = isPlain(event) && !(key === 'Tab' && event.shiftKey) && keep(key, event)
    pressedAt = timeStamp
    const isBusy = (target as Element).matches(BUSY)
    left = isKept || isBusy ? undefined : event
    if (isKept) {
      showText()
      return stop(event)
    }
    const isForNobody = isPlain(event) && isChoice(key) && (isBusy || (target as Element).matches(EMPTY_PLACE))
    const before = isForField ? keys : []
    forget()
    if (!isForNobody) return
    keys = [...before, key]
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
  // A typing tool for Vietnamese puts in letters that have no key: only the second event tells which.
  let isUnnamed = false
  const handleDown = (event: KeyboardEvent) => {
    isUnnamed = event.key === 'Unidentified'
    if (!isUnnamed) handleKey(event)
  }
  const handlePress = (event: KeyboardEvent) => isUnnamed && handleKey(event, String.fromCharCode(event.charCode))
  window.addEventListener('keydown', handleDown, { signal, capture: true })
  window.addEventListener('keypress', handlePress, { signal, capture: true })
  const handlePointer = ({ target, timeStamp }: PointerEvent) => {
    notePress(timeStamp)
    // Who presses what is busy already is only impatient.
    if (!(target as Element).closest(BUSY)) forget()
  }
  window.addEventListener('pointerdown', handlePointer, { signal, capture: true })
  window.addEventListener('focusin', follow, { signal })
  return () => {
    listening.abort()
    earlyText = UNHEARD
    forget()
  }
}
