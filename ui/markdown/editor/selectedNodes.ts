import type { Node } from '@milkdown/prose/model'
import { NodeSelection, Plugin, Selection, TextSelection, type Transaction } from '@milkdown/prose/state'
import type { EditorView } from '@milkdown/prose/view'
import { $prose } from '@milkdown/utils'

/** Puts the caret behind a node that ends there: beside it in its line, at the end of its text, or in a line below. */
export function goBehind(tr: Transaction, node: Node, end: number): Transaction {
  if (node.isInline) return tr.setSelection(TextSelection.create(tr.doc, end)).scrollIntoView()
  const isWritten = node.isTextblock || node.type.name === 'list_item'
  if (isWritten) return tr.setSelection(Selection.near(tr.doc.resolve(end - 1), -1)).scrollIntoView()
  return goBelow(tr, end)
}

/** Puts the caret into an empty line below the block that ends there. */
export function goBelow(tr: Transaction, end: number): Transaction {
  const next = tr.doc.resolve(end).nodeAfter
  if (!next?.isTextblock || next.childCount > 0) tr.insert(end, tr.doc.type.schema.nodes.paragraph!.create())
  return tr.setSelection(TextSelection.create(tr.doc, end + 1)).scrollIntoView()
}

/** A picture that was clicked or a block that was moved is selected: the next letter mustn't take its place. */
const leaveSelected = ({ state, dispatch }: EditorView): boolean => {
  const { selection, tr } = state
  if (!(selection instanceof NodeSelection)) return false
  dispatch(goBehind(tr, selection.node, selection.to))
  return true
}

export const keepSelectedNodes = $prose(
  () =>
    new Plugin({
      props: {
        handleTextInput(view, _from, _to, text) {
          if (!leaveSelected(view)) return false
          view.dispatch(view.state.tr.insertText(text))
          return true
        },
        handleDOMEvents: {
          // The key that begins a composition: where the caret moves later, the first letter may come twice.
          keydown: (view, { keyCode }) => void (keyCode === 229 && leaveSelected(view)),
          compositionstart: (view) => void leaveSelected(view),
        },
      },
    }),
)
