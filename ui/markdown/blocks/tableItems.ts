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
import type { BlockLabels } from '../blockLabels.ts'
import { run } from './blockItems.ts'

type TableItem = {
  id: 'insertRow' | 'insertColumn' | 'deleteRow' | 'deleteColumn' | 'deleteTable'
  Icon: IconGlyph
  run: (ctx: Ctx) => void
}

/** A table always has a header and a row below it: without its header the next row takes that place. */
const deleteTableRow: Command = (state, dispatch) => {
  const { top, bottom, table, tableStart, map } = selectedRect(state)
  const remaining = map.height - (bottom - top)
  if (remaining === 0) return deleteTable(state, dispatch)
  const { table_header_row, table_header, table_row, table_cell } = state.schema.nodes
  const rows = table.children.filter((_, index) => index < top || index >= bottom)
  const [first, ...others] = rows
  const header = table_header_row!.create(
    null,
    first!.children.map((cell) => table_header!.create(cell.attrs, cell.content)),
  )
  const emptyRow = () =>
    table_row!.create(
      null,
      first!.children.map(({ attrs }) => table_cell!.createAndFill(attrs)!),
    )
  if (top > 0 && others.length > 0) return deleteRow(state, dispatch)
  const content = [header, ...(others.length > 0 ? others : [emptyRow()])]
  const tr = state.tr.replaceWith(tableStart, tableStart + table.content.size, content)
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

export const tableLabel = (labels: BlockLabels, { id }: TableItem) => labels[id]
