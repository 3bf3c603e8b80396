/*
 * Maps the form's fields to the service's names, trims the title and reduces participants and
 * related items to references.
 */
import type { ContextItem, Id, ParticipantRef, RecordingCreateBody } from '~/api/records.ts'
import type { RecordingFields } from '~/bridge/uploads.ts'

/** The body that creates a recording, for uploads and captures alike. */
export function buildRecordingCreateBody(
  fields: RecordingFields,
  input: RecordingCreateBody['input'],
  source: RecordingCreateBody['source'],
): RecordingCreateBody {
  // `findCreatedRecording` compares this trimmed title exactly when it looks for a lost recording.
  return {
    input,
    source,
    title: fields.title.trim(),
    project_id: fields.projectId,
    language: fields.language,
    expected_speaker_count: fields.expectedSpeakerCount,
    transcription_terms: fields.transcriptionTerms,
    summary_template_id: fields.summaryTemplateId,
    permissions: fields.permissions,
    recap_recipients: fields.recapRecipients,
    participants: fields.participants.map(participantInput),
    linked_entity_ids: fields.relatedItems.map(entityId),
    external_calendar_event: fields.externalCalendarEvent,
  }
}

/**
 * A `user_id` wins over the other details. Without one the person is external, and a null
 * `participant_id` marks somebody who has no id yet.
 */
function participantInput({ id, name, email, user_id }: RecordingFields['participants'][number]): ParticipantRef {
  if (user_id) return { type: 'user', user_id }
  return { type: 'external', name, email, participant_id: id ?? null }
}

/**
 * An inaccessible item carries its id directly, so it stays linked although its details are
 * hidden.
 */
const entityId = (item: ContextItem): Id => (item.type === 'entity' ? item.data.item.data.id : item.data.entity_id)
