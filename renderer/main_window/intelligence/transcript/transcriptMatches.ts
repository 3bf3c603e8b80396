/** One hit of a search in a transcript. */
export interface TranscriptMatch {
  /** Its number in the whole transcript. */
  index: number
  groupIndex: number
  /** Where it begins in the paragraph's text. */
  charIndex: number
  length: number
}

/** Every hit counts, also those that overlap. */
export function findTranscriptMatches(groups: readonly { text: string }[], query: string): TranscriptMatch[] {
  const matches: TranscriptMatch[] = []
  // Some keyboards write the tone marks of Vietnamese as letters of their own.
  const wanted = query.normalize('NFC').toLocaleLowerCase()
  const { length } = wanted
  if (length === 0) return matches
  groups.forEach(({ text }, groupIndex) => {
    const searched = text.toLocaleLowerCase()
    for (let place = searched.indexOf(wanted); place !== -1; place = searched.indexOf(wanted, place + 1)) {
      matches.push({ index: matches.length, groupIndex, charIndex: place, length })
    }
  })
  return matches
}

/** The part of a hit that falls into one line. */
export interface LineMatch {
  index: number
  /** Where it begins in the line's text. */
  charIndex: number
  length: number
}

/** Names a line by its place: the fourth paragraph's second line is 3-1. */
export const wordKey = (groupIndex: number, lineIndex: number): string => `${groupIndex}-${lineIndex}`

/** Cuts each hit into the lines that it covers. The blank between two lines belongs to neither. */
export function locateLineMatches(
  paragraphs: readonly { text: string; lines: readonly { text: string }[] }[],
  query: string,
): { matches: TranscriptMatch[]; totalMatches: number; matchesByWord: Map<string, LineMatch[]> } {
  const matches = findTranscriptMatches(paragraphs, query)
  const matchesByWord = new Map<string, LineMatch[]>()
  let next = 0
  paragraphs.forEach(({ lines }, groupIndex) => {
    const first = next
    while (matches[next]?.groupIndex === groupIndex) next++
    const found = matches.slice(first, next)
    if (found.length === 0) return
    let lineStart = 0
    lines.forEach(({ text }, lineIndex) => {
      const parts = found.flatMap(({ index, charIndex, length }): LineMatch[] => {
        const start = Math.max(charIndex, lineStart)
        const end = Math.min(charIndex + length, lineStart + text.length)
        return start < end ? [{ index, charIndex: start - lineStart, length: end - start }] : []
      })
      if (parts.length > 0) matchesByWord.set(wordKey(groupIndex, lineIndex), parts)
      lineStart += text.length + 1
    })
  })
  return { matches, totalMatches: matches.length, matchesByWord }
}
