import type {
  AddedParticipant,
  CalendarEventReference,
  ItemLocation,
  ParticipantInput,
  Recording,
} from '~/api/records.ts'
import { changeEntity, recordActivity } from '../activities.ts'
import type { RecordingRow } from '../data.ts'
import { createRecordingRow } from '../rows.ts'
import { canSee } from '../views/access.ts'
import { findCalendarEvent } from '../views/calendar.ts'
import { viewRecording, viewTranscript } from '../views/recordings.ts'
import { summarizeUser, type Viewer } from '../views/viewer.ts'
import type { CallAt, Handlers, Surroundings } from './handler.ts'
import { linkEntities } from './links.ts'
import { inWorkspace, sorted } from './lists.ts'
import { findShared } from './records.ts'
import { business, checkText, find } from './refusal.ts'

const findRecording = (call: CallAt<'recording_id'>, action?: 'update' | 'delete') =>
  findShared(call, 'recording_id', call.data.recordings, 'recording', action)

const PROCESSING_TIME = 10_000

const storeParticipant = (viewer: Viewer, input: ParticipantInput): AddedParticipant => {
  if (input.type === 'external') {
    return { id: input.participant_id ?? crypto.randomUUID(), name: input.name, email: input.email, user_id: null }
  }
  const { id, name, email } = summarizeUser(viewer, input.user_id)!
  return { id: `participant-${id}`, name, email, user_id: id }
}

/** Nothing is transcribed here, but an upload is ready after a while, as pages expect. */
function finishProcessing({ later }: Surroundings, recording: RecordingRow) {
  const done = { status: 'processed', transcription_status: 'processed', summary_status: 'processed' } as const
  later(PROCESSING_TIME, () => void Object.assign(recording, done))
}

/** An upload names its place as text: a section, or the item that holds it. */
const parseLocation = (text: string): ItemLocation =>
  text === '' || text === 'personal'
    ? { type: 'personal' }
    : text === 'workspace'
      ? { type: 'workspace' }
      : { type: 'parent', parent_id: text }

function assignEvent(call: CallAt<'recording_id'>, event: CalendarEventReference | null): Recording {
  const recording = findRecording(call, 'update')
  const titleOf = (reference: CalendarEventReference | null) =>
    (reference && findCalendarEvent(call, reference)?.title) ?? null
  const [from, to] = [titleOf(recording.calendar_event), titleOf(event)]
  recordActivity(call, recording, {
    type: 'field_changed',
    change: { field: 'recording_calendar_event', from, to },
  })
  return viewRecording(call, Object.assign(recording, { calendar_event: event }))
}

export const recordingHandlers = {
  listRecordings(call) {
    const { data, user, workspace, query } = call
    const [from, to, owner, scope] = [query.get('from'), query.get('to'), query.get('user_id'), query.get('scope')]
    const [shortest, longest] = [Number(query.get('duration_min') ?? 0), Number(query.get('duration_max') ?? Infinity)]
    const emails = query.getAll('participant_emails')
    const linked = query.get('linked_entity_id')
    const rows = inWorkspace(data.recordings, workspace).filter(
      (row) =>
        canSee(call, row) &&
        (!scope || (scope === 'my') === (row.owner_id === user.id)) &&
        (!owner || row.owner_id === owner) &&
        (!from || row.start_time >= from) &&
        (!to || row.start_time <= to) &&
        (row.duration ?? 0) >= shortest &&
        (row.duration ?? 0) <= longest &&
        (!emails.length || row.participants.some(({ email }) => email !== null && emails.includes(email))) &&
        (!linked || data.entityLinks.some(({ ids }) => ids.includes(row.id) && ids.includes(linked))),
    )
    const newestFirst = rows.toSorted((a, b) => b.start_time.localeCompare(a.start_time))
    return sorted<RecordingRow>(newestFirst, query, { start_time: (row) => row.start_time }).map(
      (row) => () => viewRecording(call, row),
    )
  },

  fetchRecording: (call) => viewRecording(call, findRecording(call)),

  createRecording(call) {
    const { data, user, workspace, body } = call
    const { input, participants, linked_entity_ids, external_calendar_event } = body
    checkText('title', body.title, 1, 100)
    if (input.type === 'upload') {
      const stored = find(data.uploads, 'id', input.storage_object_id, 'storage_object')
      if (stored.sha256 === null) throw business('file_empty')
    }
    const live = input.type === 'record'
    const recording = createRecordingRow({
      workspace_id: workspace.id,
      owner_id: user.id,
      title: body.title,
      language: body.language,
      expected_speaker_count: body.expected_speaker_count,
      transcription_terms: body.transcription_terms,
      summary_template_id: body.summary_template_id,
      permissions: body.permissions,
      recap_recipients: body.recap_recipients,
      participants: participants.map((participant) => storeParticipant(call, participant)),
      calendar_event: external_calendar_event,
      location: live ? { type: 'personal' } : parseLocation(input.location),
      is_live: live,
      status: live ? 'ongoing' : 'processing',
      transcription_status: live ? 'pending' : 'processing',
      summary_status: 'pending',
    })
    data.recordings.push(recording)
    recordActivity(call, recording, { type: 'created' })
    if (!live) finishProcessing(call, recording)
    linkEntities(call, recording, linked_entity_ids)
    return viewRecording(call, recording)
  },

  updateRecording(call) {
    const recording = findRecording(call, 'update')
    checkText('title', call.body.title, 1, 100)
    const { participants, ...fields } = call.body
    changeEntity(call, { type: 'recording', row: recording }, fields)
    if (participants) recording.participants = participants.map((participant) => storeParticipant(call, participant))
    return viewRecording(call, recording)
  },

  deleteRecording(call) {
    const recording = findRecording(call, 'delete')
    call.data.recordings = call.data.recordings.filter((other) => other !== recording)
  },

  assignRecordingCalendarEvent: (call) => assignEvent(call, call.body),
  clearRecordingCalendarEvent: (call) => assignEvent(call, null),

  fetchRecordingTranscript(call) {
    const recording = findRecording(call)
    if (recording.transcription_status === 'failed') throw business('recording_transcript_not_ready')
    return viewTranscript(recording)
  },
} satisfies Handlers
