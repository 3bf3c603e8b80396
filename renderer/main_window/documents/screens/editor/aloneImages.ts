import type { Node } from '@milkdown/prose/model'
import { TextSelection, type EditorState, type Transaction } from '@milkdown/prose/state'
import { canSplit } from '@milkdown/prose/transform'
import type { EditorView } from '@milkdown/prose/view'
import { contentDifference } from '~/ui/markdown/editor/contentDifference.ts'
import { endOfTextOnly } from '~/ui/markdown/editor/embedFile.ts'

const isAttachmentImage = (node: Node | null) =>
  node?.type.name === 'image' && String(node.attrs.src).startsWith('attachment:')

/** An attachment is stored as a block, so its image stands alone in a paragraph. */
export function keepImagesAlone(before: Node, state: EditorState): Transaction | null {
  const { doc, schema, tr } = state
  const range = contentDifference(before.content, doc.content)
  if (!range) return null
  const places: number[] = []
  doc.nodesBetween(range.start, range.endAfter, (node, position) => {
    if (!node.isTextblock) return true
    node.forEach((child, offset) => {
      if (isAttachmentImage(child)) places.push(position + 1 + offset)
    })
    return false
  })
  for (const place of places.toReversed()) {
    const $image = tr.doc.resolve(place)
    const below = endOfTextOnly($image)
    if (below !== null)
      tr.insert(below, schema.nodes.paragraph!.create(null, $image.nodeAfter)).delete(place, place + 1)
    else {
      const { parent, parentOffset } = $image
      if (parentOffset + 1 < parent.content.size && canSplit(tr.doc, place + 1)) tr.split(place + 1)
      if (parentOffset > 0 && canSplit(tr.doc, place)) tr.split(place)
    }
  }
  return tr.docChanged ? keepCaret(tr, state) : null
}

/** Begins a line beside an image before its first letter: a word that is being composed can't move to one. */
export function leaveImageLine({ state, dispatch }: EditorView): void {
  const { $from, empty } = state.selection
  if (!empty || !isAttachmentImage($from.nodeBefore ?? $from.nodeAfter) || !canSplit(state.doc, $from.pos)) return
  const tr = state.tr.split($from.pos)
  dispatch($from.nodeBefore ? tr : keepCaret(tr, state))
}

/** Where a line is split at the caret, it stays above. */
const keepCaret = (tr: Transaction, { selection }: EditorState): Transaction =>
  selection instanceof TextSelection && selection.empty
    ? tr.setSelection(TextSelection.create(tr.doc, tr.mapping.map(selection.head, -1)))
    : tr
