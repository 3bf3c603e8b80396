import type { Id } from '~/api/records.ts'
import { Logger } from '~/bridge/logger.ts'
import type { CaptureInterruption, MeetingRef } from '~/bridge/recorder.ts'
import { readIfPresent } from '../readIfPresent.ts'
import { SerialQueue } from '../SerialQueue.ts'
import { writeFileAtomically } from '../writeFileAtomically.ts'

const MATCH_SCORE = 3
const MAX_AGE_MS = 1_800_000
const RECENT_MS = 300_000
/** Their windows are titled by the meeting, where others may show the same title for every meeting. */
const TITLED_PLATFORMS = ['teams', 'meet', 'browser']

const log = new Logger('capture-interruptions')

/** The captures that stopped without having been ended, so that they can be resumed after the next start. */
export class CaptureInterruptionStore {
  /** Who is signed in. Other users' records stay in the file and out of everyone's sight. */
  userId: Id | undefined
  /** The file is damaged or missing: what earlier runs left is known from their folders alone. */
  lost = false
  readonly #path: string
  readonly #queue = new SerialQueue()
  readonly #records = new Map<Id, CaptureInterruption>()
  #loading: Promise<void> | undefined

  constructor(path: string) {
    this.#path = path
  }

  list(): CaptureInterruption[] {
    return [...this.#records.values()].filter(({ userId }) => !userId || userId === this.userId)
  }

  /** Any may be the user's for as long as the service hasn't said who that is. */
  get #candidates(): CaptureInterruption[] {
    return this.userId ? this.list() : [...this.#records.values()]
  }

  has(recordingId: Id): boolean {
    return this.#records.has(recordingId)
  }

  /** Once: afterwards the file can't know more, and may still hold what is being deleted. */
  load(): Promise<void> {
    this.#loading ??= this.#run(async () => {
      this.lost = true
      const file = await readIfPresent(this.#path)
      if (!file) return
      const records: CaptureInterruption[] = JSON.parse(file.toString())
      for (const record of records) this.#records.set(record.recordingId, record)
      this.lost = false
    })
    return this.#loading
  }

  /** The interrupted capture that this meeting most likely belongs to. */
  match(meeting: MeetingRef): CaptureInterruption | null {
    return this.#candidates.find((record) => score(record, meeting) >= MATCH_SCORE) ?? null
  }

  set(record: CaptureInterruption): Promise<void> {
    this.#records.set(record.recordingId, record)
    return this.#write()
  }

  delete(recordingId: Id): Promise<void> {
    return this.#records.delete(recordingId) ? this.#write() : this.#queue.settle()
  }

  forgetMeeting(key: string): void {
    const record = this.#candidates.find(({ meeting }) => meeting?.key === key)
    if (record) void this.set({ ...record, meeting: null })
  }

  /** Removes every record that isn't another user's. */
  clear(userId: Id): Promise<void> {
    for (const record of this.#records.values()) {
      if (!record.userId || record.userId === userId) this.#records.delete(record.recordingId)
    }
    return this.#write()
  }

  #write(): Promise<void> {
    return this.#run(() => writeFileAtomically(this.#path, JSON.stringify([...this.#records.values()])))
  }

  #run(operation: () => Promise<void>): Promise<void> {
    return this.#queue.run(operation).catch((error) => log.error(error, 'Capture interruptions could not be saved'))
  }
}

function score({ meeting, updatedAt }: CaptureInterruption, candidate: MeetingRef): number {
  const age = Date.now() - updatedAt
  if (meeting?.key !== candidate.key || age >= MAX_AGE_MS) return 0
  const sameUrl = candidate.url && candidate.url === meeting.url
  const sameTitle = candidate.title && candidate.title === meeting.title
  const titleScore = TITLED_PLATFORMS.includes(candidate.platform) ? 2 : 1
  return 1 + (sameUrl ? 3 : 0) + (sameTitle ? titleScore : 0) + (age < RECENT_MS ? 1 : 0)
}
