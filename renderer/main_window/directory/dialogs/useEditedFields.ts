import { useState } from 'react'
import { mergeTexts } from '~/ui/field/mergeTexts.ts'
import { trimToNull } from './RecordTextField.tsx'

type Fields = Record<string, string | null>

/**
 * The fields of a record while they are edited in a dialog. All of them are sent at once: those that the user hasn't
 * changed go as they are by then, or saving a name would put an old phone number back.
 */
export function useEditedFields<Edited extends Fields & { description: string | null }>(record: Edited) {
  const [initial] = useState(record)
  const [fields, setFields] = useState(initial)

  function toBody(current: Edited): Edited {
    const isChanged = (key: keyof Edited) => (fields[key] ?? '') !== (initial[key] ?? '')
    const typed = { ...fields }
    if (isChanged('description')) {
      const texts = [initial, fields, current].map(({ description }) => description ?? '') as [string, string, string]
      typed.description = mergeTexts(...texts)
    }
    const entries = Object.keys(initial).map((key) => [
      key,
      isChanged(key) ? trimToNull(typed[key] ?? '') : current[key],
    ])
    return Object.fromEntries(entries) as Edited
  }

  return {
    fields,
    set: (changes: Partial<Edited>) => setFields((known) => ({ ...known, ...changes })),
    toBody,
  }
}
