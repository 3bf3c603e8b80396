/*
 * Shapes recordings and their transcripts for one viewer. `viewRecording` finds the calendar event
 * first, because the list of participants draws on it as well as the result, then adds rights,
 * section and path from the access and library views. The path is made of library items and not of
 * full recordings, so views of nested recordings don't call each other.
 */
import type { ExternalCalendarEvent, Id, Recording, RecordingParticipant, Transcript } from '~/api/records.ts'
import type { RecordingRow } from '../data.ts'
import { accessLevelOf, capabilitiesOf, moveCapabilitiesOf } from './access.ts'
import { findCalendarEvent } from './calendar.ts'
import { viewTreePath } from './library.ts'
import { pick, pictureUrl, referToWorkspace, summarizeUser, type Viewer } from './viewer.ts'

/** Who was added, then those of the calendar event whom nobody added. */
function allParticipantsOf(
  viewer: Viewer,
  { participants, owner_id }: RecordingRow,
  event: ExternalCalendarEvent | null,
): RecordingParticipant[] {
  // People are matched by email: if Ana was added and the event invites Ana and Bo, only Bo is
  // appended, as long as both entries write Ana's address in exactly the same way.
  const added = new Set(participants.map(({ email }) => email))
  const pictureOf = (id: Id | null) => {
    const user = summarizeUser(viewer, id)
    // Null for someone without an account, and spreading null adds nothing, so such a participant
    // has no `user` key at all.
    return user && { user: pick(user, 'avatar_url') }
  }
  // Without a calendar event nobody is appended.
  const invited = event?.attendees.filter(({ email }) => !added.has(email)) ?? []
  // Those who were added get their id as `participant_id`. Invited people have no such id, which
  // tells the two apart, and they are never the host.
  return [
    ...participants.map(({ id, ...participant }) => ({
      ...participant,
      ...pictureOf(participant.user_id),
      participant_id: id,
      is_host: participant.user_id === owner_id,
    })),
    ...invited.map(({ name, email }) => {
      // An attendee is tied to an account only by email; one who has none keeps a null `user_id`,
      // and without a name is shown by the address.
      const user_id = viewer.data.users.find((user) => user.email === email)?.id ?? null
      return { user_id, ...pictureOf(user_id), email, name: name ?? email, is_host: false }
    }),
  ]
}

/** There is something to transcribe, and nobody is at it. */
const isSettled = ({ status, transcription_status }: RecordingRow) =>
  (status === 'processed' || status === 'failed') &&
  (transcription_status === 'processed' || transcription_status === 'failed')

export function viewRecording(viewer: Viewer, row: RecordingRow): Recording {
  const owner = summarizeUser(viewer, row.owner_id)
  const capabilities = capabilitiesOf(viewer, row)
  const { can_update } = capabilities
  // A recording without an event keeps its empty value, and an event that can't be found gives
  // null.
  const event = row.calendar_event && findCalendarEvent(viewer, row.calendar_event)
  // `participants` stays as stored, beside the fuller `all_participants`. The rights particular to
  // recordings follow from `can_update`, so editors have them as well as the owner; processing
  // again also waits until both the recording and its transcription are processed or failed. Of
  // the move rights only the scope is given.
  return {
    ...pick(row, 'id', 'workspace_id', 'title', 'accessory', 'status', 'transcription_status', 'summary_status'),
    ...pick(row, 'is_live', 'has_video', 'duration', 'start_time', 'language', 'expected_speaker_count'),
    ...pick(row, 'transcription_terms', 'recap_recipients', 'participants'),
    workspace: referToWorkspace(viewer, row.workspace_id),
    thumbnail_url: row.has_video ? pictureUrl(viewer, `/media/meeting/${row.id}.svg`) : null,
    all_participants: allParticipantsOf(viewer, row, event),
    created_by: owner,
    user: owner,
    calendar_event: event,
    capabilities: {
      ...capabilities,
      can_download: can_update,
      can_reprocess: can_update && isSettled(row),
      can_update_transcription_options: can_update,
      can_assign_calendar_event: can_update,
      can_record: can_update,
      move_scope: moveCapabilitiesOf(viewer, row).move_scope,
    },
    tree_path: viewTreePath(viewer, row),
    general_access: accessLevelOf(row),
  }
}

/**
 * Takes no viewer and so checks no access; the caller has to do that before.
 */
export function viewTranscript({ id, transcript, speakers }: RecordingRow): Transcript {
  // Captions hold only a speaker's id. The map is built once, so that each caption finds its name
  // without searching the speakers again.
  const names = new Map(speakers.map((speaker) => [speaker.id, speaker.name]))
  return {
    recording_id: id,
    version: transcript.version,
    captions: transcript.captions.map((caption) => ({
      ...caption,
      speaker_name: names.get(caption.speaker_id) ?? '',
    })),
    speakers,
  }
}
