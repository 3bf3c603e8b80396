/*
 * Holds the hooks that write documents, and brings cached reads in step with what was written.
 * Creating, renaming, deleting and restoring go through useApiMutation and touch the caches in
 * onSuccess, with the helpers from docCaches and entityCaches. Edits, attachments and cursors call
 * the api directly and leave the caches alone, so what to do with an answer is up to the caller.
 */
import { useQueryClient } from '@tanstack/react-query'
import {
  api,
  type Attachment,
  type AttachmentInput,
  type DocCursor,
  type DocEditRequest,
  type DocEditResult,
  type Id,
} from '~/api/index.ts'
import { ANSWER_TIMEOUT_MS, queries } from '~/api/queries.ts'
import { useApiClient } from '../core/query/ApiProvider.tsx'
import { useApiMutation, useOperationCaches } from '../core/query/useOperation.ts'
import {
  invalidateLinkedEntities,
  invalidateLocationParent,
  propagateTitleToTreePaths,
} from '../entities/entityCaches.ts'
import { invalidateFileLists, invalidateFileQueries, replaceFileInChatCaches } from './docCaches.ts'

export function useCreateDocMutation() {
  const caches = useOperationCaches()
  return useApiMutation('createDoc', {
    onSuccess({ workspace_id }, { body }) {
      invalidateLocationParent(caches, workspace_id, body.location)
      invalidateFileLists(caches, workspace_id)
    },
  })
}

export function useRenameFile() {
  const caches = useOperationCaches()
  return useApiMutation('renameFile', {
    // The body is laid over the cached file: { title: 'Plan' } replaces the title and keeps the
    // other fields.
    showEarly: (early, { path, body }) =>
      early.update('getDoc', { path }, (doc) => ({ ...doc, file: { ...doc.file, ...body } })),
    onSuccess(file) {
      propagateTitleToTreePaths(caches, file)
      // The first file says which one to look for, the second what to put in its place. Without
      // the second the chats would lose the document.
      replaceFileInChatCaches(caches, file, file)
      invalidateFileQueries(caches, file)
    },
  })
}

export function useDeleteFile() {
  const client = useApiClient()
  const cache = useQueryClient()
  const caches = useOperationCaches()
  return useApiMutation('deleteFile', {
    onSuccess(_, { path }) {
      const { workspace_id, file_id } = path
      // No replacement is given, so messages drop the file, and a thread about it is left with no
      // scope item.
      replaceFileInChatCaches(caches, { id: file_id, workspace_id })
      // A page that still shows it would read it again, and find nothing.
      const { queryKey } = queries.getDoc({ client, path })
      // Being inactive means that no mounted component uses the entry; one that is still on a page
      // stays in the cache.
      cache.removeQueries({ queryKey, exact: true, type: 'inactive' })
      invalidateFileLists(caches, workspace_id)
      invalidateLinkedEntities(caches, workspace_id, [file_id])
    },
  })
}

export function useRestoreFileRevision() {
  const caches = useOperationCaches()
  // Restoring changes the present document as well as its history, so this covers the document,
  // its revisions and the file lists.
  return useApiMutation('restoreFileRevision', { onSuccess: (file) => invalidateFileQueries(caches, file) })
}

/** Saves edits, also when the page goes meanwhile. Throws the service's refusal. */
export function useEditDoc(workspace_id: Id, file_id: Id): (edits: DocEditRequest) => Promise<DocEditResult> {
  const client = useApiClient()
  const path = { workspace_id, file_id }
  return async (body) => {
    // The time runs from the moment the signal is made, so every save needs its own; one shared by
    // the hook would run out for later saves.
    const signal = AbortSignal.timeout(ANSWER_TIMEOUT_MS)
    // With keepalive the browser may finish the request after the page is gone, and throwOnError
    // turns a refusal into a rejection.
    return (await api.submitDocEdits({ client, path, body, signal, keepalive: true, throwOnError: true })).data
  }
}

/** Gives the document a file that was uploaded or chosen on a drive. */
export function useCreateFileAttachment(
  workspace_id: Id,
  file_id: Id,
): (input: AttachmentInput) => Promise<Attachment> {
  const client = useApiClient()
  return async (body) =>
    (await api.createFileAttachment({ client, path: { workspace_id, file_id }, body, throwOnError: true })).data
}

/** Shows the others where the user is. Whether it arrives doesn't matter: the next one comes soon. */
export function useSendFileCursor(workspace_id: Id, file_id: Id): (cursor: DocCursor) => void {
  const client = useApiClient()
  // The promise is dropped on purpose, so the caller never waits and isn't told of a failure.
  return (body) => void api.updateFileCursor({ client, path: { workspace_id, file_id }, body })
}
