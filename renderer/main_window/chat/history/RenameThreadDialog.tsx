/*
 * Shows a dialog with one field in which a chat gets a new title. The outer component passes the
 * open state to the dialog, and the form inside holds the typed title and sends it through the
 * update mutation. The shared dialog request ties sending, errors and the form together.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { ChatThread } from '~/api/index.ts'
import { Field, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { TextInput } from '~/ui/field/TextInput.tsx'
import { FIELD_LIMITS } from '../../core/limits/fieldLimits.ts'
import { RequestDialog, RequestForm } from '../../core/page/RequestDialog.tsx'
import { useDialogRequest } from '../../core/page/requestDialog.ts'
import { useUpdateThread } from '../thread/threadMutations.ts'

export interface ThreadDialogProps {
  thread: ChatThread
  open: boolean
  onOpenChange: (open: boolean) => void
}

export const RenameThreadDialog = ({ thread, ...dialog }: ThreadDialogProps) => (
  <RequestDialog {...dialog}>
    <RenameThreadForm thread={thread} />
  </RequestDialog>
)

/**
 * The id and the workspace are taken out for the request's path; of the rest only the title is
 * used.
 */
function RenameThreadForm({ thread: { id, workspace_id, ...thread } }: { thread: ChatThread }) {
  const { t } = useLingui()
  const { mutateAsync } = useUpdateThread()
  // The thread's title is only the starting value: a new one that arrives while the form is
  // mounted doesn't replace what is typed.
  const [title, setTitle] = useState(thread.title)
  const request = useDialogRequest({
    // Spaces around the title are cut off here, so " Plan " is sent as "Plan". The same trim in
    // `canSubmit` holds back a title of spaces alone.
    send: () => mutateAsync({ path: { workspace_id, thread_id: id }, body: { title: title.trim() } }),
    fields: ['title'],
    failureTitle: t`Couldn't rename chat`,
  })
  return (
    <RequestForm
      request={request}
      title={t`Rename chat`}
      description={t`Enter a new title for this chat.`}
      submitLabel={t`Save changes`}
      canSubmit={title.trim() !== ''}
    >
      <Field name="title">
        <FieldLabel required>{t`Title`}</FieldLabel>
        <TextInput
          // oxlint-disable-next-line jsx-a11y/no-autofocus -- a dialog begins with its first field
          autoFocus
          {...FIELD_LIMITS.threadTitle.field}
          value={title}
          onValueChange={setTitle}
        />
        <FieldError />
      </Field>
    </RequestForm>
  )
}
