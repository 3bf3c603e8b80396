/*
 * Edits the language, expected speaker count and transcription terms of a recording in a dialog.
 * The form keeps its edits in useDialogEdits, and on submit sends just the changed fields through
 * useUpdateRecording. Terms take a detour: the stored list is read again right before saving and
 * merged with the edited one, so that terms added elsewhere in the meantime aren't simply
 * overwritten.
 */
import { useLingui } from '@lingui/react/macro'
import type { Recording } from '~/api/index.ts'
import { Field, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { mergeLists } from '../../../core/edits/mergeLists.ts'
import { useDialogEdits } from '../../../core/edits/useEdits.ts'
import { RequestDialog, RequestForm } from '../../../core/page/RequestDialog.tsx'
import { useDialogRequest } from '../../../core/page/requestDialog.ts'
import { useReadNow } from '../../../core/query/useReadNow.ts'
import type { RecordingDialogProps } from '../../actions/RenameRecordingDialog.tsx'
import { ExpectedSpeakersField } from '../../fields/ExpectedSpeakersField.tsx'
import { LanguageSelect } from '../../fields/LanguageSelect.tsx'
import { useUpdateRecording } from '../../recordingMutations.ts'
import { TranscriptionTermsField } from '../../fields/TranscriptionTermsField.tsx'

/** What the transcription goes by while the recording is still being made. */
export const TranscriptionSettingsDialog = ({ recording, ...dialog }: RecordingDialogProps) => (
  <RequestDialog {...dialog} size="sm">
    <TranscriptionSettingsForm recording={recording} />
  </RequestDialog>
)

function TranscriptionSettingsForm({ recording }: { recording: Recording }) {
  const { t } = useLingui()
  const { mutateAsync } = useUpdateRecording()
  const readNow = useReadNow()
  const { language, expected_speaker_count, transcription_terms } = recording
  // The key contains the recording's id, so edits for one recording aren't taken for those of
  // another. Of what comes back, values fills the fields, changes goes into the request, and from
  // is the base for merging terms.
  const { from, values, changes, isChanged, set } = useDialogEdits(`transcription:${recording.id}`, {
    language,
    expected_speaker_count,
    transcription_terms,
  })
  const path = { workspace_id: recording.workspace_id, recording_id: recording.id }

  // Merges three lists: the terms the edits started from, the edited ones, and those stored now.
  // Terms are compared by their lower-case form, so "Kubernetes" and "kubernetes" count as the
  // same one.
  async function readTerms(terms: string[]): Promise<string[]> {
    const stored = await readNow('fetchRecording', { path })
    return mergeLists(from.transcription_terms, terms, stored.transcription_terms, (term) => term.toLocaleLowerCase())
  }
  const request = useDialogRequest({
    async send() {
      // Terms are taken out of the body because they need merging first. When they weren't changed
      // they are undefined, and neither the extra read nor the field in the body happens. An empty
      // list is truthy, so removing every term is still sent.
      const { transcription_terms: terms, ...body } = changes
      return mutateAsync({ path, body: { ...body, ...(terms && { transcription_terms: await readTerms(terms) }) } })
    },
    fields: ['language', 'expected_speaker_count', 'transcription_terms'],
    failureTitle: t`Couldn't update transcription settings`,
  })
  return (
    <RequestForm
      request={request}
      title={t`Change transcription settings`}
      description={t`Changes apply to new speech only.`}
      submitLabel={t`Save`}
      canSubmit={isChanged}
    >
      <Field name="language">
        <FieldLabel>{t`Language`}</FieldLabel>
        <LanguageSelect value={values.language} onValueChange={(next) => set({ language: next })} />
        <FieldError />
      </Field>
      <ExpectedSpeakersField
        value={values.expected_speaker_count}
        onValueChange={(count) => set({ expected_speaker_count: count })}
      />
      <TranscriptionTermsField
        value={values.transcription_terms}
        onValueChange={(terms) => set({ transcription_terms: terms })}
      />
    </RequestForm>
  )
}
