/*
 * Meetings reported by the detector enter through #offer, which keeps them in a map by key and
 * either attaches an offer after a calendar lookup or sets an interrupted capture to go on. The
 * recorder's state changes enter through #follow, which withdraws prompts that no longer fit the
 * capture and then tries resumptions that are waiting. The user's answers come in by prompt id. No
 * finished list is stored: getPrompts builds it from the map, the notices and resumed captures,
 * and the countdown, and 'change' carries it whole.
 */
import { randomUUID } from 'node:crypto'
import { EventEmitter } from 'node:events'
import { i18n } from '@lingui/core'
import type { ApiClient } from '~/api/client.ts'
import type { Id } from '~/api/records.ts'
import { Logger } from '~/bridge/logger.ts'
import type { MeetingPrompt } from '~/bridge/meetingPrompts.ts'
import type {
  CaptureInterruption,
  CaptureSource,
  MeetingRef,
  RecorderNotice,
  RecorderState,
} from '~/bridge/recorder.ts'
import type { DetectedMeeting, MeetingRecord } from '~/packages/meeting-record/types.ts'
import { EndedCountdown } from './EndedCountdown.ts'
import { findCalendarEvent } from './findCalendarEvent.ts'
import type { Recorder } from '../Recorder.ts'

/**
 * The pause between attempts to go on with an interrupted capture when a start has failed: 15
 * seconds.
 */
const RESUME_AGAIN_MS = 15_000

const log = new Logger('meeting-prompts')

interface Options {
  meetingRecord: Pick<MeetingRecord, 'meetings'>
  recorder: Recorder
  client: ApiClient
  /** The workspace that recordings are made in. */
  getWorkspaceId(): Id | null
}

/** One that is taking place. With neither an offer nor a capture it is being looked up, or has been dealt with. */
interface Meeting {
  ref: MeetingRef
  source: CaptureSource
  /**
   * The workspace is the one whose calendar was asked. The recording is made there even if the
   * user has changed to another before accepting.
   */
  offer?: { prompt: MeetingPrompt & { type: 'detected' }; workspaceId: Id }
  /** Its recording, which is to go on. */
  interrupted?: CaptureInterruption
  /** The user knows that it couldn't. */
  told?: true
}

