import { setTimeout as pass } from 'node:timers/promises'
import { systemPreferences } from 'electron'
import type { PermissionKind, PermissionStatus } from '../types.ts'
import { abortable } from './abortable.ts'
import { CapturePage } from './CapturePage.ts'

/** A refused capture may open like any other, and end soon after. */
const TRIAL_MS = 700
const SAMPLE_RATE = 24_000

let mayCaptureSystem = false

export async function requestPermission(
  kind: PermissionKind,
  { signal }: { signal: AbortSignal },
): Promise<PermissionStatus> {
  if (process.platform !== 'darwin') {
    const isMicrophone = kind === 'microphone'
    return isMicrophone && systemPreferences.getMediaAccessStatus(kind) === 'denied' ? 'denied' : 'granted'
  }
  if (kind === 'system-audio') return mayCaptureSystem ? 'granted' : askBySystemCapture(signal)
  return (await abortable(systemPreferences.askForMediaAccess(kind), signal)) ? 'granted' : 'denied'
}

/** macOS answers no question about its sound. It asks the user when somebody captures it, so that is tried. */
async function askBySystemCapture(signal: AbortSignal): Promise<PermissionStatus> {
  const page = new CapturePage()
  try {
    const refusal = await abortable(tryCapture(page), signal)
    mayCaptureSystem = refusal === null
    if (refusal === 'NotAllowedError') return 'denied'
    return refusal ? 'unknown' : 'granted'
  } finally {
    page.close()
  }
}

async function tryCapture(page: CapturePage): Promise<string | null> {
  await page.load()
  await page.call('start', SAMPLE_RATE)
  const lost = new Promise<string>((resolve) =>
    page.on('message', ({ type }) => type === 'lost' && resolve('NotAllowedError')),
  )
  return (await page.call('open', 'system')) ?? Promise.race([lost, pass(TRIAL_MS, null)])
}
