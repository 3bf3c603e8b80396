/*
 * After each change to the document, compares the items of the touched lists with the kind of list
 * around them, and appends one transaction that corrects their type and label.
 */
import type { Node } from '@milkdown/prose/model'
import { Plugin } from '@milkdown/prose/state'
import { $prose } from '@milkdown/utils'

/** Items know what list they stand in. Kept right, so that a typed item equals one that was loaded. */
export const listItemLabels = $prose(
  () =>
    new Plugin({
      appendTransaction(transactions, _, { doc, tr }) {
        transactions.forEach((transaction, index) => {
          const range = transaction.changedRange()
          if (!range) return
          const later = transactions.slice(index + 1)
          // A range is in positions of the document right after its own transaction; the later
          // ones must be applied before it fits the final document. The sides widen it over text
          // inserted at its edges.
          const follow = (position: number, side: number) =>
            later.reduce((place, { mapping }) => mapping.map(place, side), position)
          doc.nodesBetween(follow(range.from, -1), follow(range.to, 1), (list, position) => {
            if (!isList(list)) return !list.isTextblock
            const listType = list.type.name === 'ordered_list' ? 'ordered' : 'bullet'
            list.forEach((item, offset) => {
              if (item.attrs.listType === listType) return
              const label = listType === 'ordered' ? '1.' : '•'
              // The 1 steps over the list's opening. New attributes leave sizes unchanged, so
              // positions from the old document stay valid for further items.
              tr.setNodeMarkup(position + 1 + offset, undefined, { ...item.attrs, listType, label })
            })
            return true
          })
        })
        return tr.docChanged ? tr : null
      },
    }),
)

const isList = ({ type }: Node) => type.name === 'ordered_list' || type.name === 'bullet_list'
