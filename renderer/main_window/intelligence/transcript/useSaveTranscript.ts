import { useLingui } from '@lingui/react/macro'
import type { Recording, Transcript, TranscriptChange } from '~/api/index.ts'
import { useFailureToast } from '../../core/errors/useFailureToast.ts'
import { useUpdateRecordingTranscript } from '../../recordings/recordingMutations.ts'

/** Tells the user of a failure, and passes it on to the editor, which keeps its draft then. */
export function useSaveTranscript(
  { id, workspace_id }: Pick<Recording, 'id' | 'workspace_id'>,
  transcript: Transcript | undefined,
) {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  const { mutateAsync } = useUpdateRecordingTranscript({ id, workspace_id })
  return async (changes: TranscriptChange[]): Promise<void> => {
    if (!transcript) return
    try {
      await mutateAsync({
        path: { workspace_id, recording_id: id },
        body: { version: transcript.version, changes },
      })
    } catch (error) {
      showFailure(t`Couldn't update transcript`, error)
      throw error
    }
  }
}
