import { useCallback, useDeferredValue, useMemo, useState } from 'react'
import type { TranscriptParagraph } from './transcriptLines.ts'
import { locateLineMatches, wordKey, type LineMatch } from './transcriptMatches.ts'

const NOTHING: readonly TranscriptParagraph[] = []

export type ParagraphMatches = readonly (readonly LineMatch[] | undefined)[]

export const hasMatch = (matches: ParagraphMatches | undefined, index: number): boolean =>
  index !== -1 && matches !== undefined && matches.some((line) => line?.some((match) => match.index === index))

/** The search in a transcript. One letter may have thousands of hits: the field goes on before they are marked. */
export function useTranscriptSearch(paragraphs: readonly TranscriptParagraph[]) {
  const [query, setQuery] = useState('')
  // It stays when the query changes, so that a search goes on from where the user is.
  const [storedIndex, setStoredIndex] = useState(-1)
  const wanted = useDeferredValue(query.trim())
  const searched = useDeferredValue(query.trim() === '' ? NOTHING : paragraphs)

  const { totalMatches, matchesByWord } = useMemo(() => locateLineMatches(searched, wanted), [searched, wanted])
  const matchesOf = useMemo(() => {
    const found = new Map<TranscriptParagraph, ParagraphMatches>()
    if (matchesByWord.size === 0) return found
    searched.forEach((paragraph, index) => {
      const own = paragraph.lines.map((_, line) => matchesByWord.get(wordKey(index, line)))
      if (own.some(Boolean)) found.set(paragraph, own)
    })
    return found
  }, [searched, matchesByWord])

  const hasMatches = wanted !== '' && totalMatches > 0
  const activeMatch = hasMatches ? Math.min(Math.max(storedIndex, 0), totalMatches - 1) : -1
  const move = useCallback(
    (step: 1 | -1) => {
      if (!hasMatches) return
      const first = step === 1 ? 0 : totalMatches - 1
      setStoredIndex((stored) => (stored < 0 ? first : (stored + step + totalMatches) % totalMatches))
    },
    [hasMatches, totalMatches],
  )
  return { query, setQuery, wanted, totalMatches, activeMatch, matchesOf, move }
}
