import { randomUUID } from 'node:crypto'
import { EventEmitter } from 'node:events'
import { i18n } from '@lingui/core'
import type { ApiClient } from '~/api/client.ts'
import type { Id } from '~/api/records.ts'
import { Logger } from '~/bridge/logger.ts'
import type { MeetingPrompt } from '~/bridge/meetingPrompts.ts'
import type { CaptureInterruption, MeetingRef, RecorderNotice, RecorderState } from '~/bridge/recorder.ts'
import type { DetectedMeeting, MeetingRecord } from '~/packages/meeting-record/types.ts'
import { EndedCountdown } from './EndedCountdown.ts'
import { findCalendarEvent } from './findCalendarEvent.ts'
import type { Recorder } from '../Recorder.ts'

const RESUME_AGAIN_MS = 15_000

const log = new Logger('meeting-prompts')

interface Options {
  meetingRecord: Pick<MeetingRecord, 'meetings'>
  recorder: Recorder
  client: ApiClient
  /** The workspace that recordings are made in. */
  getWorkspaceId(): Id | null
}

interface Detected {
  prompt: MeetingPrompt & { type: 'detected' }
  meeting: MeetingRef
  pid: number
  workspaceId: Id
}

const refer = ({ platform, pid, title, url }: DetectedMeeting): MeetingRef => ({
  key: `${platform}:${pid}`,
  platform,
  title,
  url,
})

/** Turns detected meetings into offers to record them, and what happens to a capture into notices. */
export class MeetingPromptManager extends EventEmitter<{ change: [prompts: MeetingPrompt[]] }> {
  readonly #options: Options
  readonly #recorder: Recorder
  readonly #detected = new Map<string, Detected>()
  /** Notices and resumed captures. */
  #others: Extract<MeetingPrompt, { type: 'notice' | 'resumed' }>[] = []
  readonly #ended = new EndedCountdown((recordingId) => this.#endAfterMeeting(recordingId))
  /** Meetings that were offered, resumed or are being looked up, each with the token of its lookup. */
  readonly #handled = new Map<string, symbol>()
  /** Recordings of which the user knows that they couldn't go on. */
  readonly #stuck = new Set<Id>()
  #waiting: { interrupted: CaptureInterruption; meeting: DetectedMeeting } | null = null
  #watching = false
  #hovered: string | null = null
  #focused: string | null = null

