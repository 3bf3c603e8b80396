/*
 * Turns found highlights into inline decorations for the editor. Text nodes are collected with
 * their document positions, matched against the markdown, and each overlap is shifted back to
 * document positions.
 */
import type { Node } from '@milkdown/prose/model'
import { Decoration, DecorationSet } from '@milkdown/prose/view'
import { highlightOverlaps, type HighlightProvider, type TextPiece } from '../textHighlights.ts'

/** Marks what the provider finds in a document, which itself stays as it is. */
export function textHighlightDecorations(doc: Node, markdown: string, getHighlights: HighlightProvider): DecorationSet {
  const pieces: TextPiece<number>[] = []
  doc.descendants((node, position) => {
    if (node.isText) pieces.push({ place: position, text: node.text! })
  })
  // Offsets count within a piece: start 2 and end 4 in a text at position 5 decorate 7 to 9.
  const decorations = highlightOverlaps(pieces, markdown, getHighlights).map(({ place, start, end }) =>
    Decoration.inline(place + start, place + end, { 'data-text-highlight': '' }),
  )
  return DecorationSet.create(doc, decorations)
}
