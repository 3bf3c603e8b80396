/** The word that the caret stands in or behind, when it begins with a mark such as "/". */
export interface PrefixedToken {
  start: number
  /** The end of the whole word, which may go on behind the caret. */
  end: number
  /** What stands between the mark and the caret. */
  query: string
}

export function prefixedTokenAtCaret(text: string, caret: number, prefix: string): PrefixedToken | null {
  const [word = ''] = /\S*$/.exec(text.slice(0, caret)) ?? []
  if (!word.startsWith(prefix)) return null
  const [rest = ''] = /^\S*/.exec(text.slice(caret)) ?? []
  return { start: caret - word.length, end: caret + rest.length, query: word.slice(prefix.length) }
}

/** The text with the word replaced and a space behind it, in which the caret then stands. */
export function replacePrefixedToken(text: string, { start, end }: PrefixedToken, word: string): string {
  const rest = text.slice(end)
  return text.slice(0, start) + word + (/^\s/.test(rest) ? '' : ' ') + rest
}
