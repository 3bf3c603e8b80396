import { Fragment, Slice, type Node } from '@milkdown/prose/model'
import { Plugin } from '@milkdown/prose/state'
import { isInTable, selectionCell } from '@milkdown/prose/tables'
import { $prose } from '@milkdown/utils'

/** The rows of a pasted table, as they can take the place of others from this one on. */
function rowsFor(place: Node, { children }: Node): Fragment {
  const { table_cell, table_row } = place.type.schema.nodes
  const isSingle = children.length === 2 && children[1]!.textContent === ''
  const rows = (isSingle ? children.slice(0, 1) : children).map((row, index) => {
    if (index > 0 || place.type !== table_row) return row
    return table_row.create(
      null,
      row.children.map(({ content }) => table_cell!.create(null, content)),
    )
  })
  return Fragment.from(rows)
}

/** All text of some blocks, for a cell, which holds one line. */
function lineOf(blocks: Fragment): Fragment {
  const line: Node[] = []
  blocks.descendants((node) => {
    if (!node.isTextblock) return true
    if (line.length > 0 && node.childCount > 0) line.push(node.type.schema.text(' '))
    line.push(...node.children)
    return false
  })
  return Fragment.from(line)
}

/** What is pasted into a table stays within its cells. */
export const pasteTables = $prose(
  () =>
    new Plugin({
      props: {
        transformPasted(slice, { state }) {
          const { firstChild, childCount } = slice.content
          const role = firstChild?.type.spec.tableRole
          // Cells of the editor's own are already what they should be.
          if (!isInTable(state) || !firstChild?.isBlock || role === 'row') return slice
          // Words out of a cell come with what is around them: a table of one row.
          const isTable = role && childCount === 1 && firstChild.childCount > 1
          return new Slice(isTable ? rowsFor(selectionCell(state).parent, firstChild) : lineOf(slice.content), 0, 0)
        },
      },
    }),
)
