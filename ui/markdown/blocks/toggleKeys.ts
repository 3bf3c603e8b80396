import type { Node } from '@milkdown/prose/model'
import { TextSelection, type Command } from '@milkdown/prose/state'
import { $useKeymap } from '@milkdown/utils'
import { isToggleOpen, openToggle } from './nodeViews.ts'

const isToggle = (node?: Node | null) => node?.type.name === 'toggle'

/** Enter in the summary goes on below it: inside while the toggle is open, else behind it. */
const leaveSummary: Command = (state, dispatch, view) => {
  const { $from, empty } = state.selection
  if (!view || !empty || $from.depth < 2 || !isToggle($from.node(-1)) || $from.index(-1) !== 0) return false
  const { paragraph } = state.schema.nodes
  const toggle = $from.before($from.depth - 1)
  const isOpen = isToggleOpen(view, toggle)
  const tr = state.tr
  const rest = $from.parent.cut($from.parentOffset).content
  tr.delete($from.pos, $from.end())
  const at = tr.mapping.map(isOpen ? $from.after() : $from.after($from.depth - 1))
  tr.insert(at, paragraph!.create(null, rest)).setSelection(TextSelection.create(tr.doc, at + 1))
  dispatch?.(tr.scrollIntoView())
  return true
}

/** What is joined to the text before it must not vanish into a closed toggle. */
const openBefore: Command = (state, _dispatch, view) => {
  const { $from, empty } = state.selection
  if (!view || !empty || $from.parentOffset > 0 || $from.depth === 0) return false
  const before = state.doc.resolve($from.before())
  if (isToggle(before.nodeBefore)) openToggle(view, before.pos - before.nodeBefore!.nodeSize)
  return false
}

export const toggleKeys = $useKeymap('toggleKeys', {
  LeaveSummary: { shortcuts: 'Enter', priority: 70, command: () => leaveSummary },
  OpenBefore: { shortcuts: 'Backspace', priority: 100, command: () => openBefore },
})
