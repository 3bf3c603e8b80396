import type { SyntheticEvent } from 'react'
import { TextInput, type TextInputProps } from '~/ui/field/TextInput.tsx'
import { toIdentifier } from './strings.ts'

export type IdentifierInputProps = Omit<TextInputProps, 'onChange' | 'onCompositionEnd' | 'onValueChange'> & {
  onValueChange: (text: string) => void
}

/** For the parts of addresses that people choose: whatever is typed turns into small letters, digits and underscores. */
export function IdentifierInput({ onValueChange, ...others }: IdentifierInputProps) {
  const clean = ({ currentTarget: input }: SyntheticEvent<HTMLInputElement>) => {
    const { selectionStart: caret } = input
    const text = toIdentifier(input.value, { typing: true })
    if (text !== input.value) {
      // Written here, since a text that comes back changed would send the caret to its end.
      input.value = text
      input.setSelectionRange(caret, caret)
    }
    onValueChange(text)
  }
  return (
    <TextInput
      {...others}
      // A word that is still being composed is cleaned up once it has come to its end.
      onChange={(event) =>
        (event.nativeEvent as InputEvent).isComposing ? onValueChange(event.currentTarget.value) : clean(event)
      }
      onCompositionEnd={clean}
    />
  )
}
