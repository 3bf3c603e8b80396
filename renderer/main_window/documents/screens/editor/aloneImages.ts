import type { Node } from '@milkdown/prose/model'
import { TextSelection, type EditorState, type Transaction } from '@milkdown/prose/state'
import { canSplit } from '@milkdown/prose/transform'
import type { EditorView } from '@milkdown/prose/view'
import { contentDifference } from '~/ui/markdown/editor/contentDifference.ts'

const isAttachmentImage = ({ type, attrs }: Node) => type.name === 'image' && attrs.src.startsWith('attachment:')

/** An attachment is stored as a block, so its image can't share a paragraph with text. */
export function splitAroundImages(before: Node, state: EditorState): Transaction | null {
  const { doc } = state
  const range = contentDifference(before.content, doc.content)
  if (!range) return null
  const places = new Set<number>()
  doc.nodesBetween(range.start, range.endAfter, (node, position) => {
    if (!node.isTextblock) return true
    if (node.childCount > 1 && node.type.name === 'paragraph') {
      node.forEach((child, offset) => {
        if (!isAttachmentImage(child)) return
        if (offset > 0) places.add(position + 1 + offset)
        if (offset + 1 < node.content.size) places.add(position + 2 + offset)
      })
    }
    return false
  })
  return splitAt(state, [...places])
}

/** Begins a line beside an image before its first letter: a word that is being composed can't move to one. */
export function leaveImageLine({ state, dispatch }: EditorView): void {
  const { $from, empty } = state.selection
  const image = $from.nodeBefore ?? $from.nodeAfter
  const tr = empty && image && isAttachmentImage(image) && splitAt(state, [$from.pos])
  if (tr) dispatch(tr)
}

/** The caret stays with the words, above an image as below it. */
function splitAt({ tr, selection: { $head, empty } }: EditorState, places: number[]): Transaction | null {
  for (const place of places.toReversed()) if (canSplit(tr.doc, place)) tr.split(place)
  const isAbove = empty && $head.nodeAfter && isAttachmentImage($head.nodeAfter)
  if (isAbove) tr.setSelection(TextSelection.create(tr.doc, tr.mapping.map($head.pos, -1)))
  return tr.docChanged ? tr : null
}
