import { answer, json, mutation, paged, query, type Json } from '../operation.ts'
import type { Recording, Transcript } from '../records.ts'
import { workspace } from './workspace.ts'

export const intelligenceOperations = {
  submitAiFeedback: mutation('PUT', `${workspace}/ai-feedback`, answer<unknown>(), json<Json>()),
  deleteAiFeedback: mutation('DELETE', `${workspace}/ai-feedback/{feedback_id}`, answer<void>()),
  fetchRecordingTranscript: query(`${workspace}/recordings/{recording_id}/transcript`, answer<Transcript>()),
  updateRecordingTranscript: mutation(
    'PATCH',
    `${workspace}/recordings/{recording_id}/transcript`,
    answer<Transcript>(),
    json<Json>(),
  ),
  reprocessTranscription: mutation(
    'POST',
    `${workspace}/recordings/{recording_id}/transcript/reprocess`,
    answer<Recording>(),
    json<Pick<Recording, 'language' | 'expected_speaker_count' | 'transcription_terms'>>(),
  ),
  listWorkspaceSummaryTemplates: paged(`${workspace}/summary-templates`, answer<unknown>()),
  createSummaryTemplate: mutation('POST', `${workspace}/summary-templates`, answer<unknown>(), json<Json>()),
  deleteSummaryTemplate: mutation('DELETE', `${workspace}/summary-templates/{template_id}`, answer<void>()),
  fetchSummaryTemplate: query(`${workspace}/summary-templates/{template_id}`, answer<unknown>()),
  updateSummaryTemplate: mutation(
    'PUT',
    `${workspace}/summary-templates/{template_id}`,
    answer<unknown>(),
    json<Json>(),
  ),
  cloneSummaryTemplate: mutation(
    'POST',
    `${workspace}/summary-templates/{template_id}/clone`,
    answer<unknown>(),
    json<Json>(),
  ),
  fetchSummaryTemplateSections: query(`${workspace}/summary-templates/{template_id}/sections`, answer<unknown>()),
} as const
