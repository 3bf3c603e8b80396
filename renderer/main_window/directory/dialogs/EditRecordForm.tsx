/*
 * Lays out the form that the edit dialogs share: the name first, then the caller's own fields,
 * then the description. It keeps no state; the texts come in through fields, each change goes out
 * through set, and the request passes on to RequestForm, which gets the Save label.
 */
import type { ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import { Field, FieldError, FieldGroup, FieldLabel } from '~/ui/field/Field.tsx'
import { Textarea } from '~/ui/field/Textarea.tsx'
import type { FieldLimit } from '../../core/limits/fieldLimits.ts'
import type { DialogRequest } from '../../core/page/requestDialog.ts'
import { RequestForm } from '../../core/page/RequestDialog.tsx'
import { RecordTextField } from './RecordTextField.tsx'

export interface EditRecordFormProps {
  request: DialogRequest
  title: string
  description: string
  /**
   * A record without a description has null here, which the textarea shows as an empty text.
   */
  fields: { name: string; description: string | null }
  /**
   * Takes a partial change, so each input reports its own field and leaves the others alone. An
   * emptied description arrives as an empty string, not null; editedRecord makes it null for the
   * body.
   */
  set: (changes: { name?: string; description?: string }) => void
  limits: { name: FieldLimit; description: FieldLimit }
  namePlaceholder: string
  /** What stands between the name and the description. */
  children: ReactNode
}

/** What the dialogs that edit a contact and a company have in common. */
export function EditRecordForm(props: EditRecordFormProps) {
  const { request, title, description, fields, set, limits, namePlaceholder, children } = props
  const { t } = useLingui()
  // A name of nothing but spaces trims to an empty string and keeps canSubmit false.
  return (
    <RequestForm {...{ request, title, description }} submitLabel={t`Save`} canSubmit={fields.name.trim() !== ''}>
      <FieldGroup>
        <RecordTextField
          name="name"
          label={t`Name`}
          limit={limits.name}
          placeholder={namePlaceholder}
          value={fields.name}
          onValueChange={(name) => set({ name })}
        />
        {children}
        <Field name="description">
          <FieldLabel>{t`Description`}</FieldLabel>
          <Textarea
            {...limits.description.field}
            autoResize
            rows={3}
            value={fields.description ?? ''}
            onValueChange={(text) => set({ description: text })}
          />
          <FieldError />
        </Field>
      </FieldGroup>
    </RequestForm>
  )
}
