/*
 * A confirmation that also lets the language, the expected number of speakers and the
 * transcription terms be changed before a recording is transcribed again. The question component
 * holds the three settings and sends them together with the recording's ids. The same request
 * serves a failed recording and a finished one; only the wording differs.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { Recording } from '~/api/index.ts'
import { Field, FieldLabel } from '~/ui/field/Field.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { ConfirmPopup, ConfirmQuestion } from '../../core/page/ConfirmDialog.tsx'
import { ExpectedSpeakersField } from '../fields/ExpectedSpeakersField.tsx'
import { LanguageSelect } from '../fields/LanguageSelect.tsx'
import { useReprocessTranscription } from '../recordingMutations.ts'
import { TranscriptionTermsField } from '../fields/TranscriptionTermsField.tsx'
import type { RecordingDialogProps } from './RenameRecordingDialog.tsx'

/** Has a recording transcribed again, or processed again when that has failed. */
export const ReprocessRecordingDialog = ({ recording, ...dialog }: RecordingDialogProps) => (
  <ConfirmPopup {...dialog}>
    <ReprocessQuestion recording={recording} />
  </ConfirmPopup>
)

/**
 * Inside the popup and not part of it, so the edited settings belong to the question and start
 * from the recording whenever it mounts.
 */
function ReprocessQuestion({ recording }: { recording: Recording }) {
  const { t } = useLingui()
  const { mutateAsync } = useReprocessTranscription()
  // The three settings begin with the stored values and are all sent, so one that wasn't touched
  // goes back as it was.
  const [language, setLanguage] = useState(recording.language)
  // Named like the keys of the request body, which is why the body below can use the shorthand.
  // Renaming it means writing the key out there.
  const [expected_speaker_count, setSpeakerCount] = useState(recording.expected_speaker_count)
  const [transcription_terms, setTerms] = useState(recording.transcription_terms)
  // Chooses title, description, button and failure text together. A status of 'failed' gives
  // "Retry recording" and "Retry processing"; 'processed' gives "Re-transcribe recording" and a
  // warning that the current transcript is replaced.
  const hasFailed = recording.status === 'failed'
  return (
    <ConfirmQuestion
      title={hasFailed ? t`Retry recording` : t`Re-transcribe recording`}
      description={
        hasFailed
          ? t`Retry processing this recording to generate its transcript and summary. This can take a few minutes.`
          : t`Re-transcribing replaces the current transcript and regenerates the summary. This can take a few minutes.`
      }
      variant="primary"
      confirmLabel={hasFailed ? t`Retry processing` : t`Re-transcribe`}
      send={() =>
        mutateAsync({
          path: { workspace_id: recording.workspace_id, recording_id: recording.id },
          body: { language, expected_speaker_count, transcription_terms },
        })
      }
      failureTitle={hasFailed ? t`Couldn't retry recording` : t`Couldn't re-transcribe recording`}
    >
      <Column gap="lg" paddingBlockStart="md">
        <Field name="language">
          <FieldLabel>{t`Language`}</FieldLabel>
          <LanguageSelect value={language} onValueChange={setLanguage} />
        </Field>
        <ExpectedSpeakersField value={expected_speaker_count} onValueChange={setSpeakerCount} />
        <TranscriptionTermsField value={transcription_terms} onValueChange={setTerms} />
      </Column>
    </ConfirmQuestion>
  )
}
