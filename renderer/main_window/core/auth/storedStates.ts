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

export function readStates(storage: Storage, userId: string | undefined): StoredStates {
  try {
    const { owner, states } = JSON.parse(storage.getItem(STORED)!, fromStored)
    return owner === userId ? states : {}
  } catch {
    return {}
  }
}

/** Of two with one key the later argument's counts. What nobody has touched for long is left out. */
export function mergeStates(...all: StoredStates[]): StoredStates {
  const merged: StoredStates = {}
  for (const [name, states] of all.flatMap((each) => Object.entries(each))) {
    const recent = Object.entries(states).filter(([, { at }]) => Date.now() - at < KEPT_FOR_MS)
    merged[name] = { ...merged[name], ...Object.fromEntries(recent) }
  }
  return merged
}

export function writeStates(storage: Storage, owner: string | undefined, states: StoredStates): void {
  try {
    storage.setItem(STORED, JSON.stringify({ owner, states }, toStored))
  } catch {
    // It is full: what the page keeps in memory has to do.
  }
}

export const clearStates = (storage: Storage): void => storage.removeItem(STORED)
