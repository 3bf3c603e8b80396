/*
 * Picks what stands in the pane for one recording: a failure notice, a load error, a loading or
 * empty state, or the transcript tied to the player. The early returns decide which one wins, and
 * unsaved edits reported from below keep the transcript on screen where a failed status or an
 * empty transcript would otherwise replace it. The player's position is turned into a moment of
 * the captions on its way down; seeks and saves go back through the callbacks handed to the view.
 */
import { useDeferredValue, useMemo, useState, type ComponentProps } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { Recording, Transcript } from '~/api/index.ts'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { Spinner } from '~/ui/spinner/Spinner.tsx'
import { EmptyState } from '~/ui/state/EmptyState.tsx'
import { LoadErrorState } from '~/ui/state/ErrorState.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { useRecordingPlayer } from '../../recordings/player/useRecordingPlayer.ts'
import { useRecordingTranscriptQuery } from '../../recordings/recordingQueries.ts'
import { createMomentFinder } from './playedTime.ts'
import { TranscriptionFailedState } from './TranscriptionFailedState.tsx'
import { TranscriptView } from './TranscriptView.tsx'
import { useSaveTranscript } from './editing/useSaveTranscript.ts'

/** What was said in a recording, beside its player. */
export function RecordingTranscriptPane({ recording }: { recording: Recording }) {
  const { t } = useLingui()
  const { transcription_status } = recording
  const hasFailed = transcription_status === 'failed'
  const { data: transcript, error } = useRecordingTranscriptQuery(recording, { enabled: !hasFailed })
  // A colleague may have it written anew meanwhile.
  const [hasEdits, setHasEdits] = useState(false)
  // Once there are unsaved edits, a status that turns to 'failed' no longer swaps the view for the
  // notice, as the edits would leave the screen with it.
  if (hasFailed && !hasEdits) return <TranscriptionFailedState recording={recording} />
  // An error counts only while there is no transcript: when a later load fails, the text that is
  // already here stays.
  if (!transcript) {
    return error ? (
      <LoadErrorState fill title={t`Couldn't load transcript`} error={error} />
    ) : (
      <LoadingState fill label={t`Loading transcript`} />
    )
  }
  if (transcript.captions.length === 0 && !hasEdits) return <NoCaptions status={transcription_status} />
  return (
    <Column fill="vertical">
      {/* Captions are numbered in each recording: a draft must not outlive its own. */}
      <PlayedTranscript
        key={recording.id}
        recording={recording}
        transcript={transcript}
        onUnsavedChange={setHasEdits}
      />
      {transcription_status !== 'processed' && (
        <Row align="center" gap="sm" paddingBlock="md" paddingInline="xl">
          <Spinner width={12} height={12} aria-hidden />
          <Text variant="caption" color="textTertiary">
            {t`Transcript may change while processing finishes.`}
          </Text>
        </Row>
      )}
    </Column>
  )
}

function NoCaptions({ status }: { status: Recording['transcription_status'] }) {
  const { t } = useLingui()
  if (status === 'pending') return <LoadingState fill label={t`Transcription will start shortly`} />
  if (status === 'processing') return <LoadingState fill label={t`Transcription in progress`} />
  // What is neither pending nor processing ends here; the pane has already answered 'failed' for a
  // reader without edits.
  return <EmptyState title={t`Transcript is empty`} description={t`Make sure the recording has audible speech.`} />
}

interface PlayedTranscriptProps {
  recording: Recording
  transcript: Transcript
  onUnsavedChange: (hasUnsaved: boolean) => void
}

function PlayedTranscript({ recording, transcript, onUnsavedChange }: PlayedTranscriptProps) {
  const { captions } = transcript
  const findMoment = useMemo(() => createMomentFinder(captions), [captions])
  // The selector gives the found moment and not the raw position, so positions that lead to the
  // same moment give the same value. Being deferred, it may trail the player for a short while
  // when drawing the list takes long.
  const currentTime = useDeferredValue(useRecordingPlayer((player) => findMoment(player.currentTime)))
  const seek = useRecordingPlayer((player) => player.seek)
  const save = useSaveTranscript(recording)
  const { all_participants, capabilities } = recording
  const suggestedNames = useMemo(() => all_participants.map(({ name }) => name), [all_participants])
  // Without the right to update, neither `speakers` nor the save callback is passed at all, and
  // the view is then for reading.
  const editing: Partial<ComponentProps<typeof TranscriptView>> = capabilities.can_update
    ? { speakers: transcript.speakers, onTranscriptUpdate: save }
    : {}
  return (
    <TranscriptView
      captions={captions}
      suggestedNames={suggestedNames}
      currentTime={currentTime}
      onSeek={seek}
      onUnsavedChange={onUnsavedChange}
      draftKey={recording.id}
      {...editing}
    />
  )
}
