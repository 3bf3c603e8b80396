/*
 * Two dialogs for the recipients of a recap: one sends the recap to them, the other only stores
 * the choice on the recording. Each is a thin shell around a form that holds the choice and
 * submits it through useDialogRequest. Both forms start from the recording's stored recipients and
 * share the same field and request path.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { RecapRecipients, Recording } from '~/api/index.ts'
import { Field, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { RequestDialog, RequestForm } from '../../core/page/RequestDialog.tsx'
import { useDialogRequest } from '../../core/page/requestDialog.ts'
import { RecapRecipientsSelect } from '../fields/RecapRecipientsSelect.tsx'
import { useSendRecordingRecap, useUpdateRecording } from '../recordingMutations.ts'
import type { RecordingDialogProps } from './RenameRecordingDialog.tsx'

/**
 * The request path calls the id recording_id, while the recording itself has it as id.
 */
const pathOf = ({ id, workspace_id }: Recording) => ({ workspace_id, recording_id: id })

/** Sends the recap of a recording that is ready, now and to whom it says. */
export const SendRecapDialog = ({ recording, ...dialog }: RecordingDialogProps) => (
  <RequestDialog {...dialog} size="sm">
    <SendRecapForm recording={recording} />
  </RequestDialog>
)

/**
 * Apart from the dialog shell, so that the choice belongs to the form: whenever the form mounts
 * anew, it starts from the recording again.
 */
function SendRecapForm({ recording }: { recording: Recording }) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const { mutateAsync } = useSendRecordingRecap()
  // Read on mount only. If the recording changes while the form is up, the selection stays as it
  // is.
  const [recipients, setRecipients] = useState(recording.recap_recipients)
  const request = useDialogRequest({
    // Sends the current choice even if it equals the stored one. There is no canSubmit here, since
    // the point is the sending and not a change.
    send: () => mutateAsync({ path: pathOf(recording), body: { recap_recipients: recipients } }),
    failureTitle: t`Couldn't send recap`,
    // Success is told with a toast here; the form below passes no onSuccess.
    onSuccess: () => toasts.add({ title: t`Recap sent`, type: 'success' }),
  })
  return (
    <RequestForm
      request={request}
      title={t`Send recap`}
      description={t`Choose who receives the recap email for this recording.`}
      submitLabel={t`Send recap`}
    >
      <RecipientsField value={recipients} onValueChange={setRecipients} />
    </RequestForm>
  )
}

/** Chooses who will get the recap of a recording that isn't ready yet. */
export const RecapRecipientsDialog = ({ recording, ...dialog }: RecordingDialogProps) => (
  <RequestDialog {...dialog} size="sm">
    <RecapRecipientsForm recording={recording} />
  </RequestDialog>
)

/**
 * Updates the recording and sends no email.
 */
function RecapRecipientsForm({ recording }: { recording: Recording }) {
  const { t } = useLingui()
  const { mutateAsync } = useUpdateRecording()
  const [recipients, setRecipients] = useState(recording.recap_recipients)
  const request = useDialogRequest({
    // Only recap_recipients is in the body, so the update names no other field.
    send: () => mutateAsync({ path: pathOf(recording), body: { recap_recipients: recipients } }),
    failureTitle: t`Couldn't update recap recipients`,
  })
  // Save is available only while the choice differs from the stored one: choosing another option
  // enables it, and going back to the first disables it again.
  return (
    <RequestForm
      request={request}
      title={t`Recap recipients`}
      description={t`Recipients can be changed until the recap is sent.`}
      submitLabel={t`Save`}
      canSubmit={recipients !== recording.recap_recipients}
    >
      <RecipientsField value={recipients} onValueChange={setRecipients} />
    </RequestForm>
  )
}

interface RecipientsFieldProps {
  value: RecapRecipients
  onValueChange: (recipients: RecapRecipients) => void
}

/**
 * The field's name is the same as the key both forms send in the body.
 */
function RecipientsField(props: RecipientsFieldProps) {
  const { t } = useLingui()
  return (
    <Field name="recap_recipients">
      <FieldLabel>{t`Recipients`}</FieldLabel>
      <RecapRecipientsSelect {...props} />
      <FieldError />
    </Field>
  )
}
