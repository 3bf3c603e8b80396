import { parse, postprocess, preprocess } from 'micromark'
import { gfm } from 'micromark-extension-gfm'
import type { Code, Construct, Extension, TokenizeContext } from 'micromark-util-types'

/** How many quotes and lists may stand inside each other. */
export const MAX_OPENED = 50
export const MAX_CELLS = 20_000
/** For each end of a quote, list or heading the reader goes through all that it has read. */
const MAX_ENDS = 1000
/** Lines that go on with a paragraph, but without the signs of its quote or list. It looks back for each of them, too. */
const MAX_BARE_LINES = 5000
/** Of one paragraph. For each mark the reader goes through the letters behind it. */
const MAX_MARKS = 2000
const MAX_STEPS = 20_000_000
/** Behind a mark it may go back through them for each word. */
const MAX_LETTERS = 60_000

const OPENER = /\s*(?:>|\[\^[^\]\s]+\]:|(?:[-+*]|\d{1,9}[.)])(?=\s|$))/y
/** What comes behind the quotes of a line that only draws a rule. */
const RULE = /^[\s>]*(?:(?:-\s*){3,}|(?:\*\s*){3,})$/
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

const MARKS = '!$*<[]_`~'

/** Has the real reader count, which knows what is code, escaped or another paragraph, and look for nothing else. */
function createMarkCounter(): Extension {
  const counts = new WeakMap<TokenizeContext, { marks: number; stars: number; letters: number; steps: number }>()
  const counter: Construct = {
    tokenize(effects, ok) {
      const counted = counts.get(this) ?? { marks: 0, stars: 0, letters: 0, steps: 0 }
      counts.set(this, counted)
      const count = (code: Code) => {
        if (code === null || !(code in text)) {
          effects.exit('data')
          return ok(code)
        }
        if (MARKS.includes(String.fromCharCode(code))) counted.marks += 1
        if (code === '*'.charCodeAt(0)) counted.stars += 1
        if (counted.marks > 0) counted.letters += 1
        // Stars take a third of the time of other marks: each line of a meeting may begin with a name in bold.
        counted.steps += counted.marks - (counted.stars * 2) / 3
        if (counted.marks > MAX_MARKS || counted.letters > MAX_LETTERS || counted.steps > MAX_STEPS) {
          throw new RangeError('Too many marks')
        }
        effects.consume(code)
        return count
      }
      effects.enter('data')
      return count
    },
  }
  const text = Object.fromEntries(Array.from({ length: 127 }, (_, code) => [code, counter]).slice(32))
  delete text['\\'.charCodeAt(0)]
  return { text }
}

/** Paragraphs end here, and maybe elsewhere. */
const SURE_ENDS = /\n(?=[^\S\n]*\n| {0,3}[-+*] )/

function mayHaveTooManyMarks(part: string): boolean {
  const marks = part.split(/[!$*<[\]_`~]/).length - 1
  return marks > MAX_MARKS || marks * part.length > MAX_STEPS || (marks > 0 && part.length > MAX_LETTERS)
}

function hasTooManyMarks(markdown: string): boolean {
  // Hardly any text has to be read for it.
  if (!markdown.split(SURE_ENDS).some(mayHaveTooManyMarks)) return false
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
  let [columns, cells, ends, bareLines, longest] = [0, 0, 0, 0, 0]
  let open = ''
  for (const line of markdown.split(/\r\n?|\n/)) {
    if (line.trim() === '') {
      columns = 0
      longest = 0
      // Quotes end here, lists may go on.
      if (!open.includes('>')) continue
    }
    const { openers, opened } = readOpeners(line)
    if (openers.length < open.length || INSIDE_ITEM.test(openers) || UNDERLINE.test(line)) ends += 1
    open = openers
    longest = Math.max(longest, openers.length)
    if (openers.length < longest && !/^\s/.test(line)) bareLines += 1
    if (TABLE_HEAD.test(line)) columns = Math.max(columns, line.split('|').length)
    cells += columns
    if (opened > MAX_OPENED || cells > MAX_CELLS || ends > MAX_ENDS || bareLines > MAX_BARE_LINES) return true
  }
  return hasTooManyMarks(markdown)
}
