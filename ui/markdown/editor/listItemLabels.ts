import type { Node } from '@milkdown/prose/model'
import { Plugin } from '@milkdown/prose/state'
import { $prose } from '@milkdown/utils'
import { contentDifference } from './contentDifference.ts'

/** Items know what list they stand in. Kept right, so that a typed item equals one that was loaded. */
export const listItemLabels = $prose(
  () =>
    new Plugin({
      appendTransaction(transactions, before, { doc, tr }) {
        if (!transactions.some(({ docChanged }) => docChanged)) return null
        const range = contentDifference(before.doc.content, doc.content)
        if (!range) return null
        doc.nodesBetween(range.start, range.endAfter, (list, position) => {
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
