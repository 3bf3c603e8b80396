/** Applied to the whole text, in this order. */
const REPLACEMENTS: [pattern: RegExp, replacement: string][] = [
  // Code blocks, inline code, images, links.
  [/```[^]*?```/g, ' '],
  [/`([^`]*)`/g, '$1'],
  [/!\[[^[\]]*\]\([^)]*\)/g, ' '],
  [/\[([^[\]]*)\]\([^)]*\)/g, '$1'],
  // Marks at the start of a line: headings, quotes, list items.
  [/^ {0,3}#{1,6}\s+/gm, ''],
  [/^ {0,3}> ?/gm, ''],
  [/^ {0,3}(?:[-*+]|\d+\.)\s+/gm, ''],
  // Rules.
  [/^ {0,3}(?:(?:- *){3,}|(?:\* *){3,}|(?:_ *){3,})$/gm, ' '],
  // Emphasis. Underscores inside words belong to the word, as in snake_case_names.
  [/\*{3}(.+?)\*{3}/g, '$1'],
  [/(?<![\p{L}\p{N}_])_{3}(.+?)_{3}(?![\p{L}\p{N}_])/gu, '$1'],
  [/\*{2}(.+?)\*{2}/g, '$1'],
  [/(?<![\p{L}\p{N}_])_{2}(.+?)_{2}(?![\p{L}\p{N}_])/gu, '$1'],
  [/\*(.+?)\*/g, '$1'],
  [/(?<![\p{L}\p{N}_])_(.+?)_(?![\p{L}\p{N}_])/gu, '$1'],
  [/~~(.+?)~~/g, '$1'],
  [/\s+/g, ' '],
]

export function markdownToPlainText(markdown: string): string {
  return REPLACEMENTS.reduce((text, [pattern, replacement]) => text.replace(pattern, replacement), markdown).trim()
}
