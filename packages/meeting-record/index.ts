import { app } from 'electron'
import type { MeetingRecord } from './types.ts'

/** What captures on this system. Tests may ask for audio that counts. */
export async function loadMeetingRecord(): Promise<MeetingRecord> {
  if (app.isPackaged || process.env.TAVRIN_CAPTURE !== 'counter')
    return (await import('./systemRecord.ts')).systemRecord
  const { CounterModule } = await import('./counter.ts')
  // Tests reach it from outside the process by this name.
  const captureModule = new CounterModule()
  Object.assign(globalThis, { captureModule })
  return captureModule
}
