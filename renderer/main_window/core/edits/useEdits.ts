import { useCallback, useEffect, useState } from 'react'
import { useLocation } from '@tanstack/react-router'
import { useDialogForm } from '../page/dialogDraft.ts'
import { useKeptForm, type KeptForm } from '../useKeptState.ts'
import { isSameValue } from './mergeLists.ts'

/** As it is stored: texts without blanks around them, and none at all instead of an empty one. */
const toStored = (value: unknown) => (typeof value === 'string' ? value.trim() || null : value)

const fieldsOf = <Values extends object>(values: Partial<Values>) => Object.entries(values) as [keyof Values, unknown][]

interface EditedForm<Values> {
  from: Values
  edits: Partial<Values>
}

/** What nobody has touched in the form that is back is as it is stored by now. */
const beginningOf = <Values extends object>(record: Values, { from, edits }: EditedForm<Values>): Values => ({
  ...record,
  ...Object.fromEntries(fieldsOf(from).filter(([field]) => field in edits)),
})

/**
 * A form that is saved by a button. It is filled once and holds only what the user touches, so that saving it doesn't
 * take back what others have changed in the other fields since.
 */
export function useEdits<Values extends object>(record: Values, kept?: KeptForm<EditedForm<Values>>) {
  const [from, setFrom] = useState(kept?.left ? beginningOf(record, kept.left) : record)
  const [edits, setEdits] = useState<Partial<Values>>(kept?.left?.edits ?? {})
  const isTouched = Object.keys(edits).length > 0
  const keep = kept?.keep
  useEffect(() => keep?.(isTouched ? { from, edits } : undefined), [keep, isTouched, from, edits])

  const pick = (keep: (field: keyof Values, value: unknown) => boolean) =>
    Object.fromEntries(
      fieldsOf(edits)
        .map(([field, value]) => [field, toStored(value)] as const)
        .filter(([field, value]) => keep(field, value)),
    ) as Partial<Values>
  const changes = pick((field, value) => !isSameValue(value, toStored(from[field])))

  return {
    /** What the form was filled with. */
    from,
    /** What it shows. */
    values: { ...from, ...edits },
    /** What differs from that, as it is sent. */
    changes,
    isChanged: Object.keys(changes).length > 0,
    /** Also when it was changed back. */
    isTouched,
    // The same at all times, so that a letter in one field draws no other again.
    set: useCallback((next: Partial<Values>) => setEdits((latest) => ({ ...latest, ...next })), []),
    /** After saving: the form begins with what is `stored` now. Whatever was typed meanwhile is for the next time. */
    reset(stored: Partial<Values> = pick(() => true)): void {
      // The page may have gone before the answer.
      keep?.(undefined)
      setFrom((latest) => ({ ...latest, ...stored }))
      setEdits(
        (latest) =>
          Object.fromEntries(
            fieldsOf(latest).filter(([field, value]) => !(field in stored) || value !== edits[field]),
          ) as Partial<Values>,
      )
    },
  }
}

/**
 * The form of a page. Who has left it before saving finds it as it was on going back; with a key of its own, however they
 * come back.
 */
export function usePageEdits<Values extends object>(name: string, record: Values, ownKey?: string) {
  const visit = useLocation({ select: ({ state }) => state.__TSR_key })
  const [key] = useState(ownKey ?? String(visit))
  return useEdits(record, useKeptForm(name, key))
}

/** The form of a dialog. */
export const useDialogEdits = <Values extends object>(key: string, record: Values) =>
  useEdits(record, useDialogForm<EditedForm<Values>>(key))

export type Edits<Values extends object> = ReturnType<typeof useEdits<Values>>
