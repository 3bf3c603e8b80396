/*
 * Declares uploads of files as recordings and the channels for them. A page gives a File to
 * resolveFile, of which only the path goes to the host, and gets an UploadSource back; start takes
 * this together with the recording's fields. Jobs are then followed through getJobs and onChange
 * and retried or removed by id, while onCreated and onFailed report single outcomes.
 */
import type { ApiError } from '~/api/errors.ts'
import type {
  CalendarEventReference,
  ContextItem,
  Id,
  PermissionRequest,
  RecapRecipients,
  Recording,
  RecordingCreateBody,
} from '~/api/records.ts'
import { fileRequest, listener, request } from './channel.ts'

/** The files that can become recordings, by their extension. */
export const UPLOAD_MIME_TYPES: Record<string, string> = {
  '.mp3': 'audio/mpeg',
  '.wav': 'audio/wav',
  '.ogg': 'audio/ogg',
  '.aac': 'audio/aac',
  '.m4a': 'audio/mp4',
  '.weba': 'audio/webm',
  '.mp4': 'video/mp4',
  '.webm': 'video/webm',
}

/** A file that the host has registered for upload. */
export interface UploadSource {
  id: string
  name: string
  size: number
  mimeType: string
}

export interface RecordingFields {
  title: string
  projectId: Id | null
  language: string
  expectedSpeakerCount: number | null
  transcriptionTerms: string[]
  summaryTemplateId: Id | null
  permissions: PermissionRequest[]
  recapRecipients: RecapRecipients
  /**
   * Only the name is certain: the e-mail address and both ids may be null.
   */
  participants: { id?: Id | null; name: string; email: string | null; user_id: Id | null }[]
  relatedItems: ContextItem[]
  externalCalendarEvent: CalendarEventReference | null
}

export interface UploadRequest {
  workspaceId: Id
  source: UploadSource
  recording: RecordingFields
  /** The chosen place in the library; may be empty. */
  location: string
  /** The dialog's own state, carried unchanged so that a later dialog can reopen it. */
  draft: unknown
}

export type UploadError = ApiError | { code: 'upload_failed'; message: string }
export type UploadStage = 'request' | 'upload'

export interface CreatedRecording {
  recording: Recording
  input: RecordingCreateBody
}

/**
 * Progress comes in bytes, unlike the recorder's 0 to 1. It has to be set against
 * `request.source.size`: 250 of 1000 is a quarter, and an empty file would give 0 / 0.
 */
export type UploadJobState =
  | { status: 'uploading'; uploadedBytes: number }
  | { status: 'complete'; created: CreatedRecording }
  | { status: 'failed'; stage: UploadStage; error: UploadError; storageObjectId: Id | null }

/**
 * Keeps the whole request, so that a retry needs nothing but the id.
 */
export interface UploadJob {
  id: string
  request: UploadRequest
  state: UploadJobState
}

/**
 * Names no job: its listener has the request, but no id to retry by.
 */
export interface UploadFailure {
  request: UploadRequest
  stage: UploadStage
  error: UploadError
}

export const uploads = {
  getJobs: request<[], UploadJob[]>('uploads:get'),
  onChange: listener<UploadJob[]>('uploads:changed'),
  onCreated: listener<CreatedRecording>('uploads:created'),
  onFailed: listener<UploadFailure>('uploads:failed'),
  resolveFile: fileRequest<UploadSource>('uploads:resolve-file'),
  start: request<[request: UploadRequest, jobId?: string]>('uploads:start'),
  retry: request<[jobId: string]>('uploads:retry'),
  remove: request<[jobId: string]>('uploads:remove'),
}
