import { useLingui } from '@lingui/react/macro'
import { ChatTextIcon } from '@phosphor-icons/react/ChatText'
import type { Recording, TranscriptChange } from '~/api/index.ts'
import { EmptyState } from '~/ui/state/EmptyState.tsx'
import { PageErrorState } from '~/ui/state/ErrorState.tsx'
import { PageLoadingState } from '~/ui/state/LoadingState.tsx'
import { useFailureToast } from '../../core/errors/useFailureToast.ts'
import { useOperationCaches } from '../../core/query/useOperation.ts'
import { TranscriptView } from '../../intelligence/transcript/TranscriptView.tsx'
import { useUpdateRecordingTranscript } from '../../recordings/recordingMutations.ts'
import { useRecordingTranscriptQuery } from '../../recordings/recordingQueries.ts'
import { useLiveTranscriptSubscription } from '../liveHooks.ts'

export function LiveTranscriptPanel({ recording }: { recording: Recording }) {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  const caches = useOperationCaches()
  const { id, workspace_id, is_live, capabilities, all_participants } = recording
  const path = { workspace_id, recording_id: id }
  useLiveTranscriptSubscription(workspace_id, id, is_live)
  const { data: transcript, error } = useRecordingTranscriptQuery(recording)
  const { mutateAsync } = useUpdateRecordingTranscript(recording)

  async function update(changes: TranscriptChange[]): Promise<void> {
    // New lines raise it all the time.
    const [latest] = caches.get('fetchRecordingTranscript', { path })
    try {
      await mutateAsync({ path, body: { version: latest!.version, changes } })
    } catch (failure) {
      showFailure(t`Couldn't update transcript`, failure)
      throw failure
    }
  }

  if (!transcript) {
    return error ? (
      <PageErrorState title={t`Couldn't load transcript`} error={error} />
    ) : (
      <PageLoadingState label={t`Loading transcript`} />
    )
  }
  if (transcript.captions.length === 0) {
    return (
      <EmptyState
        media={{ Icon: ChatTextIcon }}
        title={t`Listening for speech`}
        description={t`The transcript appears here as people speak.`}
      />
    )
  }
  return (
    <TranscriptView
      live
      captions={transcript.captions}
      speakers={capabilities.can_update ? transcript.speakers : undefined}
      onTranscriptUpdate={capabilities.can_update ? update : undefined}
      suggestedNames={all_participants.map(({ name }) => name)}
    />
  )
}
