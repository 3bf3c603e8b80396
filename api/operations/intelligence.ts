/*
 * Declares the requests for AI feedback, transcripts and summary templates. What happens after a
 * lost answer follows from the method unless an entry says otherwise: the feedback PUT is sent
 * again, the POSTs for reprocessing, creating and cloning are not, and for a DELETE 'not_found'
 * counts as done.
 */
import { answer, json, mutation, paged, query } from '../operation.ts'
import type {
  AiFeedbackBody,
  Recording,
  StoredAiFeedback,
  SummaryTemplate,
  SummaryTemplatePayload,
  SummaryTemplateQuery,
  SummaryTemplateSection,
  Transcript,
  TranscriptChangeSet,
} from '../records.ts'
import { workspace } from './workspace.ts'

/**
 * The two `once` entries narrow the defaults of PATCH and PUT. A transcript change with `changes`,
 * or a template update with `sections`, isn't sent a second time, since that could add them twice
 * or undo what others wrote in between. The names are checked against the keys of the body type,
 * so renaming a field there shows up here as a type error.
 */
export const intelligenceOperations = {
  submitAiFeedback: mutation('PUT', `${workspace}/ai-feedback`, answer<StoredAiFeedback>(), json<AiFeedbackBody>()),
  deleteAiFeedback: mutation('DELETE', `${workspace}/ai-feedback/{feedback_id}`, answer<void>()),
  fetchRecordingTranscript: query(`${workspace}/recordings/{recording_id}/transcript`, answer<Transcript>()),
  updateRecordingTranscript: mutation(
    'PATCH',
    `${workspace}/recordings/{recording_id}/transcript`,
    answer<Transcript>(),
    json<TranscriptChangeSet>(),
    { once: ['changes'] },
  ),
  reprocessTranscription: mutation(
    'POST',
    `${workspace}/recordings/{recording_id}/transcript/reprocess`,
    answer<Recording>(),
    json<Pick<Recording, 'language' | 'expected_speaker_count' | 'transcription_terms'>>(),
  ),
  listWorkspaceSummaryTemplates: paged(
    `${workspace}/summary-templates`,
    answer<SummaryTemplate, SummaryTemplateQuery>(),
  ),
  createSummaryTemplate: mutation(
    'POST',
    `${workspace}/summary-templates`,
    answer<SummaryTemplate>(),
    json<SummaryTemplatePayload>(),
  ),
  deleteSummaryTemplate: mutation('DELETE', `${workspace}/summary-templates/{template_id}`, answer<void>()),
  fetchSummaryTemplate: query(`${workspace}/summary-templates/{template_id}`, answer<SummaryTemplate>()),
  updateSummaryTemplate: mutation(
    'PUT',
    `${workspace}/summary-templates/{template_id}`,
    answer<SummaryTemplate>(),
    json<SummaryTemplatePayload>(),
    { once: ['sections'] },
  ),
  cloneSummaryTemplate: mutation(
    'POST',
    `${workspace}/summary-templates/{template_id}/clone`,
    answer<SummaryTemplate>(),
    json<SummaryTemplatePayload>(),
  ),
  fetchSummaryTemplateSections: query(
    `${workspace}/summary-templates/{template_id}/sections`,
    answer<SummaryTemplateSection[]>(),
  ),
} as const
