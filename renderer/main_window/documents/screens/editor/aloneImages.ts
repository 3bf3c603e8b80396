import type { Node } from '@milkdown/prose/model'
import type { EditorState, Transaction } from '@milkdown/prose/state'
import { canSplit } from '@milkdown/prose/transform'
import { contentDifference } from '~/ui/markdown/editor/contentDifference.ts'

const isAttachmentImage = ({ type, attrs }: Node) => type.name === 'image' && attrs.src.startsWith('attachment:')

/** An attachment is stored as a block, so its image can't share a paragraph with text. */
export function splitAroundImages(before: Node, { doc, tr }: EditorState): Transaction | null {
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
  for (const place of [...places].toReversed()) if (canSplit(tr.doc, place)) tr.split(place)
  return tr.docChanged ? tr : null
}
