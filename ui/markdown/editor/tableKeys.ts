import { commandsCtx } from '@milkdown/core'
import type { Ctx } from '@milkdown/ctx'
import { addRowAfterCommand } from '@milkdown/preset-gfm'
import { Selection, type Command } from '@milkdown/prose/state'
import { goToNextCell, isInTable, nextCell, selectionCell } from '@milkdown/prose/tables'
import { $useKeymap } from '@milkdown/utils'

/** Tab in the last cell goes on in a new row. */
const continueTable =
  (ctx: Ctx): Command =>
  (state, _dispatch, view) => {
    if (!isInTable(state) || !view) return false
    ctx.get(commandsCtx).call(addRowAfterCommand.key)
    return goToNextCell(1)(view.state, view.dispatch)
  }

/** Enter goes on in the cell below, and in the last row in a new one. */
const goToRowBelow =
  (ctx: Ctx): Command =>
  (state, _dispatch, view) => {
    if (!isInTable(state) || !view) return false
    const findBelow = () => nextCell(selectionCell(view.state), 'vert', 1)
    if (!findBelow()) ctx.get(commandsCtx).call(addRowAfterCommand.key)
    const { pos, nodeAfter } = findBelow()!
    const { tr } = view.state
    const end = tr.doc.resolve(pos + nodeAfter!.nodeSize - 1)
    view.dispatch(tr.setSelection(Selection.near(end, -1)).scrollIntoView())
    return true
  }

/** Beside a table the caret goes into it: were it selected, the next letter would take its place. */
const enterTable =
  (side: -1 | 1): Command =>
  ({ doc, selection: { $from, empty }, tr }, dispatch) => {
    const { parent, parentOffset } = $from
    const isAtEdge = parentOffset === (side < 0 ? 0 : parent.content.size)
    if (!empty || !isAtEdge || parent.type.name !== 'paragraph') return false
    const edge = doc.resolve(side < 0 ? $from.before() : $from.after())
    const neighbour = side < 0 ? edge.nodeBefore : edge.nodeAfter
    if (neighbour?.type.name !== 'table') return false
    tr.setSelection(Selection.near(doc.resolve(edge.pos + side), side))
    if (parent.childCount === 0) tr.delete($from.before(), $from.after())
    dispatch?.(tr.scrollIntoView())
    return true
  }

export const tableKeys = $useKeymap('tavrinTableKeys', {
  ContinueTable: { shortcuts: 'Tab', priority: 20, command: continueTable },
  GoToRowBelow: { shortcuts: 'Enter', priority: 60, command: goToRowBelow },
  EnterTableAbove: { shortcuts: 'Backspace', priority: 60, command: () => enterTable(-1) },
  EnterTableBelow: { shortcuts: 'Delete', priority: 60, command: () => enterTable(1) },
})
