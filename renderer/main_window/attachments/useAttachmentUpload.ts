import { useLingui } from '@lingui/react/macro'
import { plainFileName } from '~/api/fileNames.ts'
import type { Id, UploadedFileInput } from '~/api/index.ts'
import { errorMessage } from '../core/errors/errorMessage.ts'
import { useApiMutation } from '../core/query/useOperation.ts'
import { uploadWithXhr } from './uploadWithXhr.ts'

/** What happens to one file on its way, told to whoever sent it. */
export interface UploadCallbacks {
  /** Bytes sent so far. */
  onProgress?: (loaded: number) => void
  onUploaded: (input: UploadedFileInput) => void
  onFailed: (message: string, retry: () => void) => void
  /** Just before a retry begins. */
  onRetrying: () => void
}

export type CancelUpload = () => void
export type StartUpload = (file: File, callbacks: UploadCallbacks) => CancelUpload

export const useCreateUserUpload = () => useApiMutation('createUserUpload')

/**
 * Sends files to the service's storage. Each try asks for an address of its own, since an address takes one file once.
 * An upload goes on when the component has gone; its caller decides whether to cancel it then.
 */
export function useAttachmentUpload(workspaceId: Id): StartUpload {
  const { t } = useLingui()
  const { mutateAsync: createUpload } = useCreateUserUpload()

  return (file, { onProgress, onUploaded, onFailed, onRetrying }) => {
    const name = plainFileName(file.name)
    let canceled = false
    let request: XMLHttpRequest | undefined

    const fail = (error: unknown) => {
      if (canceled) return
      onFailed(errorMessage(t, error), () => {
        onRetrying()
        void run()
      })
    }

    async function run() {
      const body = { file_name: name, file_size: file.size, mime_type: file.type, purpose: 'attachment' } as const
      try {
        const { upload_url, storage_object_id } = await createUpload({ path: { workspace_id: workspaceId }, body })
        if (canceled) return
        request = uploadWithXhr(upload_url, file, {
          method: 'PUT',
          headers: { 'Content-Type': file.type },
          onProgress: ({ loaded }) => onProgress?.(loaded),
          onCompleted: () => {
            if (!canceled) onUploaded({ name, storage_object_id })
          },
          onError: fail,
        })
      } catch (error) {
        fail(error)
      }
    }

    void run()
    return () => {
      canceled = true
      request?.abort()
    }
  }
}
