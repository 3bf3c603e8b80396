/*
 * Wraps the operations that change a recording in mutation hooks and brings the query cache in
 * line with each answer, save for the recap, which touches no cache here. Answers that are a whole
 * recording go through the shared recording update, and deletion clears the entries instead. The
 * cache work sits in `onSuccess`, so a failed request leaves the entries as they were.
 */
import type { Recording } from '~/api/index.ts'
import { useRecorder } from '../core/desktop/contexts.ts'
import { useApiMutation, useOperationCaches } from '../core/query/useOperation.ts'
import { invalidateEntityTree } from '../entities/entityCaches.ts'
import { invalidateProjectActivities } from '../projects/projectCaches.ts'
import { invalidateRecordingLists, updateRecordingInCache } from './recordingCaches.ts'
import { keepNewerTranscript } from './transcripts.ts'

export function useUpdateRecording() {
  const caches = useOperationCaches()
  return useApiMutation('updateRecording', {
    onSuccess(recording) {
      updateRecordingInCache(caches, recording)
      invalidateProjectActivities(caches, recording.workspace_id)
    },
  })
}

export function useReprocessTranscription() {
  const caches = useOperationCaches()
  return useApiMutation('reprocessTranscription', {
    onSuccess(recording, { path }) {
      updateRecordingInCache(caches, recording)
      // It is written anew as well. Once it was finished nobody asks for it any more.
      caches.invalidate(['fetchEntitySummary'], {
        path: { workspace_id: path.workspace_id, entity_id: path.recording_id },
      })
    },
  })
}

export const useSendRecordingRecap = () => useApiMutation('sendRecordingRecap')

export function useUpdateRecordingTranscript({ id, workspace_id }: Pick<Recording, 'id' | 'workspace_id'>) {
  const caches = useOperationCaches()
  const path = { workspace_id, recording_id: id }
  return useApiMutation('updateRecordingTranscript', {
    onSuccess(transcript) {
      // Polling and live events write this same entry and may have got there first, so the answer
      // is weighed against the cached transcript and not simply written over it.
      const [cached] = caches.get('fetchRecordingTranscript', { path })
      caches.set('fetchRecordingTranscript', { path }, keepNewerTranscript(cached, transcript))
    },
  })
}

export function useDeleteRecording({ id, workspace_id }: Pick<Recording, 'id' | 'workspace_id'>) {
  const caches = useOperationCaches()
  const recorder = useRecorder()
  return useApiMutation('deleteRecording', {
    onSuccess() {
      // It may still be captured, or wait to be sent.
      void recorder?.discardRecording(id)
      // Removed and not invalidated, because an invalidated entry can be fetched again and this
      // recording is gone.
      caches.remove('fetchRecording', { path: { workspace_id, recording_id: id } })
      caches.remove('listEntityLinks', { path: { workspace_id, entity_id: id } })
      invalidateEntityTree(caches, workspace_id)
      invalidateRecordingLists(caches, workspace_id)
      invalidateProjectActivities(caches, workspace_id)
      // Links kept under other entities may lead to this recording, so those lists are invalidated
      // across the workspace, after its own was dropped above.
      caches.invalidate(['searchWorkspace', 'listEntityLinks'], { path: { workspace_id } })
    },
  })
}
