import { desktopCapturer, systemPreferences } from 'electron'
import { LiveSession } from './capture/LiveSession.ts'
import { requestPermission } from './capture/permissions.ts'
import { captureError } from './errors.ts'
import { macApps } from './meetings/macApps.ts'
import { MeetingWatcher } from './meetings/MeetingWatcher.ts'
import { windowsApps } from './meetings/windowsApps.ts'
import type { CaptureOptions, CaptureTarget, MeetingRecord } from './types.ts'

/** macOS would ask the user for the screen, which only the titles of windows need. */
const mayReadTitles = () =>
  process.platform !== 'darwin' || systemPreferences.getMediaAccessStatus('screen') === 'granted'

async function readWindowTitles(): Promise<string[]> {
  if (!mayReadTitles()) return []
  const windows = await desktopCapturer.getSources({ types: ['window'], thumbnailSize: { width: 0, height: 0 } })
  return windows.map(({ name }) => name)
}

let running: LiveSession | undefined

async function startCapture(target: CaptureTarget, options: CaptureOptions): Promise<LiveSession> {
  if (running && !running.ended) throw captureError('AlreadyRunningError', 'Another capture is still running')
  running = await LiveSession.start(target, options)
  return running
}

/** Detects and captures on macOS and Windows, with what the desktop runtime and the system's own commands offer. */
export const systemRecord: MeetingRecord = {
  meetings: new MeetingWatcher(process.platform === 'darwin' ? macApps : windowsApps, readWindowTitles),
  permissions: { request: requestPermission },
  capture: { start: startCapture },
}
