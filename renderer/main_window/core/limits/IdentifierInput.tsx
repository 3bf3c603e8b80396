import type { SyntheticEvent } from 'react'
import { TextInput, type TextInputProps } from '~/ui/field/TextInput.tsx'
import { toIdentifier } from './strings.ts'

export type IdentifierInputProps = Omit<TextInputProps, 'onChange' | 'onCompositionEnd' | 'onValueChange'> & {
  onValueChange: (text: string) => void
  /** What the typed text turns into: small letters, digits and underscores, unless it says otherwise. */
  clean?: (typed: string) => string
}

/** For the parts of addresses and other codes that people choose. */
export function IdentifierInput({ onValueChange, clean = toIdentifier, ...others }: IdentifierInputProps) {
  const change = ({ currentTarget: input }: SyntheticEvent<HTMLInputElement>) => {
    const text = clean(input.value)
    if (text !== input.value) {
      const caret = clean(input.value.slice(0, input.selectionStart ?? undefined)).length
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
        (event.nativeEvent as InputEvent).isComposing ? onValueChange(event.currentTarget.value) : change(event)
      }
      onCompositionEnd={change}
    />
  )
}
