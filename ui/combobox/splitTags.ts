/** A run of blanks, commas or semicolons. */
export const DEFAULT_TAG_SEPARATOR = /[\s,;]+/

/** Mail programs copy addresses with their names: `"Tran, Nam" <nam@example.com>`. */
function withoutNames(text: string): string {
  // Where semicolons stand between the addresses, a comma may belong to a name.
  const end = text.includes(';') ? ';\\n' : ',;\\n'
  const name = new RegExp(`(?<=^|[${end}])(?:"[^"]*"|[^"@<${end}])*<`, 'g')
  return text.replace(name, ' ').replace(/[<>]/g, ' ')
}

/** What isn't `present` yet, each once. */
export function splitTags(text: string, separator = DEFAULT_TAG_SEPARATOR, present: readonly string[] = []): string[] {
  const known = new Set(present.map((tag) => tag.toLocaleLowerCase()))
  return withoutNames(text)
    .split(separator)
    .map((piece) => piece.trim())
    .filter((tag) => {
      const name = tag.toLocaleLowerCase()
      if (!name || known.has(name)) return false
      known.add(name)
      return true
    })
}
