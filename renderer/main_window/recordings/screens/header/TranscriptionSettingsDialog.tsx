import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { Recording } from '~/api/index.ts'
import { Field, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { RequestDialog, RequestForm } from '../../../core/page/RequestDialog.tsx'
import { useDialogRequest } from '../../../core/page/requestDialog.ts'
import type { RecordingDialogProps } from '../../actions/RenameRecordingDialog.tsx'
import { ExpectedSpeakersField } from '../../ExpectedSpeakersField.tsx'
import { LanguageSelect } from '../../LanguageSelect.tsx'
import { useUpdateRecording } from '../../recordingMutations.ts'
import { TranscriptionTermsField } from '../../TranscriptionTermsField.tsx'

/** What the transcription goes by while the recording is still being made. */
export const TranscriptionSettingsDialog = ({ recording, ...dialog }: RecordingDialogProps) => (
  <RequestDialog {...dialog} size="sm">
    <TranscriptionSettingsForm recording={recording} />
  </RequestDialog>
)

type Settings = Pick<Recording, 'language' | 'expected_speaker_count' | 'transcription_terms'>

/** Terms in another order count as changed. */
function changedSettings(recording: Settings, settings: Settings): Partial<Settings> {
  const isSame = (key: keyof Settings) => JSON.stringify(settings[key]) === JSON.stringify(recording[key])
  return Object.fromEntries(Object.entries(settings).filter(([key]) => !isSame(key as keyof Settings)))
}

function TranscriptionSettingsForm({ recording }: { recording: Recording }) {
  const { t } = useLingui()
  const { mutateAsync } = useUpdateRecording()
  const [language, setLanguage] = useState(recording.language)
  const [expected_speaker_count, setSpeakerCount] = useState(recording.expected_speaker_count)
  const [transcription_terms, setTerms] = useState(recording.transcription_terms)
  const changes = changedSettings(recording, { language, expected_speaker_count, transcription_terms })
  const request = useDialogRequest({
    send: () =>
      mutateAsync({ path: { workspace_id: recording.workspace_id, recording_id: recording.id }, body: changes }),
    fields: ['language', 'expected_speaker_count', 'transcription_terms'],
    failureTitle: t`Couldn't update transcription settings`,
  })
  const disabled = request.isPending
  return (
    <RequestForm
      request={request}
      title={t`Change transcription settings`}
      description={t`Changes apply to new speech only.`}
      submitLabel={t`Save`}
      canSubmit={Object.keys(changes).length > 0}
    >
      <Field name="language">
        <FieldLabel>{t`Language`}</FieldLabel>
        <LanguageSelect value={language} onValueChange={setLanguage} disabled={disabled} />
        <FieldError />
      </Field>
      <ExpectedSpeakersField value={expected_speaker_count} onValueChange={setSpeakerCount} disabled={disabled} />
      <TranscriptionTermsField value={transcription_terms} onValueChange={setTerms} disabled={disabled} />
    </RequestForm>
  )
}
