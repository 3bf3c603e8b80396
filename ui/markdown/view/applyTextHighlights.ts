/*
 * Paints marks over text with the browser's custom highlights, which work on DOM ranges and need
 * no extra elements. The text nodes under the root are read in document order, and each overlap
 * with a wanted range becomes a DOM range in one highlight shared by the whole page.
 */
import { highlightOverlaps, type HighlightProvider, type TextPiece } from '../textHighlights.ts'

const HIGHLIGHT_NAME = 'tavrinhq-text-highlight'

/** Marks text inside an element without changing it, and gives back what takes the marks away again. */
export function applyTextHighlights(
  root: Element,
  markdown: string,
  getHighlights: HighlightProvider,
): (() => void) | undefined {
  if (typeof Highlight === 'undefined' || !CSS.highlights) return undefined
  const ranges = highlightOverlaps(textPieces(root), markdown, getHighlights).map(({ place, start, end }) => {
    const range = new Range()
    range.setStart(place, start)
    range.setEnd(place, end)
    return range
  })
  if (ranges.length === 0) return undefined

  const highlight = CSS.highlights.get(HIGHLIGHT_NAME) ?? new Highlight()
  for (const range of ranges) highlight.add(range)
  CSS.highlights.set(HIGHLIGHT_NAME, highlight)
  return () => {
    // Takes back only the ranges of this call, since others may have theirs in the same highlight.
    for (const range of ranges) highlight.delete(range)
    if (highlight.size === 0) CSS.highlights.delete(HIGHLIGHT_NAME)
  }
}

function textPieces(root: Element): TextPiece<Text>[] {
  const walker = document.createTreeWalker(root, NodeFilter.SHOW_TEXT)
  const pieces: TextPiece<Text>[] = []
  while (walker.nextNode()) {
    const place = walker.currentNode as Text
    if (place.data !== '') pieces.push({ place, text: place.data })
  }
  return pieces
}
