import { useCallback, useDeferredValue, useMemo, useState } from 'react'
import type { TranscriptParagraph } from './transcriptLines.ts'
import { locateLineMatches, wordKey, type LineMatch, type TranscriptMatch } from './transcriptMatches.ts'

const NOTHING: readonly TranscriptParagraph[] = []

export type ParagraphMatches = readonly (readonly LineMatch[] | undefined)[]

export const hasMatch = (matches: ParagraphMatches | undefined, index: number): boolean =>
  index !== -1 && matches !== undefined && matches.some((line) => line?.some((match) => match.index === index))

const START: TranscriptMatch = { index: 0, groupIndex: 0, charIndex: 0, length: 0 }
const compare = (a: TranscriptMatch, b: TranscriptMatch) => a.groupIndex - b.groupIndex || a.charIndex - b.charIndex

/** The search in a transcript. One letter may have thousands of hits: the field goes on before they are marked. */
export function useTranscriptSearch(paragraphs: readonly TranscriptParagraph[]) {
  const [query, setQuery] = useState('')
  const [last, setLast] = useState({ query: '', match: START })
  const wanted = useDeferredValue(query.trim())
  const searched = useDeferredValue(query.trim() === '' ? NOTHING : paragraphs)

  const { matches, totalMatches, matchesByWord } = useMemo(
    () => locateLineMatches(searched, wanted),
    [searched, wanted],
  )
  const matchesOf = useMemo(() => {
    const found = new Map<TranscriptParagraph, ParagraphMatches>()
    if (matchesByWord.size === 0) return found
    searched.forEach((paragraph, index) => {
      const own = paragraph.lines.map((_, line) => matchesByWord.get(wordKey(index, line)))
      if (own.some(Boolean)) found.set(paragraph, own)
    })
    return found
  }, [searched, matchesByWord])

  // Another text is looked for from where the user is.
  if (totalMatches > 0 && last.query !== wanted) {
    setLast({ query: wanted, match: matches.find((match) => compare(match, last.match) >= 0) ?? matches[0]! })
  }
  const activeMatch = Math.min(last.match.index, totalMatches - 1)
  const move = useCallback(
    (step: 1 | -1) => {
      // Not counted from the active one: once that has been corrected, the next one would be passed by.
      const match =
        step === 1
          ? (matches.find((each) => compare(each, last.match) > 0) ?? matches[0])
          : (matches.findLast((each) => compare(each, last.match) < 0) ?? matches.at(-1))
      if (match) setLast({ query: wanted, match })
    },
    [matches, wanted, last],
  )
  return { query, setQuery, wanted, totalMatches, activeMatch, goneTo: last.match, matchesOf, move }
}
