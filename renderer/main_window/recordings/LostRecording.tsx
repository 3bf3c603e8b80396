import { useLingui } from '@lingui/react/macro'
import type { Id } from '~/api/index.ts'
import { RecordErrorState } from '../entities/RecordErrorState.tsx'
import { useTextsOfTranscript } from '../intelligence/transcript/editing/useTranscriptEditor.ts'

interface LostRecordingProps {
  recordingId: Id
  error: unknown
  /** What else was written there. */
  texts?: readonly string[]
}

/** In the place of a recording that doesn't load, with what was written into its transcript. */
export function LostRecording({ recordingId, error, texts = [] }: LostRecordingProps) {
  const { t } = useLingui()
  const edits = useTextsOfTranscript(recordingId)
  return <RecordErrorState title={t`Couldn't load recording`} error={error} texts={[...edits, ...texts]} />
}
