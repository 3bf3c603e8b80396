import { useQueryClient } from '@tanstack/react-query'
import type { Recording } from '~/api/index.ts'
import { useApiMutation, useOperationCaches } from '../core/query/useOperation.ts'
import { invalidateEntityTree } from '../entities/entityCaches.ts'
import { invalidateProjectActivities } from '../projects/projectCaches.ts'
import { invalidateRecordingLists, updateRecordingInCache } from './recordingCaches.ts'
import { keepNewerTranscript } from './transcripts.ts'

let saves = 0

export function useUpdateRecording() {
  const cache = useQueryClient()
  const caches = useOperationCaches()
  return useApiMutation('updateRecording', {
    onMutate: () => ({ save: ++saves, alone: cache.isMutating({ mutationKey: [{ _id: 'updateRecording' }] }) === 1 }),
    onSuccess(recording, { path }, { save, alone }) {
      updateRecordingInCache(caches, recording)
      invalidateProjectActivities(caches, recording.workspace_id)
      // The answers to overlapping saves may come in any order, and the last one to come may know less.
      if (!alone || save !== saves) caches.invalidate(['fetchRecording'], { path })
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
      const [cached] = caches.get('fetchRecordingTranscript', { path })
      caches.set('fetchRecordingTranscript', { path }, keepNewerTranscript(cached, transcript))
    },
  })
}

export function useDeleteRecording({ id, workspace_id }: Pick<Recording, 'id' | 'workspace_id'>) {
  const caches = useOperationCaches()
  return useApiMutation('deleteRecording', {
    onSuccess() {
      caches.remove('fetchRecording', { path: { workspace_id, recording_id: id } })
      caches.remove('listEntityLinks', { path: { workspace_id, entity_id: id } })
      invalidateEntityTree(caches, workspace_id)
      invalidateRecordingLists(caches, workspace_id)
      invalidateProjectActivities(caches, workspace_id)
      caches.invalidate(['searchWorkspace', 'listEntityLinks'], { path: { workspace_id } })
    },
  })
}
