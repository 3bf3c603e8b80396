import { diffArrays } from 'diff'

/**
 * Brings together what two people have made of one text, so that neither loses a word. Where both changed the same
 * words, both versions stay, one after the other.
 */
export function mergeTexts(base: string, mine: string, theirs: string): string {
  if (theirs === base || theirs === mine) return mine
  if (mine === base) return theirs
  const [lines, own, other] = [base, mine, theirs].map(linesOf) as [string[], string[], string[]]
  const [inOwn, inOther] = [matchTexts(lines, own), matchTexts(lines, other)]
  const merged: string[][] = []
  let from = { base: 0, own: 0, other: 0 }
  for (let line = 0; line <= lines.length; line += 1) {
    const isEnd = line === lines.length
    const to = { base: line, own: isEnd ? own.length : inOwn[line]!, other: isEnd ? other.length : inOther[line]! }
    // Between two lines that all three have stands what one or both have changed.
    if (to.own < 0 || to.other < 0) continue
    merged.push(
      mergeLines(lines.slice(from.base, to.base), own.slice(from.own, to.own), other.slice(from.other, to.other)),
      isEnd ? [] : [spacedAnew(lines[line]!, own[to.own]!, other[to.other]!)],
    )
    from = { base: line + 1, own: to.own + 1, other: to.other + 1 }
  }
  return merged.flat().join('').replace(/^\n+/, '')
}

/** A word or line stays the same when it comes to stand further to the right or below. */
const withoutSpace = (text: string) => text.trimStart()

const matchTexts = (texts: string[], changed: string[]) =>
  matchUnits(texts.map(withoutSpace), changed.map(withoutSpace))

/** The same text, moved by whoever has moved it. */
const spacedAnew = (text: string, own: string, other: string) => (own === text ? other : own)

/** Each with the breaks before it: empty lines are all alike, and what stands between two of them isn't the same. */
const linesOf = (text: string): string[] => `\n\n${text}`.match(/\n+[^\n]*/g)!

/** Those paragraphs of a changed text that the stored one doesn't have. */
export function newParagraphs(stored: string, changed: string): string {
  const known = new Set(stored.split('\n\n'))
  return changed
    .trim()
    .split('\n\n')
    .filter((paragraph) => !known.has(paragraph))
    .join('\n\n')
}

const WORDS = /[\p{L}\p{N}]+|\S/gu

/** How many words and signs stand in only one of two texts. */
export function textDistance(one: string, other: string): number {
  if (one === other) return 0
  const [words, others] = [one.match(WORDS) ?? [], other.match(WORDS) ?? []]
  const shared = matchUnits(words, others).filter((place) => place >= 0)
  return words.length + others.length - 2 * shared.length
}

/** Long texts that have little in common would take minutes to compare. They count as rewritten instead. */
const TIME_LIMIT_MS = 500

/** For each unit its place in the changed text, or -1 where it has gone. */
function matchUnits(units: string[], changed: string[]): number[] {
  let [end, changedEnd] = [units.length, changed.length]
  // Of equal ones in a row, the last stay the same: what is new comes before them.
  while (end > 0 && changedEnd > 0 && units[end - 1] === changed[changedEnd - 1]) {
    end -= 1
    changedEnd -= 1
  }
  const places = units.map((_, unit) => (unit < end ? -1 : unit - end + changedEnd))
  const parts = diffArrays(units.slice(0, end), changed.slice(0, changedEnd), { timeout: TIME_LIMIT_MS }) ?? []
  let [unit, place] = [0, 0]
  for (const { added, removed, count } of parts) {
    if (!added && !removed) for (let next = 0; next < count; next += 1) places[unit + next] = place + next
    if (!added) unit += count
    if (!removed) place += count
  }
  return places
}

const isSameText = (one: string[], other: string[]) =>
  one.length === other.length && one.every((line, index) => withoutSpace(line) === withoutSpace(other[index]!))

function mergeLines(base: string[], own: string[], other: string[]): string[] {
  if (isSameText(other, base)) return own
  if (isSameText(own, base) || isSameText(own, other)) return other
  // What one goes on writing in stays where it is, though the other has deleted it.
  if (own.length === 0 || other.length === 0) {
    const known = new Set(base.map(withoutSpace))
    return [...own, ...other].filter((line) => !known.has(withoutSpace(line)))
  }
  const [before, mine, theirs] = [base, own, other].map((text) => text.join('').match(WORDS_AND_SPACES)!)
  const words = base.join('').trim() ? mergeWords(before!, mine!, theirs!) : null
  if (words) return words
  const [last, next] = [other.at(-1)!, own[0]!]
  // In markdown, lines without an empty one between them are one paragraph.
  const areApart = next.startsWith('\n\n') || (STARTS_BLOCK.test(last) && STARTS_BLOCK.test(next))
  return [...other, ...(areApart ? [] : ['\n']), ...own]
}

/** An entry of a list, a row of a table, a quotation. */
const STARTS_BLOCK = /^\s*(?:[*+>|-]|\d+[.)])/

/** Each with the spaces before it: alone, they are all alike, and words would grow together. The first has one, too. */
export const WORDS_AND_SPACES = /\s*(?:[\p{L}\p{N}]+|[^\p{L}\p{N}\s])|\s+/gu

/** What one has deleted goes, and what one has added comes; nothing when both have rewritten the same words. */
export function mergeWords(base: string[], own: string[], other: string[]): string[] | null {
  const [inOwn, inOther] = [matchTexts(base, own), matchTexts(base, other)]
  const [mine, theirs] = [changesOf(inOwn, own), changesOf(inOther, other)]
  const rewrites = (change: Change) => change.to > change.from && change.added.length > 0
  const areOpposed = mine.some(
    (one) => rewrites(one) && theirs.some((two) => rewrites(two) && one.from < two.to && two.from < one.to),
  )
  if (areOpposed) return null
  // What stands in place of a word comes before what was added behind it.
  const changes = [...mine, ...theirs].toSorted((one, two) => one.from - two.from)
  const added: string[][][] = Array.from({ length: base.length + 1 }, () => [])
  for (const change of changes) added[change.to]!.push(change.added.slice(0, lineEnd(change)))
  for (const change of changes) added[change.to]!.push(change.added.slice(lineEnd(change)))
  return [...base, ''].flatMap((word, place) => {
    const [ownWord, otherWord] = [own[inOwn[place]!], other[inOther[place]!]]
    const isKept = ownWord !== undefined && otherWord !== undefined
    return [...added[place]!.flat(), ...(isKept ? [spacedAnew(word, ownWord, otherWord)] : [])]
  })
}

/** What goes on in the same line comes before what begins a new one. The first word may stand for that of its line. */
function lineEnd({ from, to, added }: Change): number {
  const end = added.findIndex((word, index) => word.includes('\n') && (index > 0 || from === to))
  return end < 0 ? added.length : end
}

/** These words of the base have gone, and others have come behind them. */
interface Change {
  from: number
  to: number
  added: string[]
}

/** By the place that each word of the base has in the changed text. */
function changesOf(places: number[], changed: string[]): Change[] {
  const changes: Change[] = []
  let [from, next] = [0, 0]
  for (const [to, place] of [...places, changed.length].entries()) {
    if (place < 0) continue
    if (to > from || place > next) changes.push({ from, to, added: changed.slice(next, place) })
    from = to + 1
    next = place + 1
  }
  return changes
}
