import type { Node } from '@milkdown/prose/model'
import { Plugin } from '@milkdown/prose/state'
import { $prose } from '@milkdown/utils'

/** Items know what list they stand in. Kept right, so that a typed item equals one that was loaded. */
export const listItemLabels = $prose(
  () =>
    new Plugin({
      appendTransaction(transactions, before, { doc, tr }) {
        if (!transactions.some(({ docChanged }) => docChanged)) return null
        const from = before.doc.content.findDiffStart(doc.content)
        const end = before.doc.content.findDiffEnd(doc.content)
        if (from === null || !end) return null
        doc.nodesBetween(from, Math.max(from, end.b), (list, position) => {
          if (!isList(list)) return !list.isTextblock
          const listType = list.type.name === 'ordered_list' ? 'ordered' : 'bullet'
          list.forEach((item, offset) => {
            if (item.attrs.listType === listType) return
            const label = listType === 'ordered' ? '1.' : '•'
            tr.setNodeMarkup(position + 1 + offset, undefined, { ...item.attrs, listType, label })
          })
          return true
        })
        return tr.docChanged ? tr : null
      },
    }),
)

const isList = ({ type }: Node) => type.name === 'ordered_list' || type.name === 'bullet_list'
