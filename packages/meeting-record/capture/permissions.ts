import { existsSync } from 'node:fs'
import { writeFile } from 'node:fs/promises'
import path from 'node:path'
import { setTimeout as pass } from 'node:timers/promises'
import { app, systemPreferences } from 'electron'
import type { PermissionKind, PermissionStatus } from '../types.ts'
import { abortable } from './abortable.ts'
import { CapturePage } from './CapturePage.ts'

/** A refused capture may open like any other, and end soon after. */
const TRIAL_MS = 700
const SAMPLE_RATE = 24_000
/** How long the user may think about the system's question, and how often it is looked whether that has ended. */
const ANSWER_LIMIT_MS = 45_000
const ANSWER_PAUSE_MS = 1000
const REFUSED = 'NotAllowedError'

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
  const asked = path.join(app.getPath('userData'), 'system-audio-asked')
  const patience = existsSync(asked) ? 0 : ANSWER_LIMIT_MS
  const start = performance.now()
  let refusal = await tryCapture(signal)
  // The capture may be refused while the system's first question is still open.
  while (refusal === REFUSED && performance.now() - start < patience) {
    await pass(ANSWER_PAUSE_MS, null, { signal })
    refusal = await tryCapture(signal)
  }
  await writeFile(asked, '')
  mayCaptureSystem = refusal === null
  if (refusal === REFUSED) return 'denied'
  return refusal ? 'unknown' : 'granted'
}

async function tryCapture(signal: AbortSignal): Promise<string | null> {
  const page = new CapturePage()
  try {
    return await abortable(captureForAMoment(page), signal)
  } finally {
    page.close()
  }
}

async function captureForAMoment(page: CapturePage): Promise<string | null> {
  await page.load()
  await page.call('start', SAMPLE_RATE)
  const lost = new Promise<string>((resolve) => page.on('message', ({ type }) => type === 'lost' && resolve(REFUSED)))
  return (await page.call('open', 'system')) ?? Promise.race([lost, pass(TRIAL_MS, null)])
}
