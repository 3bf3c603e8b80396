/*
 * Declares the upload request of a workspace, a POST that by default is not sent again.
 */
import { answer, json, mutation } from '../operation.ts'
import type { UserUpload, UserUploadRequest } from '../records.ts'
import { workspace } from './workspace.ts'

export const attachmentsOperations = {
  createUserUpload: mutation('POST', `${workspace}/upload`, answer<UserUpload>(), json<UserUploadRequest>()),
} as const
