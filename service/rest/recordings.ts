/*
 * Handles recordings from creation, live or from an upload, to deletion, along with their calendar
 * event and media addresses. Lookups go through `findRecording`, which is given the intended
 * action when something is to be changed. Participants are turned into their stored form by one
 * helper for both creating and updating. The row is changed in place, and the answer is a fresh
 * view of it. A recording's status decides what can be asked of it, so media addresses are refused
 * until it is processed.
 */
import type { AddedParticipant, CalendarEventReference, ParticipantRef, Recording } from '~/api/records.ts'
import { changeEntity, recordActivity } from '../activities.ts'
import { createRecordingRow } from '../rows.ts'
import { startTranscription } from '../invented/transcription.ts'
import { canSee } from '../views/access.ts'
import { findCalendarEvent } from '../views/calendar.ts'
import { viewLibraryItem } from '../views/library.ts'
import { viewRecording } from '../views/recordings.ts'
import { summarizeUser, type Viewer } from '../views/viewer.ts'
import type { CallAt, Handlers } from './handler.ts'
import { linkEntities, unlinkAll } from './links.ts'
import { inWorkspace } from './lists.ts'
import { recordingFilter } from './recordingFilter.ts'
import { findShared } from './records.ts'
import { business, checkText, find } from './refusal.ts'

export const findRecording = (call: CallAt<'recording_id'>, action?: 'update' | 'delete') =>
  findShared(call, 'recording_id', call.data.recordings, 'recording', action)

const storeParticipant = (viewer: Viewer, input: ParticipantRef): AddedParticipant => {
  // An external participant keeps the id that was sent, so saving the list again does not make
  // them someone new. Without one they get a random id.
  if (input.type === 'external') {
    return { id: input.participant_id ?? crypto.randomUUID(), name: input.name, email: input.email, user_id: null }
  }
  const { id, name, email } = summarizeUser(viewer, input.user_id)!
  // The id is derived from the user's, so the same user has the same participant id on every save.
  return { id: `participant-${id}`, name, email, user_id: id }
}

function assignEvent(call: CallAt<'recording_id'>, event: CalendarEventReference | null): Recording {
  const recording = findRecording(call, 'update')
  const titleOf = (reference: CalendarEventReference | null) =>
    (reference && findCalendarEvent(call, reference)?.title) ?? null
  // Both titles are read before the row changes below, or the old one would be lost. No event, or
  // one that cannot be found, gives null.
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
    const scope = query.get('scope')
    const linked = query.get('linked_entity_id')
    const isWanted = recordingFilter(query)
    // With a scope of `my` only the user's own recordings pass; any other scope keeps only those
    // owned by others, and no scope keeps both. The linked item may stand at either end of a link,
    // so both ids are looked for in the pair.
    const rows = inWorkspace(data.recordings, workspace).filter(
      (row) =>
        canSee(call, row) &&
        isWanted(row) &&
        (!scope || (scope === 'my') === (row.owner_id === user.id)) &&
        (!linked || data.entityLinks.some(({ ids }) => ids.includes(row.id) && ids.includes(linked))),
    )
    const newestFirst = rows.toSorted((a, b) => b.start_time.localeCompare(a.start_time))
    // As with projects, views are left as functions for the paging to call.
    return (query.get('sort_direction') === 'asc' ? newestFirst.toReversed() : newestFirst).map(
      (row) => () => viewRecording(call, row),
    )
  },

  fetchRecording: (call) => viewRecording(call, findRecording(call)),

  createRecording(call) {
    const { data, user, workspace, body } = call
    const { input, participants, linked_entity_ids, external_calendar_event } = body
    checkText('title', body.title, 1, 100)
    const live = input.type === 'record'
    // Only an upload has a stored file to look up. For a live recording this stays null, and the
    // values read from it below fall back to null or false.
    const upload = live ? null : find(data.uploads, 'id', input.storage_object_id, 'storage_object')
    // A null hash is what marks an upload without content. A live recording gives undefined here,
    // which is not null, and passes.
    if (upload?.sha256 === null) throw business('file_empty')
    // A live recording begins as ongoing with its transcription pending, an uploaded one as
    // processing in both. The summary is pending either way.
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
      location: { type: 'personal' },
      is_live: live,
      upload_id: upload?.id ?? null,
      has_video: upload?.mime_type.startsWith('video/') ?? false,
      status: live ? 'ongoing' : 'processing',
      transcription_status: live ? 'pending' : 'processing',
      summary_status: 'pending',
    })
    data.recordings.push(recording)
    recordActivity(call, recording, { type: 'created' })
    // A live recording has no file to transcribe at this point, so only uploads start here.
    if (!live) startTranscription(call, recording)
    linkEntities(call, recording, linked_entity_ids)
    return viewRecording(call, recording)
  },

  updateRecording(call) {
    const recording = findRecording(call, 'update')
    checkText('title', call.body.title, 1, 100)
    // Participants are kept out of the general change because they arrive as references and must
    // be converted first. If sent, the list replaces the old one entirely, and an empty list
    // clears it; if left out, it stays.
    const { participants, ...fields } = call.body
    changeEntity(call, { type: 'recording', row: recording }, fields)
    if (participants) recording.participants = participants.map((participant) => storeParticipant(call, participant))
    return viewRecording(call, recording)
  },

  deleteRecording(call) {
    const recording = findRecording(call, 'delete')
    // Items nested in the recording would lose their parent, so they must be moved or deleted
    // first.
    if (viewLibraryItem(call, recording).has_children) throw business('entity_not_empty')
    // Links are removed while the recording is still stored, and the row itself goes last.
    unlinkAll(call, recording)
    call.data.recordings = call.data.recordings.filter((other) => other !== recording)
  },

  assignRecordingCalendarEvent: (call) => assignEvent(call, call.body),
  clearRecordingCalendarEvent: (call) => assignEvent(call, null),

  async fetchRecordingMediaUrls(call) {
    const recording = findRecording(call)
    if (recording.status !== 'processed') throw business('recording_media_not_ready')
    // The signature covers the path alone, and the origin is put in front afterwards. The id is
    // encoded so that it stays a single path segment.
    const addressOf = async (kind: string) =>
      call.origin + (await call.signAddress(`/recordings/${encodeURIComponent(recording.id)}/${kind}`))
    return { video_url: recording.has_video ? await addressOf('video') : null, audio_url: await addressOf('audio') }
  },

  sendRecordingRecap(call) {
    if (findRecording(call, 'update').summary_status !== 'processed') throw business('summary_not_ready')
  },
} satisfies Handlers
