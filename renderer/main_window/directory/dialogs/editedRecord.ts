import { mergeTexts } from '~/ui/field/mergeTexts.ts'

/** All fields of the dialog are sent at once: those that the user hasn't changed go as they are by now. */
export function editedRecord<Fields extends { description: string | null }>(
  from: Fields,
  changes: Partial<Fields>,
  current: Fields,
): Fields {
  const record = { ...current, ...changes }
  if (changes.description === undefined) return record
  const [before, own, stored] = [from, record, current].map(({ description }) => description ?? '')
  return { ...record, description: mergeTexts(before!, own!, stored!) || null }
}
