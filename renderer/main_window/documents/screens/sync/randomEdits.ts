/*
 * Drives a ProseMirror view with edits picked by a `Random`, so equal draws on an equal document
 * give equal edits. `editAtRandom` may first move the caret and then runs one entry of a table of
 * actions, while `takeNotes` writes on at the caret. Each returns a short label of what it tried,
 * which can serve as a log.
 */
import type { EditorView } from '@milkdown/prose/view'
import { joinBackward, lift, splitBlock } from '@milkdown/prose/commands'
import { redo, undo } from '@milkdown/prose/history'
import { splitListItem } from '@milkdown/prose/schema-list'
import { TextSelection } from '@milkdown/prose/state'
import { insertEmbeddedFile } from '~/ui/markdown/editor/embedFile.ts'
import { setList, setTextblock, wrapBlocks } from '~/ui/markdown/editor/turnInto.ts'
import type { Random } from '../../../core/testing/random.ts'

/** Puts the caret somewhere into the text. */
function moveCaret(view: EditorView, { below }: Random) {
  const { doc, tr } = view.state
  view.dispatch(tr.setSelection(TextSelection.near(doc.resolve(below(doc.content.size + 1)))))
}

/** What people do in a document: mostly writing, and now and then everything else. */
export function editAtRandom(view: EditorView, random: Random, word: string): string {
  const { below, pick } = random
  if (below(3) === 0) moveCaret(view, random)
  // Read after the caret may have moved: ProseMirror refuses a transaction that starts from
  // another document than the view's.
  const { state } = view
  const { dispatch } = view
  const { schema } = state
  // Reads `view.state` afresh, since `enter` calls it after a split has replaced `state`.
  const write = () => view.dispatch(view.state.tr.insertText(` ${word} `))
  const actions: Record<string, () => unknown> = {
    write,
    enter: () => {
      if (!splitListItem(schema.nodes.list_item!)(state, dispatch)) splitBlock(state, dispatch)
      write()
    },
    emptyLine: () => splitBlock(state, dispatch),
    join: () => joinBackward(state, dispatch, view),
    lift: () => lift(state, dispatch),
    deleteSome: () => {
      const { $from } = state.selection
      // At most 11 positions, and never past the last block's inner end: caret 5, draw 9 and
      // content size 10 give min(14, 9) = 9.
      const end = Math.min($from.pos + below(12), state.doc.content.size - 1)
      dispatch(state.tr.deleteRange($from.pos, end))
    },
    turn: () =>
      pick([
        setTextblock('paragraph'),
        setTextblock('heading', { level: 2 }),
        setList('bullet'),
        setList('ordered'),
        setList('todo'),
        wrapBlocks('blockquote'),
        wrapBlocks('callout'),
        wrapBlocks('toggle'),
      ])(state, dispatch, view),
    move: () => {
      const { doc } = state
      const index = below(doc.childCount)
      const node = doc.child(index)
      let from = 0
      for (let before = 0; before < index; before++) from += doc.child(before).nodeSize
      const tr = state.tr.delete(from, from + node.nodeSize)
      // Counted in `tr.doc`, where the block is already gone: remaining sizes 5 and 7 give the
      // places 0, 5 and 12.
      const places = [0]
      tr.doc.forEach((child, offset) => places.push(offset + child.nodeSize))
      dispatch(tr.insert(pick(places), node))
    },
    remove: () => {
      const { $from } = state.selection
      if ($from.depth > 0) dispatch(state.tr.delete($from.before(1), $from.after(1)))
    },
    undo: () => undo(state, dispatch),
    redo: () => redo(state, dispatch),
    code: () => dispatch(state.tr.insert(state.doc.content.size, schema.node('code_block', null, schema.text(word)))),
    rule: () => dispatch(state.tr.insert(0, schema.node('hr'))),
    picture: () => insertEmbeddedFile(view, 'attachment:some', word, true),
    file: () => insertEmbeddedFile(view, 'attachment:some', word, false),
  }
  const rare = Object.keys(actions)
  // Four in ten draws give `write` and two give `enter`; the other four are spread evenly over the
  // whole table, these two included.
  const name = below(10) < 6 ? pick(['write', 'write', 'enter']) : pick(rare)
  actions[name]!()
  return name
}

/** Writes on where the caret is. */
export function takeNotes(view: EditorView, { below }: Random, word: string): string {
  const lines = below(4) === 0 ? 1 + below(2) : 0
  for (let line = 0; line < lines; line++) splitBlock(view.state, view.dispatch)
  view.dispatch(view.state.tr.insertText(`${word} `))
  return `${lines} lines`
}