/**
 * Title and address stay out of the key, so a meeting whose title changes keeps its entry.
 * Platform x with pid 812 gives "x:812", and two meetings in one process share it.
 */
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
  /** By key. None is offered twice while it lasts. */
  readonly #meetings = new Map<string, Meeting>()
  /** Notices and resumed captures. */
  #others: Extract<MeetingPrompt, { type: 'notice' | 'resumed' }>[] = []
  readonly #ended = new EndedCountdown((recordingId) => this.#endAfterMeeting(recordingId))
  /**
   * While false, #offer ignores what is detected.
   */
  #watching = false
  /**
   * Kept apart from the focused one because a countdown waits for either: each setter passes both
   * to pauseAt.
   */
  #hovered: string | null = null
  #focused: string | null = null

  constructor(options: Options) {
    super()
    this.#options = options
    this.#recorder = options.recorder
    const { meetings } = options.meetingRecord
    meetings.on('started', (meeting) => void this.#offer(meeting))
    // An update takes the same way as a start. A meeting that was skipped at first, say during
    // another capture, gets its chance here, and one already in the map is left alone.
    meetings.on('updated', (meeting) => void this.#offer(meeting))
    meetings.on('ended', (meeting) => this.#meetingEnded(refer(meeting).key))
    this.#recorder.on('notice', (notice) => this.#notify(notice))
    this.#recorder.on('change', (state) => this.#follow(state))
  }

  getPrompts(): MeetingPrompt[] {
    const detected = [...this.#meetings.values()].flatMap(({ offer }) => offer?.prompt ?? [])
    const prompts = [...detected, ...this.#others, ...(this.#ended.prompt ? [this.#ended.prompt] : [])]
    // The mark goes on a copy, so the stored prompt doesn't keep it when the focus moves on.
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
    this.#ended.drop()
    // Notices stay, but meetings are forgotten. A calendar lookup still under way finds its entry
    // gone and makes no offer.
    this.#meetings.clear()
    this.#publish()
  }

  async startRecording(promptId: string): Promise<void> {
    const meeting = this.#findOffered(promptId)
    // A second click ends here, since the first has set starting already.
    if (!meeting?.offer || meeting.offer.prompt.starting || this.#recorder.capturing) return
    const { prompt, workspaceId } = meeting.offer
    // This has to happen before the recorder starts: #follow tells the accepted offer from the
    // others by this mark. A new object leaves lists that were already sent out as they were.
    meeting.offer = { prompt: { ...prompt, starting: true }, workspaceId }
    this.#publish()

    const title = prompt.title ?? formatTime(prompt.detectedAt)
    const result = await this.#recorder.start({
      target: { type: 'new', workspaceId, title, calendarEvent: prompt.calendarEvent?.reference ?? null },
      source: meeting.source,
      meeting: meeting.ref,
    })
    // Success or not, the offer goes, unless #follow has removed it already. After an error just
    // the notice remains.
    this.dismiss(promptId)
    if (result.type === 'error') this.#notify({ type: 'failed', operation: 'start', title, error: result.error })
  }

  async endRecording(promptId: string): Promise<void> {
    // Both kinds name a recording that is running and can be ended from their card. Other ids end
    // here without effect.
    const prompt = [this.#ended.prompt, ...this.#others].find((other) => other?.id === promptId)
    if (prompt?.type !== 'ended' && prompt?.type !== 'resumed') return
    this.dismiss(promptId)
    await this.#recorder.end('user_stopped', prompt.recordingId)
  }

  /** A countdown waits while the user points at it. */
  setHoveredPrompt(promptId: string | null): void {
    this.#hovered = promptId
    // Hovering changes nothing in the list itself, so it is sent just when the countdown reports a
    // change. Focus is also marked on the prompt, so setFocusedPrompt sends it regardless.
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
    // The id doesn't tell which kind of prompt it belongs to, so all three places are tried.
    if (this.#ended.prompt?.id === promptId) this.#ended.drop()
    delete this.#findOffered(promptId)?.offer
    this.#others = this.#others.filter(({ id }) => id !== promptId)
    this.#publish()
  }

  #findOffered(promptId: string): Meeting | undefined {
    return [...this.#meetings.values()].find(({ offer }) => offer?.prompt.id === promptId)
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
    const ref = refer(detected)
    const { key } = ref
    if (this.#ended.prompt && this.#recorder.activeRecording?.meetingKey === key) {
      // It goes on after all.
      this.#ended.drop()
      this.#publish()
    }
    // A known key may be offered, dismissed or still being looked up. During a capture nothing is
    // stored, so that a later update can still lead to an offer.
    if (this.#meetings.has(key) || this.#recorder.capturing) return
    const meeting: Meeting = { ref, source: { type: 'app', pid: detected.pid, name: detected.appName } }
    const interrupted = this.#recorder.matchInterruption(ref)
    // This meeting was being recorded before, so its capture goes on without the user being asked
    // again.
    if (interrupted) {
      this.#meetings.set(key, { ...meeting, interrupted })
      return this.#resume()
    }

    const workspaceId = this.#options.getWorkspaceId()
    if (!workspaceId) return
    // Stored before the lookup, so that an update arriving meanwhile doesn't begin a second one.
    this.#meetings.set(key, meeting)
    try {
      const prompt = await this.#describe(detected, workspaceId)
      // Compared by identity, not by key: the meeting may have ended and another begun in the same
      // process, with an entry of its own.
      if (this.#meetings.get(key) !== meeting || this.#recorder.capturing) return
      if (this.#options.getWorkspaceId() !== workspaceId) {
        // The user has gone to another one meanwhile, with another calendar.
        this.#meetings.delete(key)
        return await this.#offer(detected)
      }
      meeting.offer = { prompt, workspaceId }
      this.#publish()
    } catch (error) {
      log.error(error, 'Meeting suggestion could not be loaded')
      // Forgotten, so that the next update tries again.
      if (this.#meetings.get(key) === meeting) this.#meetings.delete(key)
    }
  }

  async #describe(
    { title, platform, appName, url }: DetectedMeeting,
    workspaceId: Id,
  ): Promise<MeetingPrompt & { type: 'detected' }> {
    // Taken before the request, so that it is the time of detection and not of the answer.
    const detectedAt = new Date().toISOString()
    const calendarEvent = await findCalendarEvent(this.#options.client, workspaceId)
    // The event's title goes first, then the window's. If that is just spaces the title is null,
    // and startRecording names the recording by its time.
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
  async #resume(): Promise<void> {
    if (!this.#recorder.knowsUser || this.#recorder.capturing) return
    const isReady = ({ interrupted }: Meeting) => interrupted && !this.#recorder.isSaving(interrupted.recordingId)
    // One that is still being saved is passed over. #follow calls this again at each change of the
    // recorder's state.
    const meeting = [...this.#meetings.values()].find(isReady)
    if (!meeting?.interrupted) return
    const { ref, source, interrupted } = meeting
    // Removed before the start, whose state changes lead back here through #follow and would
    // otherwise pick the same meeting again.
    delete meeting.interrupted
    const { recordingId, workspaceId, title } = interrupted
    if (!this.#recorder.getState().interrupted.some((other) => other.recordingId === recordingId)) {
      // It was ended or dismissed meanwhile, or is another user's: the meeting can be recorded anew.
      this.#meetings.delete(ref.key)
      return
    }
    const target = { type: 'existing', workspaceId, recordingId } as const
    const result = await this.#recorder.start({ target, source, meeting: ref })
    if (result.type === 'started') {
      this.#others.push({ type: 'resumed', id: randomUUID(), recordingId, title })
      this.#publish()
    } else if (result.type === 'error' && result.error.type === 'ended') {
      // Once forgotten, the meeting can be offered as a new one at its next update.
      this.#meetings.delete(ref.key)
    } else if (result.type === 'error') {
      // Attempts may repeat every 15 seconds, but the notice appears once per meeting.
      if (!meeting.told) this.#notify({ type: 'failed', operation: 'start', title, error: result.error })
      meeting.told = true
      if (result.error.type !== 'failed') return
      // The service, the disk or the sound may be back before the meeting is over.
      setTimeout(() => {
        // If the meeting has left the map by then, this has no effect, since #resume searches the
        // map alone.
        meeting.interrupted = interrupted
        void this.#resume()
      }, RESUME_AGAIN_MS)
    }
  }

  #meetingEnded(key: string): void {
    this.#recorder.forgetMeeting(key)
    this.#meetings.delete(key)

    const active = this.#recorder.activeRecording
    if (this.#watching && active?.meetingKey === key && !this.#ended.prompt) {
      const { id, title } = active.recording
      // The countdown can end the recording too, so it takes the place of the card that said it
      // was resumed.
      this.#others = this.#others.filter((prompt) => prompt.type !== 'resumed' || prompt.recordingId !== id)
      this.#ended.start(id, title)
    }
    this.#publish()
  }

  /**
   * Nobody waits for this call, so a failure is logged here. The reason given differs from the
   * 'user_stopped' of endRecording.
   */
  #endAfterMeeting(recordingId: Id): void {
    this.#publish()
    this.#recorder
      .end('meeting_ended', recordingId)
      .catch((error) => log.error(error, 'Recording could not be stopped after the meeting ended'))
  }

  #follow({ capture }: RecorderState): void {
    // Null in any state but recording, which clears the countdown and the resumed cards below.
    // Notices stay until they are dismissed.
    const recordingId = capture.status === 'recording' ? capture.recording.id : null
    if (this.#ended.prompt && this.#ended.prompt.recordingId !== recordingId) this.#ended.drop()
    this.#others = this.#others.filter((prompt) => prompt.type === 'notice' || prompt.recordingId === recordingId)
    if (capture.status !== 'idle') {
      const offered = [...this.#meetings.values()].filter(({ offer }) => offer)
      // With A accepted and B also offered, B is forgotten and may be offered again later, while A
      // keeps its card until the recording runs. If the capture began elsewhere, no offer is
      // starting: both lose their offers but stay in the map, and so aren't offered again.
      const isOfOther = offered.some(({ offer }) => offer?.prompt.starting)
      for (const meeting of offered) {
        const isStarting = meeting.offer?.prompt.starting
        // Nobody has turned it down: it may go on after the one that is recorded now.
        if (isOfOther && !isStarting) this.#meetings.delete(meeting.ref.key)
        else if (capture.status === 'recording' || !isStarting) delete meeting.offer
      }
    }
    this.#publish()
    void this.#resume()
  }
}

/** The address, when it is one that a page may offer as a link. */
function safeUrl(address: string): string | null {
  // The constructor throws on an address it can't parse.
  if (!URL.canParse(address)) return null
  const { protocol, username, password, href } = new URL(address)
  return protocol === 'https:' && !username && !password ? href : null
}

/**
 * The locale is read at each call, so a change of language takes effect at once.
 */
const formatTime = (time: string) =>
  new Intl.DateTimeFormat(i18n.locale, { dateStyle: 'medium', timeStyle: 'short' }).format(new Date(time))
