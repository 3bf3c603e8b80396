import type { Recording, RecordingParticipant, Transcript } from '~/api/records.ts'
import type { RecordingRow } from '../data.ts'
import { accessLevelOf, capabilitiesOf, moveCapabilitiesOf } from './access.ts'
import { findCalendarEvent } from './calendar.ts'
import { viewTreePath } from './library.ts'
import { pick, pictureUrl, referToWorkspace, summarizeUser, type Viewer } from './viewer.ts'

/** Who was added, then the speakers whom nobody added. */
function allParticipantsOf({ participants, speakers }: RecordingRow): RecordingParticipant[] {
  const added = new Set(participants.map(({ name }) => name))
  const heard = speakers.filter(({ name }) => !added.has(name))
  return [...participants, ...heard.map(({ id, name }) => ({ id, name, email: null, user_id: null }))]
}

export function viewRecording(viewer: Viewer, row: RecordingRow): Recording {
  const owner = summarizeUser(viewer, row.owner_id)
  const capabilities = capabilitiesOf(viewer, row)
  const { can_update } = capabilities
  return {
    ...pick(row, 'id', 'workspace_id', 'title', 'accessory', 'status', 'transcription_status', 'summary_status'),
    ...pick(row, 'is_live', 'has_video', 'duration', 'start_time', 'language', 'expected_speaker_count'),
    ...pick(row, 'transcription_terms', 'recap_recipients', 'participants'),
    workspace: referToWorkspace(viewer, row.workspace_id),
    thumbnail_url: row.has_video ? pictureUrl(viewer, `/media/meeting/${row.id}.svg`) : null,
    all_participants: allParticipantsOf(row),
    created_by: owner,
    user: owner,
    calendar_event: row.calendar_event && findCalendarEvent(viewer, row.calendar_event),
    capabilities: {
      ...capabilities,
      can_download: can_update,
      can_reprocess: can_update,
      can_update_transcription_options: can_update,
      can_assign_calendar_event: can_update,
      can_record: can_update,
      move_scope: moveCapabilitiesOf(viewer, row).move_scope,
    },
    tree_path: viewTreePath(viewer, row),
    general_access: accessLevelOf(row),
  }
}

export function viewTranscript({ id, transcript, speakers }: RecordingRow): Transcript {
  const names = new Map(speakers.map((speaker) => [speaker.id, speaker.name]))
  return {
    recording_id: id,
    version: transcript.version,
    captions: transcript.captions.map((caption) => ({
      ...caption,
      speaker_name: (caption.speaker_id && names.get(caption.speaker_id)) ?? null,
    })),
    speakers,
  }
}
