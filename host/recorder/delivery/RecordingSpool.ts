import { EventEmitter } from 'node:events'
import { mkdir, readdir } from 'node:fs/promises'
import path from 'node:path'
import type { Id, Recording } from '~/api/records.ts'
import { Logger } from '~/bridge/logger.ts'
import { FRAME_BYTES } from '../audioFormat.ts'
import { RecordingDelivery, type DeliveryService } from './RecordingDelivery.ts'
import { SpoolAudioFile } from './SpoolAudioFile.ts'
import { audioPath, removeFolder, setFolderAside, unsavedRoot } from './spoolFolders.ts'
import { DamagedSessionError, readSession, recordingIdOf, writeSession, type SpoolSession } from './SpoolSession.ts'

const log = new Logger('recording-delivery')

/** The folder that keeps every recording's audio until the service has it, each in a folder named by its id. */
export class RecordingSpool extends EventEmitter<{ setAside: [recording: Recording, folder: string] }> {
  /** The recordings whose folders have lost their sessions. */
  readonly damaged = new Set<Id>()
  readonly #root: string
  readonly #service: DeliveryService

  constructor(root: string, service: DeliveryService) {
    super()
    this.#root = root
    this.#service = service
  }

  async create(recording: Recording, userId?: Id): Promise<RecordingDelivery> {
    const folder = this.#folderOf(recording)
    await mkdir(folder, { recursive: true })
    const audio = await SpoolAudioFile.create(audioPath(folder))
    const session: SpoolSession = { recording, baseOffset: null, endReason: null, userId }
    try {
      await writeSession(folder, session)
    } catch (error) {
      await audio.remove()
      throw error
    }
    return new RecordingDelivery(folder, session, audio, this.#service)
  }

  /** For a recording that is recorded into again, or ended after an interruption. */
  async open(recording: Recording, userId?: Id): Promise<RecordingDelivery> {
    const folder = this.#folderOf(recording)
    const stored = await this.#readSession(folder, recording, userId)
    if (!stored) {
      await removeFolder(folder)
      return this.create(recording, userId)
    }
    const session: SpoolSession = { recording, baseOffset: stored.baseOffset, endReason: null, userId }
    const audio = await SpoolAudioFile.reopen(audioPath(folder), FRAME_BYTES)
    try {
      await writeSession(folder, session)
    } catch (error) {
      await audio.close()
      throw error
    }
    return new RecordingDelivery(folder, session, audio, this.#service)
  }

  /**
   * Everything that earlier runs left behind, except what another user of this computer captured and what is in use.
   */
  async restore(userId?: Id, inUse: (recordingId: Id) => boolean = () => false): Promise<RecordingDelivery[]> {
    await mkdir(this.#root, { recursive: true })
    const folders = (await listFolders(this.#root)).filter((folder) => !inUse(recordingIdOf(folder)))
    const deliveries = await Promise.all(folders.map((folder) => this.#restoreFolder(folder, userId)))
    return deliveries.filter((delivery) => delivery !== null)
  }

  async restoreRecording(recording: Recording): Promise<RecordingDelivery | null> {
    return this.#restoreFolder(this.#folderOf(recording))
  }

  async discardRecording(recordingId: Id): Promise<void> {
    const folders = await this.#listAll()
    await Promise.all(folders.filter((folder) => recordingIdOf(folder) === recordingId).map(removeFolder))
  }

  async discardAccountRecordings(userId: Id): Promise<void> {
    const folders = await this.#listAll()
    await Promise.all(
      folders.map(async (folder) => {
        try {
          const session = await readSession(folder)
          if (session?.recording.created_by?.id === userId) await removeFolder(folder)
        } catch (error) {
          const recording_id = recordingIdOf(folder)
          log.error(error, 'removing deleted account recording failed', { user_id: userId, recording_id })
        }
      }),
    )
  }

  /** One folder that can't be read stays for whoever can mend it, and holds up no other. */
  async #restoreFolder(folder: string, userId?: Id): Promise<RecordingDelivery | null> {
    try {
      const session = await readSession(folder)
      if (!session) {
        await removeFolder(folder)
        return null
      }
      if (session.userId && userId && session.userId !== userId) return null
      const audio = await SpoolAudioFile.restore(audioPath(folder), FRAME_BYTES)
      return new RecordingDelivery(folder, session, audio, this.#service)
    } catch (error) {
      const recording_id = recordingIdOf(folder)
      log.error(error, 'Recording folder could not be restored', { recording_id })
      if (error instanceof DamagedSessionError) this.damaged.add(recording_id)
      return null
    }
  }

  /** Without its session nobody knows which part of the recording a folder's audio is, so the recording starts anew. */
  async #readSession(folder: string, recording: Recording, userId?: Id): Promise<SpoolSession | null> {
    try {
      return await readSession(folder)
    } catch (error) {
      if (!(error instanceof DamagedSessionError)) throw error
      log.error(error, 'Recording folder was set aside', { recording_id: recording.id })
      const aside = await setFolderAside(folder)
      this.damaged.delete(recording.id)
      // It tells whose audio it is, for when the account is deleted.
      await writeSession(aside, { recording, baseOffset: null, endReason: null, userId })
      this.emit('setAside', recording, aside)
      return null
    }
  }

  /** With those that were set aside. */
  async #listAll(): Promise<string[]> {
    const unsaved = await listFolders(unsavedRoot(this.#root)).catch(() => [])
    return [...(await listFolders(this.#root)), ...unsaved]
  }

  #folderOf({ id }: Recording): string {
    if (!/^[\w-]+$/.test(id)) throw new Error('The recording id names no folder')
    return path.join(this.#root, id)
  }
}

async function listFolders(root: string): Promise<string[]> {
  const entries = await readdir(root, { withFileTypes: true })
  return entries.filter((entry) => entry.isDirectory()).map(({ name }) => path.join(root, name))
}
