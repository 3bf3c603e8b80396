/*
 * Plays a made-up meeting into a live recording, one line every four seconds. `runMeeting` owns
 * the chain of timers, `sayLine` adds and publishes a caption, and `think` follows with a
 * reasoning note or, at every third line, an insight and a summary. Rows are changed before the
 * matching event is published. The chain stops when the recording is no longer live or nobody
 * follows either channel, and in the second case another call of `runMeeting` takes it up again.
 */
import type { Id, LiveAssistEvent, TranscriptPatch } from '~/api/records.ts'
import type { RecordingRow, ServiceData } from '../data.ts'
import type { Surroundings } from '../rest/handler.ts'
import { viewTranscript } from '../views/recordings.ts'

export const assistChannel = (recordingId: Id) => `recordings/${recordingId}/live-assist`
export const transcriptChannel = (recordingId: Id) => `recordings/${recordingId}/live`

/**
 * Serves both as the wait between lines and as the length of a caption, so the transcript keeps
 * pace with the clock while it runs.
 */
const LINE_SECONDS = 4
/** After so many lines the assistant has something to say. */
const LINES_PER_INSIGHT = 3

/** What a running meeting says over and over: the service has no ears. */
const LINES = [
  'Let us start with the clinics that joined this week.',
  'Seven of them, and An Bình opens a third place in Thủ Đức.',
  'Who trains the front desk there?',
  'Hân does, on Thursday morning.',
  'Then the reminders. Two clinics still send them by hand.',
  'I will call both today.',
  'And the portal, when can patients move an appointment?',
  'Booking works. Moving it is in review.',
]

const INSIGHTS = [
  {
    kind: 'answer',
    title: 'Hân is free on Thursday until noon',
    content: 'Her calendar shows nothing before **12:00**.',
  },
  { kind: 'heads-up', title: 'Somebody took on a call', content: 'Two clinics should hear about reminders **today**.' },
  { kind: 'mismatch', title: 'Moving is not in review yet', content: 'The task still says *In progress*.' },
]

/**
 * Finds the row or stores an empty one, so a first look also adds to the data. Callers get the
 * stored row itself, and what they change on it is kept.
 */
export function liveAssistOf(data: ServiceData, recording_id: Id) {
  let assist = data.liveAssists.find((row) => row.recording_id === recording_id)
  if (!assist) {
    const customization = { custom_instruction: null, insight_interval_seconds: null, use_entity_context: null }
    assist = { recording_id, completed: false, insights: [], summary: null, customization }
    data.liveAssists.push(assist)
  }
  return assist
}

type Live = Pick<Surroundings, 'events' | 'later'> & { data: ServiceData }
/**
 * Keyed by the data, so that two services in one process don't block each other's meetings. The
 * weak key lets the set go together with its data.
 */
const running = new WeakMap<ServiceData, Set<Id>>()

/** Goes on while the recording is live and somebody follows it. */
export function runMeeting(live: Live, recording: RecordingRow): void {
  const meetings = running.get(live.data) ?? new Set<Id>()
  running.set(live.data, meetings)
  // A second follower must not start a second chain, or lines would come twice as fast.
  if (meetings.has(recording.id)) return
  meetings.add(recording.id)
  const { events } = live
  const [assisted, written] = [assistChannel(recording.id), transcriptChannel(recording.id)]

  const next = (): void =>
    live.later(LINE_SECONDS * 1000, () => {
      // The flag is read again at each tick, so `recording` has to be the stored row and not a
      // copy.
      if (recording.is_live && events.countOf(assisted) + events.countOf(written) > 0) {
        sayLine(live, recording)
        return next()
      }
      // Forgetting the meeting comes before the check below, so that one which merely lost its
      // followers can be started again.
      meetings.delete(recording.id)
      // Still live means that only the followers left: nothing is completed and the channels stay
      // open.
      if (recording.is_live) return
      liveAssistOf(live.data, recording.id).completed = true
      events.publish(assisted, { data: { event: 'completed' } satisfies LiveAssistEvent })
      events.end(assisted)
      events.end(written)
    })
  next()
}

function sayLine({ data, events }: Live, recording: RecordingRow): void {
  const { transcript, participants } = recording
  const count = transcript.captions.length
  const voice = 1 + (count % 2)
  // Without participants the remainder is NaN and the lookup finds nothing, so two invented
  // speakers take turns.
  const { id: speaker_id, name } = participants[count % participants.length] ?? {
    id: `speaker-${voice}`,
    name: `Speaker ${voice}`,
  }
  if (!recording.speakers.some(({ id }) => id === speaker_id)) recording.speakers.push({ id: speaker_id, name })
  // A line starts where the last one ended: after an end at 20 it runs from 20 to 24, and the
  // first starts at 0.
  const start = transcript.captions.at(-1)?.end ?? 0
  const text = LINES[count % LINES.length]!
  // Somebody may have deleted lines meanwhile.
  const id = Math.max(0, ...transcript.captions.map((caption) => caption.id)) + 1
  transcript.captions.push({ id, start, end: start + LINE_SECONDS, text, speaker_id })
  transcript.version += 1
  const { version, captions, speakers } = viewTranscript(recording)
  // The patch carries the new caption alone, which relies on the view keeping it last.
  const update: TranscriptPatch = {
    recording_id: recording.id,
    version,
    removed_captions: [],
    upserted_captions: captions.slice(-1),
    speakers,
  }
  events.publish(transcriptChannel(recording.id), {
    data: { event: 'transcript-changed', type: 'update', data: { update } },
  })
  think({ data, events }, recording.id, count + 1)
}

function think({ data, events }: Pick<Live, 'data' | 'events'>, recordingId: Id, lines: number): void {
  const tell = (event: LiveAssistEvent) => events.publish(assistChannel(recordingId), { data: event })
  if (lines % LINES_PER_INSIGHT !== 0) {
    tell({ event: 'reasoning', index: lines, delta: { text: `Listening to line ${lines}.` } })
    return
  }
  const assist = liveAssistOf(data, recordingId)
  const insight = INSIGHTS[(lines / LINES_PER_INSIGHT) % INSIGHTS.length]!
  // A new array instead of a push, so the list handed out with an earlier event doesn't change
  // afterwards.
  assist.insights = [
    ...assist.insights,
    {
      ...insight,
      id: crypto.randomUUID(),
      status: 'active',
      follow_up_queries: [],
      created_at: new Date().toISOString(),
    },
  ]
  assist.summary = {
    summary_sections: [
      { title: 'So far', content: `${lines} things were said, about clinics, reminders and the portal.` },
    ],
  }
  tell({ event: 'insights', insights: assist.insights })
  tell({ event: 'summary', summary: assist.summary })
}
