import type { ReactNode } from 'react'
import type { MessageDescriptor } from '@lingui/core'
import { useLingui } from '@lingui/react/macro'
import { Field, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { TextInput, type TextInputProps } from '~/ui/field/TextInput.tsx'
import type { FieldLimit } from '../../core/limits/fieldLimits.ts'

export interface RecordTextFieldProps extends Pick<TextInputProps, 'size' | 'type' | 'placeholder' | 'value'> {
  /** As in the body of the request. */
  name: string
  label: ReactNode
  limit: FieldLimit
  onValueChange: (text: string) => void
  /** Gives what is wrong with the trimmed text. */
  validate?: (text: string) => MessageDescriptor | null
}

/** One line of a contact's or company's form. */
export function RecordTextField({ name, label, limit, validate, ...input }: RecordTextFieldProps) {
  const { t } = useLingui()
  const check = (value: unknown) => {
    const problem = validate?.(String(value).trim())
    return problem ? t(problem) : null
  }
  return (
    <Field name={name} validate={check}>
      <FieldLabel required={limit.field.required}>{label}</FieldLabel>
      <TextInput autoComplete="off" {...limit.field} {...input} />
      <FieldError />
    </Field>
  )
}

/** For the body of a request: an emptied text field has no value. */
export const trimToNull = (text: string): string | null => text.trim() || null
