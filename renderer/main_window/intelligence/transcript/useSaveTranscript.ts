import { useLingui } from '@lingui/react/macro'
import type { Recording, TranscriptChange } from '~/api/index.ts'
import { useFailureToast } from '../../core/errors/useFailureToast.ts'
import { useOperationCaches } from '../../core/query/useOperation.ts'
import { useUpdateRecordingTranscript } from '../../recordings/recordingMutations.ts'

/** Tells the user of a failure, and passes it on to the editor, which keeps its draft then. */
export function useSaveTranscript({ id, workspace_id }: Pick<Recording, 'id' | 'workspace_id'>) {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  const caches = useOperationCaches()
  const { mutateAsync } = useUpdateRecordingTranscript({ id, workspace_id })
  const path = { workspace_id, recording_id: id }
  return async (changes: TranscriptChange[]): Promise<void> => {
    // While a recording runs, new lines raise the version all the time.
    const [transcript] = caches.get('fetchRecordingTranscript', { path })
    try {
      await mutateAsync({ path, body: { version: transcript!.version, changes } })
    } catch (error) {
      showFailure(t`Couldn't update transcript`, error)
      throw error
    }
  }
}
