/** Offsets into the plain text, from `start` up to but without `end`. */
export type TextHighlightRange = { start: number; end: number }

/** Says what to mark; `plainText` holds the shown text with nothing between neighbouring paragraphs. */
export type HighlightProvider = (markdown: string, plainText: string) => TextHighlightRange[]

export type TextPiece<Place> = { place: Place; text: string }

/** What each piece of a text has in common with each range, as offsets into the piece. */
export function highlightOverlaps<Place>(
  pieces: TextPiece<Place>[],
  markdown: string,
  getHighlights: HighlightProvider,
): (TextHighlightRange & { place: Place })[] {
  const ranges = getHighlights(markdown, pieces.map(({ text }) => text).join(''))
  let offset = 0
  const placed = pieces.map(({ place, text }) => {
    const start = offset
    offset += text.length
    return { place, start, end: offset }
  })
  return ranges.flatMap((range) =>
    placed.flatMap(({ place, start, end }) => {
      const overlap = { start: Math.max(range.start, start), end: Math.min(range.end, end) }
      return overlap.start < overlap.end ? { place, start: overlap.start - start, end: overlap.end - start } : []
    }),
  )
}
