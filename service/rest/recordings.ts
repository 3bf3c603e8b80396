import type { AddedParticipant, ItemLocation, ParticipantInput } from '~/api/records.ts'
import type { RecordingRow } from '../data.ts'
import { later } from '../later.ts'
import { createRecordingRow } from '../rows.ts'
import { canSee, findEntity } from '../views/access.ts'
import { viewRecording, viewTranscript } from '../views/recordings.ts'
import { summarizeUser, type Viewer } from '../views/viewer.ts'
import type { CallAt, Handlers } from './handler.ts'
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
function finishProcessing(recording: RecordingRow) {
  const done = { status: 'processed', transcription_status: 'processed', summary_status: 'processed' } as const
  later(PROCESSING_TIME, () => Object.assign(recording, done))
}

/** An upload names its place as text: a section, or the item that holds it. */
const parseLocation = (text: string): ItemLocation =>
  text === '' || text === 'personal'
    ? { type: 'personal' }
    : text === 'workspace'
      ? { type: 'workspace' }
      : { type: 'parent', parent_id: text }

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
    if (!live) finishProcessing(recording)
    data.entityLinks.push(
      ...linked_entity_ids
        .filter((id) => findEntity(data, id))
        .map((id) => ({ workspace_id: workspace.id, ids: [recording.id, id] as [string, string] })),
    )
    return viewRecording(call, recording)
  },

  updateRecording(call) {
    const recording = findRecording(call, 'update')
    checkText('title', call.body.title, 1, 100)
    const { participants, ...fields } = call.body
    Object.assign(recording, fields, { updated_at: new Date().toISOString() })
    if (participants) recording.participants = participants.map((participant) => storeParticipant(call, participant))
    return viewRecording(call, recording)
  },

  deleteRecording(call) {
    const recording = findRecording(call, 'delete')
    call.data.recordings = call.data.recordings.filter((other) => other !== recording)
  },

  assignRecordingCalendarEvent: (call) =>
    viewRecording(call, Object.assign(findRecording(call, 'update'), { calendar_event: call.body })),
  clearRecordingCalendarEvent: (call) =>
    viewRecording(call, Object.assign(findRecording(call, 'update'), { calendar_event: null })),

  fetchRecordingTranscript(call) {
    const recording = findRecording(call)
    if (recording.transcription_status === 'failed') throw business('recording_transcript_not_ready')
    return viewTranscript(recording)
  },
} satisfies Handlers
