/*
 * Gives callers a plain object for reading, replacing and extending the text without touching
 * Milkdown's context. Each method looks up the view, parser or serializer when it is called and
 * does nothing, or returns a plain fallback, while there is no editor. Whole texts come in by two
 * ways: setMarkdown changes only the part that differs, as an undo step of its own, and
 * showMarkdown goes through showOthers.ts.
 */
import { editorViewCtx, parserCtx, serializerCtx, type Editor } from '@milkdown/core'
import { closeHistory } from '@milkdown/prose/history'
import { Slice, type Node } from '@milkdown/prose/model'
import { Selection, type EditorState, type Transaction } from '@milkdown/prose/state'
import type { MarkdownEditorHandle } from '../editorProps.ts'
import { contentDifference } from './contentDifference.ts'
import { insertEmbeddedFile } from './embedFile.ts'
import { readCaret, settled } from './settled.ts'
import { showOthers, withNodesOf } from './showOthers.ts'

/** What callers can do with the editor; nothing while there is none. */
export const editorHandle = (editor: Editor | null): MarkdownEditorHandle => ({
  getMarkdown: () => editor?.action((ctx) => ctx.get(serializerCtx)(ctx.get(editorViewCtx).state.doc)) ?? '',
  setMarkdown: (markdown) =>
    editor?.action((ctx) => {
      const view = ctx.get(editorViewCtx)
      // closeHistory starts a new undo step, so undoing the replacement doesn't also take back
      // what was typed just before.
      view.dispatch(closeHistory(replaceDocument(view.state, ctx.get(parserCtx)(markdown))))
    }),
  showMarkdown: (markdown) =>
    editor?.action((ctx) => {
      const view = ctx.get(editorViewCtx)
      readCaret()
      const next = withNodesOf(view.state.doc, ctx.get(parserCtx)(markdown))
      view.dispatch(showOthers(view.state, next, view.hasFocus()))
    }),
  settled: async () => editor?.action((ctx) => settled(ctx.get(editorViewCtx))),
  getFormatter: () => {
    // Parser and serializer are fetched once, and the function returned goes on using them. It
    // leaves the document alone, and without an editor gives the text back unchanged.
    const tools = editor?.action((ctx) => ({ parse: ctx.get(parserCtx), write: ctx.get(serializerCtx) }))
    return (markdown) => (tools ? tools.write(tools.parse(markdown)) : markdown)
  },
  embedFile: ({ url, name, image }) =>
    editor?.action((ctx) => insertEmbeddedFile(ctx.get(editorViewCtx), url, name, image)),
  replaceText: (start, end, text) =>
    editor?.action((ctx) => {
      const view = ctx.get(editorViewCtx)
      // The offsets count from the start of the block that holds the selection, as
      // selectionReports gives them. If its text starts at position 12, offsets 3 and 5 replace 15
      // to 17.
      const base = view.state.selection.$from.start()
      view.dispatch(view.state.tr.insertText(text, base + start, base + end))
      view.focus()
    }),
  focus: () =>
    editor?.action((ctx) => {
      const view = ctx.get(editorViewCtx)
      const { tr, selection } = view.state
      // The next letter would replace what was once selected.
      view.dispatch(tr.setSelection(Selection.near(selection.$head, -1)))
      view.focus()
    }),
})

/** Leaves alone what stays the same, and so the cursor where it is when something changes elsewhere. */
function replaceDocument(state: EditorState, next: Node): Transaction {
  const old = state.doc.content
  // When "ab" in a first paragraph becomes "axb", the difference starts at 2, ends at 2 in the old
  // content and at 3 in the new one, so only the "x" is inserted.
  const range = contentDifference(old, next.content)
  if (!range) return state.tr
  const part = state.tr.replace(range.start, range.end, next.slice(range.start, range.endAfter))
  // replace() may fit a cut-out piece in differently from how it stood in the new document. The
  // result is therefore compared, and if it isn't equal the whole content is replaced.
  return part.doc.content.eq(next.content) ? part : state.tr.replace(0, old.size, new Slice(next.content, 0, 0))
}
