/*
 * Asks the service for a place to upload to, then sends the file there with a PUT.
 */
import type { Id } from '~/api/index.ts'
import { uploadWithXhr } from '../../../attachments/uploadWithXhr.ts'
import { useCreateUserUpload } from '../../../attachments/useAttachmentUpload.ts'

/** Stores a picture, and gives the id under which an entity can take it. */
export function useEntityImageUpload(workspaceId: Id) {
  const { mutateAsync: createUpload } = useCreateUserUpload()
  return async (file: File): Promise<Id> => {
    const { upload_url, storage_object_id } = await createUpload({
      path: { workspace_id: workspaceId },
      body: { file_name: file.name, file_size: file.size, mime_type: file.type, purpose: 'entity_image' },
    })
    // The callbacks settle this promise, so the id is returned only after the transfer has
    // completed, and a failed transfer rejects the whole call.
    await new Promise<void>((onCompleted, onError) => {
      uploadWithXhr(upload_url, file, {
        method: 'PUT',
        headers: { 'Content-Type': file.type },
        onCompleted,
        onError,
      })
    })
    return storage_object_id
  }
}
