/** Where a marker can stand without changing how the text around it is read. */
export interface CitationPlace {
  position: number
  /** What begins the lines of a paragraph that the marker gets for itself, since it would break the block before. */
  paragraph: string | null
}

interface Span {
  start: number
  end: number
}

interface Block extends Span {
  isClosed: boolean
}

const FENCE = /^([\s>]*(?:(?:[-+*]|\d+[.)])\s+)*)(`{3,}(?!.*`)|~{3,}|\$\$(?!.*\$))/
/** Rows of dashes, HTML and the addresses of links: whatever is added to such a line changes what it means. */
const NOTHING_FITS = /^(?:(?!>*$)[-=*_|:>\s]+$|[\s>]*(?:<\/?[a-z]|\[[^\]]+\]:))/i
const ROW = /^[\s>]*\|.*\|\s*$/
/** Code, formulas, links and plain addresses, which a marker inside would take apart. */
const SPANS = /(?<!`)(`+)(?!`).*?[^`\n]\1(?!`)|\$\$.+?\$\$|!?\[[^[\]\n]*\]\([^)\s]*\)|(?:https?:\/\/|www\.)[^\s<]*/gi
const ADDRESS = /(?<!\]\()(?:https?:\/\/|www\.)/i

/** Code and formulas on lines of their own. */
function findFencedBlocks(text: string): Block[] {
  const blocks: Block[] = []
  let open: { start: number; fence: string } | null = null
  let offset = 0
  for (const line of text.split('\n')) {
    const fence = FENCE.exec(line)?.[2]
    const end = offset + line.length
    if (!open && fence) open = { start: offset, fence }
    else if (open && fence?.startsWith(open.fence) && line.trimEnd().endsWith(fence)) {
      blocks.push({ start: open.start, end, isClosed: true })
      open = null
    }
    offset = end + 1
  }
  return open ? [...blocks, { start: open.start, end: text.length, isClosed: false }] : blocks
}

const prefixOf = (line: string) => /^[\s>]*/.exec(line)![0]

function lineAt(text: string, position: number) {
  const start = text.lastIndexOf('\n', position - 1) + 1
  const end = text.indexOf('\n', position)
  return { start, end: end < 0 ? text.length : end, line: text.slice(start, end < 0 ? undefined : end) }
}

const findSpans = (text: string): Span[] =>
  Array.from(text.matchAll(SPANS), ({ 0: { length }, index }) => ({ start: index, end: index + length }))

/** Finds the places in a text. It gives null while the block around one is still being written. */
export function createPlaceFinder(text: string): (cited: number) => CitationPlace | null {
  const blocks = findFencedBlocks(text)
  const spans = findSpans(text)
  return (cited) => findPlace(text, cited, blocks, spans)
}

function findPlace(text: string, cited: number, blocks: Block[], spans: Span[]): CitationPlace | null {
  // At the start of a line it would be read as part of what follows.
  const before = text.slice(0, cited)
  const words = before.trimEnd()
  const position = before.slice(words.length).includes('\n') ? words.length : cited

  const block = blocks.find(({ start, end }) => start < position && position <= end)
  if (block) {
    return block.isClosed ? { position: block.end, paragraph: prefixOf(lineAt(text, block.end).line) } : null
  }
  const { start, end, line } = lineAt(text, position)
  const isBehindRow = ROW.test(line) && position >= start + line.trimEnd().length
  if (isBehindRow && ROW.test(lineAt(text, end + 1).line) && !NOTHING_FITS.test(line)) {
    return { position: start + line.lastIndexOf('|'), paragraph: null }
  }
  if (isBehindRow || NOTHING_FITS.test(line)) {
    const blank = /\n[\s>]*(?:\n|$)/.exec(text.slice(end))
    return { position: blank ? end + blank.index : text.trimEnd().length, paragraph: prefixOf(line) }
  }
  const span = spans.find((each) => each.start < position && position < each.end)
  return { position: span?.end ?? position, paragraph: null }
}

/** Some characters in front of a link make something else of it: an image, plain text or a longer address. */
export const joinsLink = (before: string): boolean =>
  /[!\\\]]$/.test(before) || ADDRESS.test(before.split(/[\s<]/).at(-1)!)
