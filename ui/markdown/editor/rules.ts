import type { Node } from '@milkdown/prose/model'
import { InputRule } from '@milkdown/prose/inputrules'
import { TextSelection, type Command, type Transaction } from '@milkdown/prose/state'
import { $inputRule } from '@milkdown/utils'

/** Puts the caret behind a block that holds none, into a new paragraph where nothing follows. */
function continueAfter(tr: Transaction, position: number): Transaction {
  const after = position + (tr.doc.nodeAt(position) as Node).nodeSize
  const next = tr.doc.resolve(after).nodeAfter
  if (!next?.isTextblock) tr.insert(after, tr.doc.type.schema.nodes.paragraph!.create())
  return tr.setSelection(TextSelection.create(tr.doc, after + 1)).scrollIntoView()
}

/** Replaces the selection with a rule; an empty paragraph becomes one. */
export const insertRule: Command = (state, dispatch) => {
  const { $from, empty } = state.selection
  const rule = state.schema.nodes.hr!.create()
  const isEmptyBlock = empty && $from.parent.isTextblock && $from.parent.content.size === 0
  const from = isEmptyBlock ? $from.before() : state.selection.from
  const tr = isEmptyBlock ? state.tr.replaceRangeWith(from, $from.after(), rule) : state.tr.replaceSelectionWith(rule)
  let position: number | null = null
  tr.doc.nodesBetween(from, Math.min(from + 3, tr.doc.content.size), (node, at) => {
    if (node.type === rule.type) position ??= at
  })
  if (position !== null) dispatch?.(continueAfter(tr, position))
  return position !== null
}

/** Three dashes at the start of a paragraph become a rule, and writing goes on behind it. */
export const typeRule = $inputRule(
  () =>
    new InputRule(/^(?:---|___\s|\*\*\*\s)$/, (state, _, start) => {
      const $start = state.doc.resolve(start)
      if ($start.parent.type.name !== 'paragraph') return null
      const rest = $start.parent.content.cut(state.selection.$from.parentOffset)
      const { hr, paragraph } = state.schema.nodes
      const at = $start.before()
      const tr = state.tr.replaceWith(at, $start.after(), [hr!.create(), paragraph!.create(null, rest)])
      return tr.setSelection(TextSelection.create(tr.doc, at + 2))
    }),
)
