import type { GeneralAccess, PermissionRequest } from './access.ts'
import type { Accessory, Id, Sorted, Timestamp, WorkspaceReference } from './base.ts'
import type { EntityTreePath, MoveScope, ProcessingStatus } from './entity.ts'
import type { UserSummary } from './people.ts'
import type { CalendarEventReference, ExternalCalendarEvent } from './scheduling.ts'
import type { RecapRecipients } from './workspaces.ts'

export type RecordingStatus =
  | 'scheduled'
  | 'joining'
  | 'waiting'
  | 'joining_failed'
  | 'ongoing'
  | 'ended'
  | 'processing'
  | 'processed'
  | 'failed'
  | 'cancelled'

/** A participant as it is sent: a member of the workspace, or anyone else. */
export type ParticipantRef =
  | { type: 'user'; user_id: Id }
  | { type: 'external'; name: string; email: string | null; participant_id?: Id | null }

/** Someone who was added to the recording. */
export interface AddedParticipant {
  id: Id
  name: string
  email: string | null
  user_id: Id | null
}

/** Anyone who took part: added to the recording, or invited to its calendar event. */
export interface RecordingParticipant {
  /** Only of those who were added. */
  participant_id?: Id
  user_id: Id | null
  email: string | null
  name: string
  user?: Pick<UserSummary, 'avatar_url'>
  is_host: boolean
}

export interface RecordingCapabilities {
  can_update: boolean
  can_delete: boolean
  can_manage_access: boolean
  can_download: boolean
  can_reprocess: boolean
  can_update_transcription_options: boolean
  can_assign_calendar_event: boolean
  /** Audio may be captured into it. */
  can_record: boolean
  move_scope: MoveScope
}

export interface Recording {
  /** Also its entity's. */
  id: Id
  workspace_id: Id
  workspace: WorkspaceReference
  title: string
  accessory: Accessory | null
  status: RecordingStatus
  transcription_status: ProcessingStatus
  summary_status: ProcessingStatus
  /** The recording still accepts audio. */
  is_live: boolean
  has_video: boolean
  /** Seconds. */
  duration: number | null
  start_time: Timestamp
  thumbnail_url: string | null
  language: string | null
  expected_speaker_count: number | null
  transcription_terms: string[]
  recap_recipients: RecapRecipients
  participants: AddedParticipant[]
  all_participants: RecordingParticipant[]
  created_by: UserSummary | null
  user: UserSummary | null
  calendar_event: ExternalCalendarEvent | null
  capabilities: RecordingCapabilities
  tree_path: EntityTreePath
  general_access: GeneralAccess
}

/** The body that creates a recording, for uploads and captures alike. */
export interface RecordingCreateBody {
  input: { type: 'upload'; location: string; storage_object_id: Id } | { type: 'record' }
  source: 'desktop_upload' | 'desktop_record'
  title: string
  project_id: Id | null
  language: string
  expected_speaker_count: number | null
  transcription_terms: string[]
  summary_template_id: Id | null
  permissions: PermissionRequest[]
  recap_recipients: RecapRecipients
  participants: ParticipantRef[]
  linked_entity_ids: Id[]
  external_calendar_event: CalendarEventReference | null
  platform?: string | null
}

export interface RecordingMediaUrls {
  video_url: string | null
  audio_url: string | null
}

export interface TranscriptCaption {
  id: number
  /** Seconds from the start of the media. */
  start: number
  end: number
  text: string
  speaker_id: Id
  speaker_name: string
}

export interface TranscriptSpeaker {
  id: Id
  name: string
}

export interface Transcript {
  recording_id: Id
  /** Of two copies the higher is the newer. */
  version: number
  /** In order of start, end and id. */
  captions: TranscriptCaption[]
  speakers: TranscriptSpeaker[]
}

/** What changed in a transcript that is still growing. */
export interface TranscriptPatch {
  recording_id: Id
  version: number
  removed_captions: Pick<TranscriptCaption, 'id'>[]
  upserted_captions: TranscriptCaption[]
  /** All of them. */
  speakers: TranscriptSpeaker[]
}

/** `reset` asks for the whole transcript again. */
export type TranscriptEvent = { type: 'reset' } | { type: 'update'; data: { update: TranscriptPatch } }

export interface RecordingFilter {
  from?: Timestamp
  to?: Timestamp
  user_id?: Id
  participant_emails?: string[]
  /** Seconds. */
  duration_min?: number
  duration_max?: number
}
export interface RecordingListQuery extends RecordingFilter, Sorted<'start_time'> {
  scope?: 'my' | 'shared_with_me'
  linked_entity_id?: Id
}

export interface RecordingUpdate extends Partial<
  Pick<Recording, 'title' | 'recap_recipients' | 'language' | 'expected_speaker_count' | 'transcription_terms'>
> {
  /** The whole list. */
  participants?: ParticipantRef[]
}
