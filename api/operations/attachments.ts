import { answer, json, mutation } from '../operation.ts'
import type { Id } from '../records.ts'
import { workspace } from './workspace.ts'

export const attachmentsOperations = {
  createUserUpload: mutation(
    'POST',
    `${workspace}/upload`,
    answer<{ upload_url: string; storage_object_id: Id }>(),
    json<{ file_name: string; file_size: number; mime_type: string; purpose: string }>(),
  ),
} as const
