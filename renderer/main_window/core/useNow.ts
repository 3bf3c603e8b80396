import { useSyncExternalStore } from 'react'
import { isPastDate } from '~/ui/format/date.ts'
import type { DateValue } from '~/ui/format/format.ts'

const MINUTE_MS = 60_000

let now = new Date()
let timer: ReturnType<typeof setInterval>
const listeners = new Set<() => void>()

/** While nobody listens, nothing keeps the time current. */
function getNow(): Date {
  if (listeners.size === 0 && Date.now() - now.getTime() >= MINUTE_MS) now = new Date()
  return now
}

function tick(): void {
  now = new Date()
  for (const listener of listeners) listener()
}

function subscribe(listener: () => void): () => void {
  if (listeners.size === 0) timer = setInterval(tick, MINUTE_MS)
  listeners.add(listener)
  return () => {
    listeners.delete(listener)
    if (listeners.size === 0) clearInterval(timer)
  }
}

/** The time, as fresh as a minute and the same for the whole page. */
export const useNow = (): Date => useSyncExternalStore(subscribe, getNow)

/** Draws the component again in the minute in which the date passes. */
export const useIsPast = (date: DateValue | null): boolean =>
  useSyncExternalStore(subscribe, () => date !== null && isPastDate(date))
