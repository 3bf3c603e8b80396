/*
 * Declares the requests for files, their documents, revisions and events. Those made with
 * `mutation`, `query` or `paged` differ from the `direct` ones, which have no cache key and are
 * called by the callers themselves.
 */
import { answer, atOnce, direct, json, mutation, paged, query, stream } from '../operation.ts'
import type {
  Attachment,
  AttachmentInput,
  DocCursor,
  DocEditRequest,
  DocEditResult,
  DocResponse,
  FileRecord,
  FileRevision,
  ItemLocation,
} from '../records.ts'
import { workspace } from './workspace.ts'

/**
 * `updateFileCursor` passes `atOnce` because a PUT would otherwise be repeated and hold back later
 * changes. `revision` is a number in the query of `getDoc`, but a string in the path of
 * `restoreFileRevision`, as `PathOf` makes every path parameter one.
 */
export const filesOperations = {
  createDoc: mutation('POST', `${workspace}/files`, answer<FileRecord>(), json<{ location: ItemLocation }>()),
  deleteFile: mutation('DELETE', `${workspace}/files/{file_id}`, answer<void>()),
  renameFile: mutation('PATCH', `${workspace}/files/{file_id}`, answer<FileRecord>(), json<{ title: string }>()),
  createFileAttachment: direct(
    'POST',
    `${workspace}/files/{file_id}/attachments`,
    answer<Attachment>(),
    json<AttachmentInput>(),
  ),
  updateFileCursor: direct('PUT', `${workspace}/files/{file_id}/cursor`, answer<void>(), json<DocCursor>(), atOnce),
  getDoc: query(`${workspace}/files/{file_id}/doc`, answer<DocResponse, { revision?: number }>()),
  submitDocEdits: direct(
    'POST',
    `${workspace}/files/{file_id}/doc/edits`,
    answer<DocEditResult>(),
    json<DocEditRequest>(),
  ),
  streamFileEvents: stream('GET', `${workspace}/files/{file_id}/events`),
  listFileRevisions: paged(`${workspace}/files/{file_id}/revisions`, answer<FileRevision>()),
  restoreFileRevision: mutation(
    'POST',
    `${workspace}/files/{file_id}/revisions/{revision}/restore`,
    answer<FileRecord>(),
  ),
} as const
