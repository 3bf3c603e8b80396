/*
 * Lists the menu entries that change a table's rows and columns, and apart from them the entry
 * that removes the whole table. An entry joins an id and an icon with a function that takes the
 * editor's context. Inserting a row calls the registered Milkdown command, while the others wrap a
 * ProseMirror command with the shared `run`. Only deleting a row needs a command of its own, since
 * the table must keep a header and a row below it.
 */
import { commandsCtx } from '@milkdown/core'
import type { Ctx } from '@milkdown/ctx'
import { addRowAfterCommand } from '@milkdown/preset-gfm'
import { TextSelection, type Command } from '@milkdown/prose/state'
import { addColumnAfter, deleteColumn, deleteRow, deleteTable, selectedRect } from '@milkdown/prose/tables'
import { ColumnsPlusRightIcon } from '@phosphor-icons/react/ColumnsPlusRight'
import { MinusSquareIcon } from '@phosphor-icons/react/MinusSquare'
import { RowsPlusBottomIcon } from '@phosphor-icons/react/RowsPlusBottom'
import { TrashIcon } from '@phosphor-icons/react/Trash'
import type { IconGlyph } from '../../icon.ts'
import { run } from './blockItems.ts'

type TableItem = {
  id: 'insertRow' | 'insertColumn' | 'deleteRow' | 'deleteColumn' | 'deleteTable'
  Icon: IconGlyph
  run: (ctx: Ctx) => void
}

/** A table always has a header and a row below it: without its header the next row takes that place. */
const deleteTableRow: Command = (state, dispatch) => {
  const { top, bottom, table, tableStart } = selectedRect(state)
  // `bottom` is exclusive: with the caret in the second of three rows, `top` is 1 and `bottom` is
  // 2, so rows 0 and 2 remain.
  const [first, ...others] = table.children.filter((_, index) => index < top || index >= bottom)
  if (!first) return deleteTable(state, dispatch)
  // The header stays and a row remains below it, so the library's own command is enough.
  if (top > 0 && others.length > 0) return deleteRow(state, dispatch)

  const { table_header_row, table_header, table_row, table_cell } = state.schema.nodes
  // Cells of the first remaining row become header cells with their attributes and content. If
  // that row is the header already, it is built again as it was.
  const headers = first.children.map(({ attrs, content }) => table_header!.create(attrs, content))
  const emptyCells = first.children.map(({ attrs }) => table_cell!.createAndFill(attrs)!)
  const rows = others.length > 0 ? others : [table_row!.create(null, emptyCells)]
  // `tableStart` lies just inside the table, so the table node stays and only its rows are
  // replaced, in one step.
  const tr = state.tr.replaceWith(tableStart, tableStart + table.content.size, [
    table_header_row!.create(null, headers),
    ...rows,
  ])
  dispatch?.(tr.setSelection(TextSelection.near(tr.doc.resolve(tableStart))).scrollIntoView())
  return true
}

export const TABLE_MENU_ITEMS: TableItem[] = [
  { id: 'insertRow', Icon: RowsPlusBottomIcon, run: (ctx) => ctx.get(commandsCtx).call(addRowAfterCommand.key) },
  { id: 'insertColumn', Icon: ColumnsPlusRightIcon, run: run(() => addColumnAfter) },
  { id: 'deleteRow', Icon: MinusSquareIcon, run: run(() => deleteTableRow) },
  { id: 'deleteColumn', Icon: MinusSquareIcon, run: run(() => deleteColumn) },
]

export const DELETE_TABLE: TableItem = { id: 'deleteTable', Icon: TrashIcon, run: run(() => deleteTable) }
