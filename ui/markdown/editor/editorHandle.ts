import { editorViewCtx, parserCtx, serializerCtx, type Editor } from '@milkdown/core'
import { closeHistory } from '@milkdown/prose/history'
import { Slice } from '@milkdown/prose/model'
import type { MarkdownEditorHandle } from '../editorProps.ts'
import { insertEmbeddedFile } from './embedFile.ts'

/** What callers can do with the editor; nothing while there is none. */
export const editorHandle = (editor: Editor | null): MarkdownEditorHandle => ({
  getMarkdown: () => editor?.action((ctx) => ctx.get(serializerCtx)(ctx.get(editorViewCtx).state.doc)) ?? '',
  setMarkdown: (markdown) =>
    editor?.action((ctx) => {
      const view = ctx.get(editorViewCtx)
      const { content } = ctx.get(parserCtx)(markdown)
      const { tr, doc } = view.state
      view.dispatch(closeHistory(tr.replace(0, doc.content.size, new Slice(content, 0, 0))))
    }),
  embedFile: ({ url, name, image }) =>
    editor?.action((ctx) => insertEmbeddedFile(ctx.get(editorViewCtx), url, name, image)),
  replaceText: (start, end, text) =>
    editor?.action((ctx) => {
      const view = ctx.get(editorViewCtx)
      const base = view.state.selection.$from.start()
      view.dispatch(view.state.tr.insertText(text, base + start, base + end))
      view.focus()
    }),
  focus: () => editor?.action((ctx) => ctx.get(editorViewCtx).focus()),
})
