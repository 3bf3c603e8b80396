/** Turn the direction of what follows: `invoice<U+202E>fdp.exe` would pass for `invoiceexe.pdf`. */
const DIRECTION_MARKS = /[\u202A-\u202E\u2066-\u2069]/g
/** The same in JSON, where they may be written as they are or by their numbers. */
const MAY_HOLD_MARKS = /[\u202A-\u202E\u2066-\u2069]|\\u20(?:2[a-e]|6[6-9])/i

/** A file's name that shows what kind of file it is. */
export const plainFileName = (name: string): string => name.replace(DIRECTION_MARKS, '')

const isFile = (value: unknown): value is { name: string } =>
  typeof value === 'object' &&
  value !== null &&
  'mime_type' in value &&
  'name' in value &&
  typeof value.name === 'string'

/** Reads an answer of the service, whose files come with plain names: so they have them wherever they are shown. */
export function parseAnswer(text: string): unknown {
  if (!MAY_HOLD_MARKS.test(text)) return JSON.parse(text)
  return JSON.parse(text, (_, value: unknown) =>
    isFile(value) ? Object.assign(value, { name: plainFileName(value.name) }) : value,
  )
}
