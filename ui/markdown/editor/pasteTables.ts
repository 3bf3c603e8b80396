import { Fragment, Slice, type Node } from '@milkdown/prose/model'
import { Plugin } from '@milkdown/prose/state'
import { isInTable, selectionCell } from '@milkdown/prose/tables'
import { $prose } from '@milkdown/utils'

const BLOCKS = 'p, div, br, ul, ol, li, h1, h2, h3, h4, h5, h6, blockquote, pre, table, thead, tbody, tfoot, tr, td, th'

/** Gives a table one header row, one cell for each place, and one line to each cell. */
function simplify(table: HTMLTableElement) {
  if (table.caption) table.insertAdjacentHTML('beforebegin', `<p>${table.caption.innerHTML}</p>`)
  const [cell, ...otherCells] = [...table.rows].flatMap(({ cells }) => [...cells])
  if (otherCells.length === 0) return table.replaceWith(...(cell?.childNodes ?? []))
  const rows: string[][] = [...table.rows].map(() => [])
  for (const [top, { cells }] of [...table.rows].entries()) {
    for (const cell of cells) {
      for (const block of cell.querySelectorAll(BLOCKS)) block.replaceWith(' ', ...block.childNodes, ' ')
      let column = 0
      while (rows[top]![column] !== undefined) column++
      for (const row of rows.slice(top, top + cell.rowSpan)) {
        for (let beside = 0; beside < cell.colSpan; beside++) row[column + beside] = ''
      }
      rows[top]![column] = cell.innerHTML
    }
  }
  const width = Math.max(...rows.map(({ length }) => length))
  // There is always one below the header.
  if (rows.length === 1) rows.push([])
  table.innerHTML = rows
    .map((row, index) => {
      const name = index === 0 ? 'th' : 'td'
      const cells = Array.from({ length: width }, (_, column) => `<${name}>${row[column] ?? ''}</${name}>`)
      return `<tr>${cells.join('')}</tr>`
    })
    .join('')
}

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

/** Markdown knows only simple tables. Of others, text would be lost with what it can't say. */
export const pasteTables = $prose(
  () =>
    new Plugin({
      props: {
        transformPastedHTML(html) {
          if (!html.includes('<table') || html.includes('data-pm-slice')) return html
          const { body } = new DOMParser().parseFromString(html, 'text/html')
          for (const table of body.querySelectorAll('table')) if (table.isConnected) simplify(table)
          return body.innerHTML
        },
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
