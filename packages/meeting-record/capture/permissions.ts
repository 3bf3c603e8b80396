import { setTimeout as pass } from 'node:timers/promises'
import { systemPreferences } from 'electron'
import type { PermissionKind, PermissionStatus } from '../types.ts'
import { abortable } from './abortable.ts'
import { CapturePage } from './CapturePage.ts'

/** A refused capture opens like any other, and ends soon after. */
const TRIAL_MS = 700
const SAMPLE_RATE = 24_000

let mayCaptureSystem = false

export async function requestPermission(
  kind: PermissionKind,
  { signal }: { signal: AbortSignal },
): Promise<PermissionStatus> {
  const isMac = process.platform === 'darwin'
  if (kind === 'system-audio') return isMac ? abortable(tryCapture(), signal) : 'granted'
  if (isMac) return (await abortable(systemPreferences.askForMediaAccess('microphone'), signal)) ? 'granted' : 'denied'
  return systemPreferences.getMediaAccessStatus('microphone') === 'denied' ? 'denied' : 'unknown'
}

/** macOS answers no question about its sound, so a short capture has to ask. */
async function tryCapture(): Promise<PermissionStatus> {
  if (mayCaptureSystem) return 'granted'
  const page = new CapturePage()
  try {
    await page.load()
    await page.call('start', SAMPLE_RATE)
    const lost = new Promise<'lost'>((resolve) => page.on('message', ({ type }) => type === 'lost' && resolve(type)))
    const refusal = (await page.call('open', 'system')) ?? (await Promise.race([lost, pass(TRIAL_MS)]))
    if (refusal === 'lost' || refusal === 'NotAllowedError') return 'denied'
    mayCaptureSystem = !refusal
    return refusal ? 'unknown' : 'granted'
  } finally {
    page.close()
  }
}
