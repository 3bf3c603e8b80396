/** How many quotes and lists may stand inside each other. */
export const MAX_OPENED = 50
export const MAX_CELLS = 20_000
const MAX_OPEN_MARKS = 500
const MAX_UNDERLINES = 500

const OPENER = /\s*(?:>|\[\^[^\]\s]+\]:|(?:[-+*]|\d{1,9}[.)])(?=\s))/y
/** What comes behind the quotes of a line that only draws a rule. */
const RULE = /^[\s>]*(?![\s>])(?:[-\s]+|[*\s]+)$/
const MARKS = /[*_]+/g
const UNDERLINE = /^[\s>]*(?![\s>])(?:-+|=+)\s*$/
const TABLE_HEAD = /^(?=.*\|)(?=.*-)[\s|:>-]+$/

/** How many quotes and lists a line opens inside each other. */
function countOpened(line: string): number {
  if (RULE.test(line)) return 0
  let count = 0
  for (OPENER.lastIndex = 0; OPENER.test(line);) count += 1
  return count
}

const isLetter = (character: string) => /[\p{L}\p{N}]/u.test(character)

/** How many stars and underscores are open, at most and at the end of a line, when some were before it. */
function countOpenMarks(line: string, before: number): { most: number; left: number } {
  let [most, left] = [before, before]
  for (const { 0: marks, index } of line.matchAll(MARKS)) {
    const [last = ' ', next = ' '] = [line[index - 1], line[index + marks.length]]
    const opens = /\S/.test(next) && (isLetter(next) || !isLetter(last))
    const closes = /\S/.test(last) && (isLetter(last) || !isLetter(next))
    if (closes && left > 0) left = Math.max(0, left - marks.length)
    else if (opens) left += marks.length
    most = Math.max(most, left)
  }
  return { most, left }
}

/**
 * Whether reading some markdown would hold up the page, for seconds or for good. A few thousand letters are enough for
 * that, and such a text is only shown as it was written.
 */
export function isTooCostly(markdown: string): boolean {
  let columns = 0
  let cells = 0
  let openMarks = 0
  let underlines = 0
  for (const line of markdown.split('\n')) {
    if (line.trim() === '') columns = openMarks = 0
    if (TABLE_HEAD.test(line)) columns = Math.max(columns, line.split('|').length)
    if (UNDERLINE.test(line)) underlines += 1
    cells += columns
    const marks = countOpenMarks(line, openMarks)
    openMarks = marks.left
    if (cells > MAX_CELLS || marks.most > MAX_OPEN_MARKS || underlines > MAX_UNDERLINES) return true
    if (countOpened(line) > MAX_OPENED) return true
  }
  return false
}
