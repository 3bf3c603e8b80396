/*
 * Tells the user that a transcription failed and, where the recording's capabilities allow it,
 * offers to run it again with the recording's own settings.
 */
import { useLingui } from '@lingui/react/macro'
import type { Recording } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { ErrorState } from '~/ui/state/ErrorState.tsx'
import { useFailureToast } from '../../core/errors/useFailureToast.ts'
import { useReprocessTranscription } from '../../recordings/recordingMutations.ts'

export function TranscriptionFailedState({ recording }: { recording: Recording }) {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  const { mutateAsync, isPending } = useReprocessTranscription()

  // A failed request ends in the catch as a toast, so the click handler can drop the promise. An
  // undefined speaker count is sent as null, since JSON would leave the field out, and ?? lets a
  // count of 0 through unchanged.
  async function regenerate(): Promise<void> {
    const { id, workspace_id, language, expected_speaker_count, transcription_terms } = recording
    try {
      await mutateAsync({
        path: { workspace_id, recording_id: id },
        body: { language, expected_speaker_count: expected_speaker_count ?? null, transcription_terms },
      })
    } catch (error) {
      showFailure(t`Couldn't regenerate transcript`, error)
    }
  }

  return (
    <ErrorState
      fill
      title={t`Transcription failed`}
      description={t`Couldn't transcribe this recording.`}
      action={
        recording.capabilities.can_reprocess && (
          <Button variant="secondary" size="sm" loading={isPending} onClick={() => void regenerate()}>
            {t`Regenerate transcript`}
          </Button>
        )
      }
    />
  )
}
