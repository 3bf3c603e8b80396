import type { Ctx, MilkdownPlugin } from '@milkdown/ctx'
import { headingKeymap, listItemKeymap } from '@milkdown/preset-commonmark'
import { tableKeymap } from '@milkdown/preset-gfm'
import { chainCommands, exitCode, joinBackward } from '@milkdown/prose/commands'
import { splitListItem } from '@milkdown/prose/schema-list'
import { NodeSelection, Selection, TextSelection, type Command } from '@milkdown/prose/state'
import { canSplit } from '@milkdown/prose/transform'
import { $useKeymap } from '@milkdown/utils'
import { tableKeys } from './tableKeys.ts'
import { setTextblock } from './turnInto.ts'

/** The one after a done to-do is still to do. */
const continueTodos: Command = (state, dispatch) => {
  const { $from } = state.selection
  const item = $from.depth > 1 ? $from.node(-1) : null
  if (item?.type.name !== 'list_item' || !item.attrs.checked || $from.parentOffset === 0) return false
  return splitListItem(item.type, { ...item.attrs, checked: false })(state, dispatch)
}

/** A selected image stays, and writing goes on below it. */
const goBelowImage: Command = ({ selection, tr }, dispatch) => {
  if (!(selection instanceof NodeSelection) || !selection.node.isInline || !canSplit(tr.doc, selection.to)) return false
  tr.split(selection.to)
  dispatch?.(tr.setSelection(TextSelection.create(tr.doc, selection.to + 2)).scrollIntoView())
  return true
}

/** Below code at the very end there is nothing yet to go to. */
const leaveLastCode: Command = (state, dispatch) => {
  const { $head, empty } = state.selection
  const isAtEnd = empty && $head.depth === 1 && $head.pos === state.doc.content.size - 1
  return isAtEnd && exitCode(state, dispatch)
}

const leaveEmptyCode: Command = (state, dispatch) => {
  const { parent } = state.selection.$from
  return Boolean(parent.type.spec.code) && parent.childCount === 0 && setTextblock('paragraph')(state, dispatch)
}

/** Tab indents lists; where an item can go no further it still doesn't leave the text. */
const stayInList: Command = ({ selection: { $from } }) => $from.depth > 1 && $from.node(-1).type.name === 'list_item'

/** Shift and Tab still leave the text. */
const indentCode: Command = ({ schema, selection, tr }, dispatch) => {
  const { $from, $to, empty } = selection
  const { parent } = $from
  if (!parent.type.spec.code || !$from.sameParent($to)) return false
  const text = parent.textContent.slice(0, $to.parentOffset)
  const firstLine = text.lastIndexOf('\n', $from.parentOffset - 1) + 1
  const places = empty
    ? [$from.parentOffset]
    : [...text.slice(firstLine).matchAll(/^./gm)].map(({ index }) => firstLine + index)
  for (const place of places.reverse()) tr.insert($from.start() + place, schema.text('  '))
  dispatch?.(tr.scrollIntoView())
  return true
}

/** The browser stops at what it has drawn, which of a long document is only a part. */
const moveToEdge =
  (edge: 'atStart' | 'atEnd', extends_: boolean): Command =>
  ({ doc, selection, tr }, dispatch) => {
    const target = Selection[edge](doc)
    const moved = extends_ ? TextSelection.between(selection.$anchor, target.$head) : target
    dispatch?.(tr.setSelection(moved).scrollIntoView())
    return true
  }

const edgeKeys = $useKeymap('edgeKeys', {
  Start: { shortcuts: ['Ctrl-Home', 'Cmd-ArrowUp'], command: () => moveToEdge('atStart', false) },
  End: { shortcuts: ['Ctrl-End', 'Cmd-ArrowDown'], command: () => moveToEdge('atEnd', false) },
  ExtendToStart: { shortcuts: ['Shift-Ctrl-Home', 'Shift-Cmd-ArrowUp'], command: () => moveToEdge('atStart', true) },
  ExtendToEnd: { shortcuts: ['Shift-Ctrl-End', 'Shift-Cmd-ArrowDown'], command: () => moveToEdge('atEnd', true) },
})

const keys = $useKeymap('tavrinKeys', {
  JoinBackward: { shortcuts: 'Backspace', priority: 10, command: () => joinBackward },
  GoOn: { shortcuts: 'Enter', priority: 60, command: () => chainCommands(goBelowImage, continueTodos) },
  StayInList: { shortcuts: ['Tab', 'Shift-Tab'], priority: 10, command: () => stayInList },
})

const codeKeys = $useKeymap('codeKeys', {
  Indent: { shortcuts: 'Tab', command: () => indentCode },
  LeaveEmpty: { shortcuts: 'Backspace', priority: 60, command: () => leaveEmptyCode },
  LeaveLast: { shortcuts: 'ArrowDown', command: () => leaveLastCode },
})

/** Delete at the start of a block is for what follows; Milkdown treats it as Backspace. */
export function configureKeys(ctx: Ctx): void {
  ctx.update(headingKeymap.key, (keymap) => ({ ...keymap, DowngradeHeading: { shortcuts: 'Backspace' } }))
  ctx.update(listItemKeymap.key, (keymap) => ({ ...keymap, LiftFirstListItem: { shortcuts: 'Backspace' } }))
  ctx.update(tableKeymap.key, (keymap) => ({ ...keymap, ExitTable: { shortcuts: 'Mod-Enter' } }))
}

export const editorKeys: MilkdownPlugin[] = [keys, codeKeys, edgeKeys, tableKeys].flat()