  constructor(options: Options) {
    super()
    this.#options = options
    this.#recorder = options.recorder
    const { meetings } = options.meetingRecord
    meetings.on('started', (meeting) => void this.#offer(meeting))
    meetings.on('updated', (meeting) => void this.#offer(meeting))
    meetings.on('ended', (meeting) => this.#meetingEnded(refer(meeting).key))
    this.#recorder.on('notice', (notice) => this.#notify(notice))
    this.#recorder.on('change', (state) => this.#follow(state))
  }

  getPrompts(): MeetingPrompt[] {
    const detected = [...this.#detected.values()].map(({ prompt }) => prompt)
    const prompts = [...detected, ...this.#others, ...(this.#ended.prompt ? [this.#ended.prompt] : [])]
    return prompts.map((prompt) => (prompt.id === this.#focused ? { ...prompt, focused: true } : prompt))
  }

  setWatching(watching: boolean): void {
    if (watching === this.#watching) return
    this.#watching = watching
    const { meetings } = this.#options.meetingRecord
    if (watching) {
      meetings.watch()
      return
    }
    meetings.unwatch()
    this.#waiting = null
    this.#ended.drop()
    this.#handled.clear()
    this.#detected.clear()
    this.#publish()
  }

  /** Takes the meetings that are taking place for new ones. */
  lookAgain(): void {
    if (!this.#watching) return
    this.setWatching(false)
    this.setWatching(true)
  }

  async startRecording(promptId: string): Promise<void> {
    const entry = this.#detected.get(promptId)
    if (!entry || entry.prompt.starting || this.#recorder.capturing) return
    entry.prompt = { ...entry.prompt, starting: true }
    this.#publish()

    const { prompt, meeting, pid, workspaceId } = entry
    const title = prompt.title ?? formatTime(prompt.detectedAt)
    const result = await this.#recorder.start({
      target: { type: 'new', workspaceId, title, calendarEvent: prompt.calendarEvent?.reference ?? null },
      source: { type: 'app', pid, name: prompt.appName },
      meeting,
    })
    this.dismiss(promptId)
    if (result.type === 'error') this.#notify({ type: 'failed', operation: 'start', title, error: result.error })
  }

  async endRecording(promptId: string): Promise<void> {
    const prompt = [this.#ended.prompt, ...this.#others].find((other) => other?.id === promptId)
    if (prompt?.type !== 'ended' && prompt?.type !== 'resumed') return
    this.dismiss(promptId)
    await this.#recorder.end('user_stopped', prompt.recordingId)
  }

  /** A countdown waits while the user points at it. */
  setHoveredPrompt(promptId: string | null): void {
    this.#hovered = promptId
    if (this.#ended.pauseAt([promptId, this.#focused])) this.#publish()
  }

  /** So it does while they are at its card in a main window by keyboard. */
  setFocusedPrompt(promptId: string | null): void {
    if (promptId === this.#focused) return
    this.#focused = promptId
    this.#ended.pauseAt([this.#hovered, promptId])
    this.#publish()
  }

  /** The meeting isn't offered again while it lasts. */
  dismiss(promptId: string): void {
    if (this.#ended.prompt?.id === promptId) this.#ended.drop()
    this.#detected.delete(promptId)
    this.#others = this.#others.filter(({ id }) => id !== promptId)
    this.#publish()
  }

  #publish(): void {
    this.emit('change', this.getPrompts())
  }

  #notify(notice: RecorderNotice): void {
    this.#others.push({ type: 'notice', id: randomUUID(), notice })
    this.#publish()
  }

  async #offer(detected: DetectedMeeting): Promise<void> {
    if (!this.#watching || !detected.shouldRecord) return
    const meeting = refer(detected)
    const { key } = meeting
    if (this.#ended.prompt && this.#recorder.activeRecording?.meetingKey === key) {
      // It goes on after all.
      this.#ended.drop()
      this.#publish()
    }
    if (this.#handled.has(key) || this.#recorder.capturing) return
    const token = Symbol(key)
    const interrupted = this.#recorder.matchInterruption(meeting)
    if (interrupted) {
      this.#handled.set(key, token)
      this.#waiting = { interrupted, meeting: detected }
      void this.#resumeWaiting()
      return
    }

    const workspaceId = this.#options.getWorkspaceId()
    if (!workspaceId) return
    this.#handled.set(key, token)
    try {
      const prompt = await this.#describe(detected, workspaceId)
      if (this.#handled.get(key) !== token || this.#recorder.capturing) return
      if (this.#options.getWorkspaceId() !== workspaceId) {
        // The user has gone to another one meanwhile, with another calendar.
        this.#handled.delete(key)
        return await this.#offer(detected)
      }
      this.#detected.set(prompt.id, { prompt, meeting, pid: detected.pid, workspaceId })
      this.#publish()
    } catch (error) {
      log.error(error, 'Meeting suggestion could not be loaded')
      if (this.#handled.get(key) === token) this.#handled.delete(key)
    }
  }

  async #describe(
    { title, platform, appName, url }: DetectedMeeting,
    workspaceId: Id,
  ): Promise<MeetingPrompt & { type: 'detected' }> {
    const detectedAt = new Date().toISOString()
    const calendarEvent = await findCalendarEvent(this.#options.client, workspaceId)
    return {
      type: 'detected',
      id: randomUUID(),
      title: calendarEvent?.title || title.trim() || null,
      platform,
      appName,
      meetingUrl: safeUrl(url),
      calendarEvent,
      detectedAt,
      starting: false,
    }
  }

  /** An interrupted capture goes on once the audio from before is safe, or can't be brought to safety for now. */
  async #resumeWaiting(): Promise<void> {
    if (!this.#waiting) return
    const { interrupted, meeting } = this.#waiting
    const { recordingId, workspaceId, title } = interrupted
    if (!this.#recorder.knowsUser || this.#recorder.capturing || this.#recorder.isSaving(recordingId)) return
    this.#waiting = null
    const ref = refer(meeting)
    if (!this.#recorder.getState().interrupted.some((other) => other.recordingId === recordingId)) {
      // It was ended or dismissed meanwhile, or is another user's: the meeting can be recorded anew.
      this.#handled.delete(ref.key)
      return
    }
    const result = await this.#recorder.start({
      target: { type: 'existing', workspaceId, recordingId },
      source: { type: 'app', pid: meeting.pid, name: meeting.appName },
      meeting: ref,
    })
    if (result.type === 'started') {
      this.#stuck.delete(recordingId)
      this.#others.push({ type: 'resumed', id: randomUUID(), recordingId, title })
      this.#publish()
    } else if (result.type === 'error') {
      const { error } = result
      if (error.type === 'ended') {
        this.#handled.delete(ref.key)
        return
      }
      if (!this.#stuck.has(recordingId)) this.#notify({ type: 'failed', operation: 'start', title, error })
      this.#stuck.add(recordingId)
      if (error.type === 'failed') this.#reconsiderLater(ref.key)
    }
  }

  /** The service, the disk or the sound may be back before the meeting is over. */
  #reconsiderLater(key: string): void {
    const token = this.#handled.get(key)
    setTimeout(() => {
      if (this.#handled.get(key) === token) this.#handled.delete(key)
    }, RESUME_AGAIN_MS)
  }

  #meetingEnded(key: string): void {
    this.#recorder.forgetMeeting(key)
    if (this.#waiting && refer(this.#waiting.meeting).key === key) this.#waiting = null
    this.#handled.delete(key)
    for (const [id, { meeting }] of this.#detected) if (meeting.key === key) this.#detected.delete(id)

    const active = this.#recorder.activeRecording
    if (this.#watching && active?.meetingKey === key && !this.#ended.prompt) {
      const { id, title } = active.recording
      this.#others = this.#others.filter((prompt) => prompt.type !== 'resumed' || prompt.recordingId !== id)
      this.#ended.start(id, title)
    }
    this.#publish()
  }

  #endAfterMeeting(recordingId: Id): void {
    this.#publish()
    this.#recorder
      .end('meeting_ended', recordingId)
      .catch((error) => log.error(error, 'Recording could not be stopped after the meeting ended'))
  }

  #follow({ capture }: RecorderState): void {
    const recordingId = capture.status === 'recording' ? capture.recording.id : null
    if (this.#ended.prompt && this.#ended.prompt.recordingId !== recordingId) this.#ended.drop()
    this.#others = this.#others.filter((prompt) => prompt.type === 'notice' || prompt.recordingId === recordingId)
    if (capture.status !== 'idle') {
      const isOfOther = [...this.#detected.values()].some(({ prompt }) => prompt.starting)
      for (const [id, { prompt, meeting }] of this.#detected) {
        if (capture.status === 'recording' || !prompt.starting) this.#detected.delete(id)
        // Nobody has turned it down: it may go on after the one that is recorded now.
        if (isOfOther && !prompt.starting) this.#handled.delete(meeting.key)
      }
    }
    this.#publish()
    void this.#resumeWaiting()
  }
}

/** The address, when it is one that a page may offer as a link. */
function safeUrl(address: string): string | null {
  if (!URL.canParse(address)) return null
  const { protocol, username, password, href } = new URL(address)
  return protocol === 'https:' && !username && !password ? href : null
}

const formatTime = (time: string) =>
  new Intl.DateTimeFormat(i18n.locale, { dateStyle: 'medium', timeStyle: 'short' }).format(new Date(time))
