/*
 * Turns the paragraphs into items and cuts the state of player, search and caret down to what
 * concerns each of them. A paragraph that isn't played, lacks the active hit and doesn't hold the
 * caret gets undefined, -1 and undefined, whatever happens elsewhere, so its own `memo` can skip
 * it.
 */
import { memo } from 'react'
import { isPlayed } from './playedTime.ts'
import { paragraphKey, type HeldLine, type TranscriptParagraph } from './transcriptLines.ts'
import { TranscriptParagraphItem } from './TranscriptParagraphItem.tsx'
import { hasMatch, type ParagraphMatches } from './useTranscriptSearch.ts'

export interface TranscriptParagraphsProps {
  paragraphs: readonly TranscriptParagraph[]
  currentTime: number | undefined
  matchesOf: ReadonlyMap<TranscriptParagraph, ParagraphMatches>
  activeMatch: number
  held: HeldLine | null
}

/** There may be thousands: they don't even look at a change that is about none of them. */
export const TranscriptParagraphs = memo(function TranscriptParagraphs({
  paragraphs,
  currentTime,
  matchesOf,
  activeMatch,
  held,
}: TranscriptParagraphsProps) {
  return paragraphs.map((paragraph) => {
    // Looked up by the paragraph object itself: the map must be built from the same objects as
    // `paragraphs`.
    const matches = matchesOf.get(paragraph)
    return (
      <TranscriptParagraphItem
        key={paragraphKey(paragraph)}
        paragraph={paragraph}
        currentTime={isPlayed(paragraph, currentTime) ? currentTime : undefined}
        matches={matches}
        activeMatch={hasMatch(matches, activeMatch) ? activeMatch : -1}
        heldKey={paragraph.lines.some(({ key }) => key === held?.key) ? held?.key : undefined}
      />
    )
  })
})
