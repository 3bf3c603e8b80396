/*
 * Renames a recording. The form keeps the text as typed, derives a trimmed title from it on each
 * render, and sends only that title. The props type declared here is also the base for the other
 * recording dialogs.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { Recording } from '~/api/index.ts'
import { Field, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { TextInput } from '~/ui/field/TextInput.tsx'
import { FIELD_LIMITS } from '../../core/limits/fieldLimits.ts'
import { RequestDialog, RequestForm } from '../../core/page/RequestDialog.tsx'
import { useDialogRequest } from '../../core/page/requestDialog.ts'
import { useUpdateRecording } from '../recordingMutations.ts'

/**
 * The dialog is controlled: the caller owns `open` and has to set it to false when onOpenChange
 * says so.
 */
export interface RecordingDialogProps {
  recording: Recording
  open: boolean
  onOpenChange: (open: boolean) => void
}

export const RenameRecordingDialog = ({ recording, ...dialog }: RecordingDialogProps) => (
  <RequestDialog {...dialog} size="sm">
    <RenameForm recording={recording} />
  </RequestDialog>
)

function RenameForm({ recording: { id, workspace_id, title: oldTitle } }: { recording: Recording }) {
  const { t } = useLingui()
  const { mutateAsync } = useUpdateRecording()
  // Holds the raw text, because trimming the state itself would swallow each space typed at the
  // end, before the next word.
  const [text, setText] = useState(oldTitle)
  // "  Weekly sync " becomes "Weekly sync", and text of spaces alone becomes '', which blocks
  // submitting below.
  const title = text.trim()
  // The name in `fields`, the key in the body and the name of the Field below are all 'title', and
  // should be changed together.
  const request = useDialogRequest({
    send: () => mutateAsync({ path: { workspace_id, recording_id: id }, body: { title } }),
    fields: ['title'],
    failureTitle: t`Couldn't rename recording`,
  })
  // Only an empty title is held back. An unchanged one can be submitted.
  return (
    <RequestForm
      request={request}
      title={t`Rename recording`}
      description={t`Enter a new title for this recording.`}
      submitLabel={t`Rename`}
      canSubmit={title !== ''}
    >
      <Field name="title">
        <FieldLabel required>{t`Title`}</FieldLabel>
        <TextInput
          // eslint-disable-next-line jsx-a11y/no-autofocus
          autoFocus
          placeholder={t`Recording title`}
          value={text}
          onValueChange={setText}
          {...FIELD_LIMITS.recordingTitle.field}
        />
        <FieldError />
      </Field>
    </RequestForm>
  )
}
