import { isTooCostly } from '../costlyText.ts'

/** What one piece has opened and not closed yet. */
type Open = { fence: string | null; details: number; list: boolean }

const LIST_ITEM = /^ {0,3}(?:[-+*]|\d{1,9}[.)])(?:\s|$)/
const FENCE = /^\s*(`{3,}|~{3,}|\${2})(.*)$/
/** Definitions count for the whole text, wherever they stand, also in quotes and lists. */
export const DEFINITION = /^(?:[ \t>]|[-+*][ \t]|\d{1,9}[.)][ \t])*\[(?:\\.|[^\\\]]){1,999}\]:/m

/** Of a text that can't be read as one, at least the pieces are. */
const isWhole = (text: string) => DEFINITION.test(text) && !isTooCostly(text)

/**
 * Cuts a growing text between its blocks and reads only what came since the last finished piece. All pieces but the
 * last stay as they are however the text goes on.
 */
export function createBlockSplitter(): (text: string) => string[] {
  let last = { text: '', pieces: [''] }
  return (text) => {
    if (text !== last.text) last = { text, pieces: isWhole(text) ? [text] : split(text, last) }
    return last.pieces
  }
}

function split(text: string, last: { text: string; pieces: string[] }) {
  const kept = text.startsWith(last.text) ? last.pieces.slice(0, -1) : []
  const read = kept.reduce((length, piece) => length + piece.length, 0)
  return [...kept, ...cut(text.slice(read))]
}

function cut(text: string): string[] {
  const pieces: string[] = []
  let start = 0
  let offset = 0
  let afterBlank = false
  let open: Open = { fence: null, details: 0, list: false }
  for (const line of text.split(/(?<=\n)/)) {
    const isBlank = line.trim() === ''
    if (!isBlank && afterBlank && begins(line, open)) {
      pieces.push(text.slice(start, offset))
      start = offset
      open = { fence: null, details: 0, list: false }
    }
    if (!isBlank) open = follow(line, open, offset === start)
    afterBlank = isBlank
    offset += line.length
  }
  return [...pieces, text.slice(start)]
}

/** Whether a line after a blank one surely starts a new block at the top level. */
function begins(line: string, { fence, details, list }: Open) {
  if (fence !== null || details > 0 || /^\s/.test(line)) return false
  // Its first letters may still turn out to be a list's next item.
  return !(list && (LIST_ITEM.test(line) || /^(?:[-+*]|\d{1,9}[.)]?)$/.test(line)))
}

function follow(line: string, open: Open, isFirst: boolean): Open {
  const [, marks = '', rest = ''] = FENCE.exec(line.trimEnd()) ?? []
  if (open.fence !== null) {
    const closes = marks.startsWith(open.fence) && rest.trim() === ''
    return closes ? { ...open, fence: null } : open
  }
  const opensFence = marks !== '' && !rest.includes(marks[0]!)
  const count = (tag: RegExp) => line.match(tag)?.length ?? 0
  return {
    fence: opensFence ? marks : null,
    details: Math.max(0, open.details + count(/<details\b/gi) - count(/<\/details>/gi)),
    list: isFirst ? LIST_ITEM.test(line) : open.list,
  }
}
