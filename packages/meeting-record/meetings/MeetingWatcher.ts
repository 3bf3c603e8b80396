import { EventEmitter } from 'node:events'
import type { AudioApp, DetectedMeeting, MeetingEvents, Meetings } from '../types.ts'
import { isMeetingTitle, recognizeMeetings } from './recognizeMeetings.ts'
import type { AudioUse, SystemApps } from './systemApps.ts'

const LOOK_MS = 5000
/** A meeting that changes its devices lets go of them for a moment. */
const ENDED_AFTER_LOOKS = 3

interface Known {
  meeting: DetectedMeeting
  missed: number
}

/** Looks around every few seconds. A meeting that goes on is reported each time. */
export class MeetingWatcher extends EventEmitter<MeetingEvents> implements Meetings {
  readonly #system: SystemApps
  readonly #readTitles: () => Promise<string[]>
  /** By process id. */
  readonly #known = new Map<number, Known>()
  #timer: NodeJS.Timeout | undefined
  /** As last read: a command that fails says nothing about a meeting. */
  #uses: AudioUse[] = []
  #last: { signs: string; meetings: DetectedMeeting[] } = { signs: '', meetings: [] }

  constructor(system: SystemApps, readTitles: () => Promise<string[]>) {
    super()
    this.#system = system
    this.#readTitles = readTitles
  }

  watch(): void {
    if (this.#timer) return
    this.#timer = setInterval(() => void this.#look(), LOOK_MS)
    void this.#look()
  }

  unwatch(): void {
    clearInterval(this.#timer)
    this.#timer = undefined
    this.#known.clear()
  }

  async audioApps(): Promise<AudioApp[]> {
    return this.#system.listApps(await this.#system.readUses())
  }

  async #look(): Promise<void> {
    // What the system keeps to itself can't be helped. The next look may tell more, and until then nothing has ended.
    const meetings = await this.#findMeetings().catch(() => null)
    if (!this.#timer || !meetings) return
    for (const meeting of meetings) this.#report(meeting)
    for (const [pid, known] of this.#known) {
      if (meetings.some((meeting) => meeting.pid === pid)) continue
      known.missed += 1
      if (known.missed < ENDED_AFTER_LOOKS) continue
      this.#known.delete(pid)
      this.emit('ended', known.meeting)
    }
  }

  /** Lists the programs, which costs the most, only when the signs of a meeting have changed. */
  async #findMeetings(): Promise<DetectedMeeting[]> {
    const [uses, titles] = await Promise.all([this.#system.readUses().catch(() => this.#uses), this.#readTitles()])
    this.#uses = uses
    const telling = titles.filter(isMeetingTitle)
    const signs = JSON.stringify([uses, telling])
    if (signs !== this.#last.signs) {
      const silent = !telling.length && !uses.some(({ microphone }) => microphone)
      const meetings = silent ? [] : recognizeMeetings(await this.#system.listApps(uses), telling)
      this.#last = { signs, meetings }
    }
    return this.#last.meetings
  }

  #report(seen: DetectedMeeting): void {
    const known = this.#known.get(seen.pid)?.meeting
    // In a browser the page in front changes, and with it what can be told of the meeting.
    const meeting = known
      ? { ...known, title: seen.title || known.title, url: seen.url || known.url, shouldRecord: true }
      : seen
    this.#known.set(seen.pid, { meeting, missed: 0 })
    this.emit(known ? 'updated' : 'started', meeting)
  }
}
