import { smallWindowOf } from '../window/smallWindow.ts'

/** To be changed with the shape of any state: an update reads what the version before it has left. */
const STORED = 'unsent'
const KEPT_FOR_MS = 30 * 24 * 60 * 60_000

const holdsFunction = (value: unknown) =>
  typeof value === 'object' && value !== null && Object.values(value).some((part) => typeof part === 'function')

/** Uploads in a list end with their page. */
function toStored(this: Record<string, unknown>, key: string, value: unknown) {
  // It comes as a text.
  if (this[key] instanceof Date) return { Date: value }
  if (value instanceof Map) return { Map: [...value] }
  return Array.isArray(value) ? value.filter((item) => !holdsFunction(item)) : value
}

function fromStored(_: string, value: { Date?: unknown; Map?: unknown } | null) {
  if (typeof value?.Date === 'string') return new Date(value.Date)
  return Array.isArray(value?.Map) ? new Map(value.Map) : value
}

/** By name and key, with the time of the last change. */
export type StoredStates = Record<string, Record<string, { state: unknown; at: number }>>

export function readStates(key: string, userId: string): StoredStates {
  try {
    const { owner, states } = JSON.parse(localStorage.getItem(key)!, fromStored)
    return owner === userId ? states : {}
  } catch {
    return {}
  }
}

/** Of two with one key the later one counts. What nobody has touched for long is left out. */
export function mergeStates(all: StoredStates[]): StoredStates {
  const merged: StoredStates = {}
  for (const [name, states] of all.flatMap((each) => Object.entries(each))) {
    const known = (merged[name] ??= {})
    for (const [key, state] of Object.entries(states)) {
      if (state.at > (known[key]?.at ?? Date.now() - KEPT_FOR_MS)) known[key] = state
    }
  }
  return merged
}

export function writeStates(key: string, owner: string | undefined, states: StoredStates): void {
  try {
    localStorage.setItem(key, JSON.stringify({ owner, states }, toStored))
  } catch {
    // It is full: what the page keeps in memory has to do.
  }
}

const storedKeys = (place = '') => Object.keys(localStorage).filter((key) => key.startsWith(STORED + place))

export const clearStates = (keys = storedKeys()): void => keys.forEach((key) => localStorage.removeItem(key))

/** What was being written elsewhere has no place in a window beside a recording. */
const placeOfPage = () => (smallWindowOf(window.location.pathname) ? `${window.location.pathname}#` : '')

export const createKey = (): string => STORED + placeOfPage() + crypto.randomUUID()

const hold = (key: string, end: Promise<void>, options: LockOptions = {}) =>
  new Promise<boolean>((resolve, reject) => {
    const request = navigator.locks.request(key, options, (lock) => {
      resolve(lock !== null)
      return lock && end
    })
    request.catch(reject)
  })

/** Each page holds the lock of its key until it ends, however it does. */
export const holdKey = (key: string, end: Promise<void>): void => void hold(key, end)

/** The keys of pages that have ended, for this one alone. */
export async function takeKeys(end: Promise<void>, place = placeOfPage()): Promise<string[]> {
  const keys = storedKeys(place)
  const ended = await Promise.all(keys.map((key) => hold(key, end, { ifAvailable: true })))
  return keys.filter((_, index) => ended[index])
}
