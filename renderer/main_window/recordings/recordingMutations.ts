import { useQueryClient } from '@tanstack/react-query'
import type { Recording } from '~/api/index.ts'
import { queries } from '~/api/queries.ts'
import { useApiClient } from '../core/query/ApiProvider.tsx'
import { useApiMutation, useOperationCaches } from '../core/query/useOperation.ts'
import { invalidateEntityTree } from '../entities/entityCaches.ts'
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
      // The answers to overlapping saves may come in any order, and the last one to come may know less.
      if (!alone || save !== saves) caches.invalidate(['fetchRecording'], { path })
    },
  })
}

export function useReprocessTranscription() {
  const caches = useOperationCaches()
  return useApiMutation('reprocessTranscription', {
    onSuccess: (recording) => updateRecordingInCache(caches, recording),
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
  const client = useApiClient()
  const cache = useQueryClient()
  const caches = useOperationCaches()
  return useApiMutation('deleteRecording', {
    onSuccess() {
      invalidateEntityTree(caches, workspace_id)
      invalidateRecordingLists(caches, workspace_id)
      // A page that still shows it would read it again, and find nothing.
      const { queryKey } = queries.fetchRecording({ client, path: { workspace_id, recording_id: id } })
      cache.removeQueries({ queryKey, exact: true, type: 'inactive' })
      caches.invalidate(['searchWorkspace', 'listEntityLinks'], { path: { workspace_id } })
    },
  })
}
