import { answer, direct, json, mutation, paged, query, stream, type Json } from '../operation.ts'
import type { FileRecord, ItemLocation } from '../records.ts'
import { workspace } from './workspace.ts'

export const filesOperations = {
  createDoc: mutation('POST', `${workspace}/files`, answer<FileRecord>(), json<{ location: ItemLocation }>()),
  deleteFile: mutation('DELETE', `${workspace}/files/{file_id}`, answer<void>()),
  renameFile: mutation('PATCH', `${workspace}/files/{file_id}`, answer<FileRecord>(), json<{ title: string }>()),
  createFileAttachment: direct('POST', `${workspace}/files/{file_id}/attachments`, answer<unknown>(), json<Json>()),
  updateFileCursor: direct('PUT', `${workspace}/files/{file_id}/cursor`, answer<unknown>(), json<Json>()),
  getDoc: query(`${workspace}/files/{file_id}/doc`, answer<unknown>()),
  submitDocEdits: direct('POST', `${workspace}/files/{file_id}/doc/edits`, answer<unknown>(), json<Json>()),
  streamFileEvents: stream('GET', `${workspace}/files/{file_id}/events`),
  listFileRevisions: paged(`${workspace}/files/{file_id}/revisions`, answer<unknown>()),
  restoreFileRevision: mutation(
    'POST',
    `${workspace}/files/{file_id}/revisions/{revision}/restore`,
    answer<FileRecord>(),
  ),
} as const
