import { finished } from 'node:stream/promises'
import { Logger } from '~/bridge/logger.ts'
import type { LogFields } from '~/bridge/logs.ts'
import type { CaptureSource } from '~/bridge/recorder.ts'
import type { CaptureSession, MeetingRecord, MixedAudio } from '~/packages/meeting-record/types.ts'
import { waitAtMost } from '../waitAtMost.ts'
import { SAMPLE_RATE } from './audioFormat.ts'
import type { SpoolAudioFile } from './delivery/SpoolAudioFile.ts'

const STOP_LIMIT_MS = 10_000

const log = new Logger('recorder')

export const sourceFields = (source: CaptureSource): LogFields =>
  source.type === 'app' ? { source: 'app', app_pid: source.pid } : { source: 'system' }

export async function startSession(
  module: MeetingRecord,
  source: CaptureSource,
  signal: AbortSignal,
): Promise<CaptureSession> {
  const session = await module.capture.start(source.type === 'app' ? { type: 'process', pid: source.pid } : source, {
    microphone: 'auto',
    mix: { sampleRate: SAMPLE_RATE },
    signal,
  })
  session.mixedAudio.on('error', (error) => log.error(error, 'Capture audio failed'))
  return session
}

/**
 * Completes when all of the session's audio has come. One that can't be stopped counts as stopped, or nothing else could
 * ever be recorded.
 */
export async function stopSession(session: CaptureSession): Promise<void> {
  const stop = async () => {
    await session.stopRecording()
    await audioEnd(session)
  }
  await waitAtMost(STOP_LIMIT_MS, stop(), 'The capture session did not stop in time').catch((error) =>
    log.error(error, 'Capture session could not be stopped'),
  )
}

/** The audio may also close without an end, which leaves nothing more to wait for either. */
export const audioEnd = ({ mixedAudio }: CaptureSession): Promise<void> => finished(mixedAudio).catch(() => {})

/** Writes the audio to the file for as long as the file takes it. Returns a function that lets go of the file. */
export function spoolAudio(mixedAudio: MixedAudio, file: SpoolAudioFile): () => void {
  // Audio that has nowhere to go must still flow, or its end never comes.
  const discard = () => {
    mixedAudio.unpipe(file)
    mixedAudio.resume()
  }
  mixedAudio.pipe(file, { end: false })
  file.on('error', discard)
  if (file.errored) discard()
  return () => {
    file.off('error', discard)
    discard()
  }
}
