import { ChipField } from '../field/ChipField.tsx'
import { DateTimeInput, type DateTimeInputProps } from './DateTimeInput.tsx'

export type DateChipFieldProps = Omit<DateTimeInputProps, 'appearance' | 'clearable'> & {
  /** The form's name for it. */
  name: string
  /** Says in a tooltip what the date is for. */
  hint: string
}

/** A date among the chips of a form. */
export const DateChipField = ({ name, hint, ...input }: DateChipFieldProps) => (
  <ChipField name={name} hint={hint}>
    <DateTimeInput {...input} appearance="chip" clearable />
  </ChipField>
)
