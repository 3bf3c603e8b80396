import type { Style, TypographyVariant } from '../scales.ts'
import { BareInput } from './BareInput.tsx'
import { useSavedText, type SavedTextOptions } from './useSavedText.ts'

export interface SavedTextInputProps extends Omit<SavedTextOptions, 'multiline'> {
  /** Names the field, and stands in it while it is empty. */
  label: string
  placeholder?: string
  variant?: TypographyVariant
  maxLength?: number
  readOnly?: boolean
  style?: Style
}

/** The title of a page that is edited in place: one line of text that saves by itself when it is left. */
export function SavedTextInput({
  label,
  placeholder = label,
  variant = 'heading2',
  maxLength,
  readOnly,
  style,
  ...options
}: SavedTextInputProps) {
  const { fieldProps } = useSavedText(options)
  return <BareInput aria-label={label} {...{ placeholder, variant, maxLength, readOnly, style }} {...fieldProps} />
}
