/**
 * The query string as plain texts, a repeated key as a list. The router's own form reads `q=123` as a number and writes
 * it back in quotes.
 */
export function parseSearch(search: string): Record<string, string | string[]> {
  const parameters = new URLSearchParams(search)
  return Object.fromEntries(
    [...new Set(parameters.keys())].map((key) => {
      const values = parameters.getAll(key)
      return [key, values.length === 1 ? values[0]! : values]
    }),
  )
}

export function stringifySearch(search: Record<string, unknown>): string {
  const parameters = new URLSearchParams()
  for (const [key, value] of Object.entries(search)) {
    for (const item of [value].flat()) if (item !== undefined && item !== null) parameters.append(key, String(item))
  }
  const text = parameters.toString()
  return text && `?${text}`
}
