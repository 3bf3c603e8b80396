import { mkdir, rm } from 'node:fs/promises'
import path from 'node:path'
import { Logger } from '~/bridge/logger.ts'
import { move } from '../../move.ts'
import { convertToWav } from './convertToWav.ts'
import { recordingIdOf, sessionPath } from './SpoolSession.ts'

const log = new Logger('recording-delivery')

/** Beside the spool, since all that is in there is delivered after the next sign-in. */
export const unsavedRoot = (spool: string) => `${spool}-unsaved`

export const audioPath = (folder: string) => path.join(folder, 'audio.pcm')

/** Keeps audio that the service doesn't take, out of the way of the recording's next folder. Returns the new place. */
export async function setFolderAside(folder: string): Promise<string> {
  const root = unsavedRoot(path.dirname(folder))
  await mkdir(root, { recursive: true })
  const aside = path.join(root, `${path.basename(folder)}.${Date.now()}`)
  await move(folder, aside)
  // The user has nothing that plays the bare samples. Whoever waits here may have a capture to start.
  void convertToWav(audioPath(aside), path.join(aside, 'audio.wav')).catch((error) =>
    log.error(error, 'Unsaved recording stays as it was captured', { recording_id: recordingIdOf(aside) }),
  )
  return aside
}

/** The session goes first: what a crash leaves behind is then no recording, instead of one that lost its audio. */
export async function removeFolder(folder: string): Promise<void> {
  await rm(sessionPath(folder), { force: true })
  await rm(folder, { recursive: true, force: true })
}
