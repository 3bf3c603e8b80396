import path from 'node:path'
import type { Id, Recording } from '~/api/records.ts'
import { readIfPresent } from '../../readIfPresent.ts'
import { writeFileAtomically } from '../../writeFileAtomically.ts'

/** Why a capture or a delivery ended; the service is told. */
export type EndReason =
  | 'user_stopped'
  | 'meeting_ended'
  | 'limit_reached'
  | 'server_completed'
  | 'save_failed'
  | 'capture_failed'
  | 'signed_out'

export interface SpoolSession {
  /** As created or last fetched. */
  recording: Recording
  /** The service's byte offset of the first byte on disk; null until the service has named one. */
  baseOffset: number | null
  /** Set once, when the recording is over. */
  endReason: EndReason | null
  /** Who captured it; absent in files of earlier versions. */
  userId?: Id
}

/** The folder's name, to which a set-aside one adds the time. */
export const recordingIdOf = (folder: string) => path.parse(folder).name

export const sessionPath = (folder: string) => path.join(folder, 'session.json')

export const writeSession = (folder: string, session: SpoolSession): Promise<void> =>
  writeFileAtomically(sessionPath(folder), JSON.stringify(session))

export class DamagedSessionError extends Error {
  override name = 'DamagedSessionError'

  constructor(cause?: unknown) {
    super('The recording has an invalid session file', { cause })
  }
}

/** Null when the folder has no session file; a file that isn't this folder's session fails. */
export async function readSession(folder: string): Promise<SpoolSession | null> {
  const file = await readIfPresent(sessionPath(folder))
  if (!file) return null
  const session = parse(file.toString())
  if (!isSession(session) || session.recording.id !== recordingIdOf(folder)) throw new DamagedSessionError()
  return session
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch (error) {
    throw new DamagedSessionError(error)
  }
}

function isSession(value: unknown): value is SpoolSession {
  if (typeof value !== 'object' || value === null) return false
  const { recording, baseOffset, endReason } = value as Partial<SpoolSession>
  return (
    typeof recording === 'object' &&
    typeof recording?.workspace_id === 'string' &&
    (baseOffset === null || Number.isSafeInteger(baseOffset)) &&
    (endReason === null || typeof endReason === 'string')
  )
}
