import { parse, postprocess, preprocess } from 'micromark'
import { gfm } from 'micromark-extension-gfm'
import type { Code, Construct, Extension, TokenizeContext } from 'micromark-util-types'

/** How many quotes and lists may stand inside each other. */
export const MAX_OPENED = 50
export const MAX_CELLS = 20_000
/** For each end of a quote, list or heading the reader goes through all that it has read. */
const MAX_ENDS = 1000
/** For each mark it goes through the rest of the paragraph. */
const MAX_MARKS = 2000

const OPENER = /\s*(?:>|\[\^[^\]\s]+\]:|(?:[-+*]|\d{1,9}[.)])(?=\s))/y
/** What comes behind the quotes of a line that only draws a rule. */
const RULE = /^[\s>]*(?![\s>])(?:[-\s]+|[*\s]+)$/
const INSIDE_ITEM = /(?:[-+*]|\d[.)])\s+\S/
const UNDERLINE = /^[\s>]*(?![\s>])(?:-+|=+)\s*$/
const TABLE_HEAD = /^(?=.*\|)(?=.*-)[\s|:>-]+$/

/** The signs at a line's start that open quotes and lists inside each other, and how many they are. */
function readOpeners(line: string): { openers: string; opened: number } {
  let opened = 0
  let end = 0
  if (!RULE.test(line)) for (OPENER.lastIndex = 0; OPENER.test(line); end = OPENER.lastIndex) opened += 1
  return { openers: line.slice(0, end), opened }
}

/** Has the real reader count, which knows what is code, escaped or another paragraph, and look for the ends of none. */
function createMarkCounter(): Extension {
  const counts = new WeakMap<TokenizeContext, number>()
  const counter: Construct = {
    tokenize(effects, _, nok) {
      const count = (code: Code) => {
        if (code === null || !(code in text)) return nok(code)
        const marks = (counts.get(this) ?? 0) + 1
        if (marks > MAX_MARKS) throw new RangeError('Too many marks')
        counts.set(this, marks)
        effects.consume(code)
        return count
      }
      effects.enter('data')
      return count
    },
  }
  const text = Object.fromEntries(Array.from('!$*<[]_`~', (mark) => [mark.charCodeAt(0), counter]))
  return { text, disable: { null: ['attention', 'codeText', 'htmlText', 'labelEnd'] } }
}

/** Paragraphs end here, and maybe elsewhere. */
const SURE_ENDS = /\n(?=[^\S\n]*\n| {0,3}[-+*] )/

function hasTooManyMarks(markdown: string): boolean {
  // Hardly any text has to be read for it.
  if (markdown.split(SURE_ENDS).every((part) => part.split(/[!$*<[\]_`~]/).length <= MAX_MARKS)) return false
  const parser = parse({ extensions: [gfm(), createMarkCounter()] })
  try {
    postprocess(parser.document().write(preprocess()(markdown, undefined, true)))
    return false
  } catch {
    return true
  }
}

/**
 * Whether reading some markdown would hold up the page, for seconds or for good. A few thousand letters are enough for
 * that, and such a text is only shown as it was written.
 */
export function isTooCostly(markdown: string): boolean {
  let [columns, cells, ends] = [0, 0, 0]
  let open = ''
  for (const line of markdown.split('\n')) {
    if (line.trim() === '') {
      columns = 0
      // Quotes end here, lists may go on.
      if (!open.includes('>')) continue
    }
    const { openers, opened } = readOpeners(line)
    if (openers.length < open.length || INSIDE_ITEM.test(openers) || UNDERLINE.test(line)) ends += 1
    open = openers
    if (TABLE_HEAD.test(line)) columns = Math.max(columns, line.split('|').length)
    cells += columns
    if (opened > MAX_OPENED || cells > MAX_CELLS || ends > MAX_ENDS) return true
  }
  return hasTooManyMarks(markdown)
}
