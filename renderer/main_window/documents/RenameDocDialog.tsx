/*
 * Shows a dialog with one field for a document's new title. The outer component passes the open
 * state to RequestDialog, and the form inside holds the typed title and sends it through
 * useDialogRequest.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { Field, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { TextInput } from '~/ui/field/TextInput.tsx'
import { FIELD_LIMITS } from '../core/limits/fieldLimits.ts'
import { RequestDialog, RequestForm } from '../core/page/RequestDialog.tsx'
import { useDialogRequest } from '../core/page/requestDialog.ts'
import { UNTITLED_LABEL } from '../core/vocabulary/labels.ts'
import { useDocRename, type DocReference } from './useDocRename.ts'

/**
 * DeleteDocDialog extends these props too, so a change here reaches both dialogs.
 */
export interface DocDialogProps {
  file: DocReference
  open: boolean
  onOpenChange: (open: boolean) => void
}

export const RenameDocDialog = ({ file, ...dialog }: DocDialogProps) => (
  <RequestDialog {...dialog} size="sm">
    <RenameDocForm file={file} />
  </RequestDialog>
)

function RenameDocForm({ file }: { file: DocReference }) {
  const { t } = useLingui()
  const rename = useDocRename(file)
  // The file's title is only the starting value: if it changes while the form is mounted, what was
  // typed stays.
  const [title, setTitle] = useState(file.title)
  // Made anew with each render, so send gets the title as last typed. The name in fields is that
  // of the Field below, and the two have to stay the same.
  const request = useDialogRequest({
    send: () => rename(title),
    fields: ['title'],
    failureTitle: t`Couldn't rename doc`,
  })
  return (
    <RequestForm
      request={request}
      title={t`Rename doc`}
      description={t`Enter a new name for this doc.`}
      submitLabel={t`Rename`}
    >
      <Field name="title">
        <FieldLabel>{t`Name`}</FieldLabel>
        <TextInput
          // eslint-disable-next-line jsx-a11y/no-autofocus
          autoFocus
          placeholder={t(UNTITLED_LABEL)}
          value={title}
          onValueChange={setTitle}
          maxLength={FIELD_LIMITS.fileTitle.field.maxLength}
        />
        <FieldError />
      </Field>
    </RequestForm>
  )
}
