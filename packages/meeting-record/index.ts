import { app } from 'electron'
import type { MeetingRecord } from './types.ts'

/** The module that captures on this system, or null where there is none. */
export async function loadMeetingRecord(): Promise<MeetingRecord | null> {
  if (app.isPackaged || process.env.TAVRIN_CAPTURE !== 'counter') return null
  const { CounterModule } = await import('./counter.ts')
  // Tests reach it from outside the process by this name.
  const captureModule = new CounterModule()
  Object.assign(globalThis, { captureModule })
  return captureModule
}
