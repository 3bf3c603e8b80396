/*
 * Shows the transcript of a recording as it grows, and lets those who may update correct it. The
 * query supplies the captions, and the subscription is told whether the recording is live. Whether
 * there are unsaved edits is kept in a context above the panel, which the transcript view sets and
 * this panel reads.
 */
import { memo, use, useMemo } from 'react'
import { useLingui } from '@lingui/react/macro'
import { ChatTextIcon } from '@phosphor-icons/react/ChatText'
import type { Recording } from '~/api/index.ts'
import { EmptyState } from '~/ui/state/EmptyState.tsx'
import { PageErrorState } from '~/ui/state/ErrorState.tsx'
import { PageLoadingState } from '~/ui/state/LoadingState.tsx'
import { TranscriptView } from '../../intelligence/transcript/TranscriptView.tsx'
import { useSaveTranscript } from '../../intelligence/transcript/editing/useSaveTranscript.ts'
import { useRecordingTranscriptQuery } from '../../recordings/recordingQueries.ts'
import { useLiveTranscriptSubscription } from '../liveHooks.ts'
import { TranscriptEditsContext } from './TranscriptEditsContext.ts'

/** Thousands of lines, which what the assistant says every few seconds leaves alone. */
export const LiveTranscriptPanel = memo(function LiveTranscriptPanel({ recording }: { recording: Recording }) {
  const { t } = useLingui()
  const { id, workspace_id, is_live, capabilities, all_participants } = recording
  // Stands before the returns below, as all hooks must, so it also runs while the transcript loads
  // or is empty.
  useLiveTranscriptSubscription(workspace_id, id, is_live)
  const { data: transcript, error } = useRecordingTranscriptQuery(recording)
  const save = useSaveTranscript(recording)
  const [hasEdits, setHasEdits] = use(TranscriptEditsContext)
  // Keeps the same array until the participants change, so that the view doesn't get a new prop
  // with every render.
  const suggestedNames = useMemo(() => all_participants.map(({ name }) => name), [all_participants])

  if (!transcript) {
    return error ? (
      <PageErrorState title={t`Couldn't load transcript`} error={error} />
    ) : (
      <PageLoadingState label={t`Loading transcript`} />
    )
  }
  // With unsaved edits the view stays even without captions, since the waiting state would unmount
  // it in the middle of the editing.
  if (transcript.captions.length === 0 && !hasEdits) {
    return (
      <EmptyState
        media={{ Icon: ChatTextIcon }}
        title={t`Listening for speech`}
        description={t`The transcript appears here as people speak.`}
      />
    )
  }
  // Without the right to update, the view gets neither speakers nor a way to save. The draft key
  // is the recording's id, so drafts of two recordings don't mix.
  return (
    <TranscriptView
      live
      captions={transcript.captions}
      speakers={capabilities.can_update ? transcript.speakers : undefined}
      onTranscriptUpdate={capabilities.can_update ? save : undefined}
      onUnsavedChange={setHasEdits}
      suggestedNames={suggestedNames}
      draftKey={recording.id}
    />
  )
})
