import { TextSelection, type EditorState, type Transaction } from '@milkdown/prose/state'

/** Lets a block change places with the one above or below it, and takes the caret along. */
export function moveBlock({ doc, selection, tr }: EditorState, position: number, step: -1 | 1): Transaction {
  const $block = doc.resolve(position)
  const block = $block.nodeAfter
  const neighbour = $block.parent.maybeChild($block.index() + step)
  if (!block || !neighbour) return tr
  const place = position + step * neighbour.nodeSize
  tr.delete(position, position + block.nodeSize).insert(place, block)
  return tr.setSelection(TextSelection.near(tr.doc.resolve(place + selection.head - position))).scrollIntoView()
}
