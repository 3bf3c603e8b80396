import { isApiError } from '~/api/index.ts'

/** The messages of a refused form by the name of the body's field; nothing for any other failure. */
export function readApiFieldErrors(error: unknown): Record<string, string[]> | undefined {
  const fields = isApiError(error) ? error.field_errors : undefined
  return fields && Object.keys(fields).length > 0 ? fields : undefined
}

/** The same, as a form takes it: one message stands alone. */
export function getApiFieldErrors(error: unknown): Record<string, string | string[]> | undefined {
  const fields = readApiFieldErrors(error)
  return (
    fields &&
    Object.fromEntries(Object.entries(fields).map(([name, texts]) => [name, texts.length === 1 ? texts[0]! : texts]))
  )
}
