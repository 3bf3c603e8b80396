import * as stylex from '@stylexjs/stylex'
import { typographyStyles, type Style, type TypographyVariant } from '../scales.ts'
import { colors } from '../tokens.stylex'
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
  const { onValueChange, ...field } = useSavedText(options).fieldProps
  return (
    <input
      type="text"
      autoComplete="off"
      aria-label={label}
      {...{ placeholder, maxLength, readOnly }}
      {...field}
      onChange={(event) => onValueChange(event.currentTarget.value)}
      {...stylex.props(typographyStyles[variant], styles.input, style)}
    />
  )
}

const styles = stylex.create({
  input: {
    boxSizing: 'border-box',
    width: '100%',
    minWidth: 0,
    padding: 0,
    borderWidth: 0,
    backgroundColor: 'transparent',
    color: colors.textPrimary,
    outline: 'none',
    textOverflow: 'ellipsis',
    '::placeholder': { color: colors.textPlaceholder },
  },
})
