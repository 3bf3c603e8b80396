/*
 * Wraps the thread operations of the API and brings the cached copies in line once they succeed.
 * Creating fills the caches, updating rewrites them and deleting empties them; creating and
 * deleting also have the lists of the workspace read again.
 */
import type { ChatThread } from '~/api/index.ts'
import { useApiMutation, useOperationCaches } from '../../core/query/useOperation.ts'
import { invalidateThreadLists, updateThreadInCaches } from './threadCaches.ts'

export function useCreateThread() {
  const caches = useOperationCaches()
  return useApiMutation('createThread', {
    onSuccess(thread) {
      const { workspace_id, id } = thread
      const path = { workspace_id, thread_id: id }
      // Its page then opens at once, and whoever goes on writing loses no letter.
      caches.set('getThread', { path }, thread)
      // A new thread has no messages, so the empty list is already complete.
      caches.set('listThreadMessages', { path }, [])
      invalidateThreadLists(caches, workspace_id)
    },
  })
}

export function useUpdateThread() {
  const caches = useOperationCaches()
  return useApiMutation('updateThread', { onSuccess: (thread) => updateThreadInCaches(caches, thread) })
}

export function useDeleteThread({ workspace_id, id }: ChatThread) {
  const caches = useOperationCaches()
  const path = { workspace_id, thread_id: id }
  return useApiMutation(
    'deleteThread',
    {
      // Removed rather than invalidated, since a thread that is gone can't be read again.
      onSuccess() {
        caches.remove('getThread', { path })
        caches.remove('listThreadMessages', { path })
        invalidateThreadLists(caches, workspace_id)
      },
    },
    { path },
  )
}

export const useStopMessage = () => useApiMutation('stopMessage')
