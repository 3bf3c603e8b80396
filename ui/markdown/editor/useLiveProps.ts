/*
 * Passes props that may change after the build on to the running ProseMirror view, without
 * building the editor again. Three effects, split by what they depend on, set editability with the
 * attributes, the highlights, and the first focus; they do nothing until there is an editor.
 * Highlights are kept per document, because finding them means serializing the whole text.
 */
import { useEffect } from 'react'
import { editorViewOptionsCtx, serializerCtx, type Editor } from '@milkdown/core'
import type { Node } from '@milkdown/prose/model'
import { Selection } from '@milkdown/prose/state'
import type { DecorationSet, EditorView, NodeViewConstructor } from '@milkdown/prose/view'
import type { MarkdownEditorProps } from '../editorProps.ts'
import type { HighlightProvider } from '../textHighlights.ts'
import { textHighlightDecorations } from './highlightDecorations.ts'
import { viewOf } from './useEditor.ts'

type LiveProps = Pick<MarkdownEditorProps, 'readOnly' | 'inputProps' | 'aria-label' | 'getHighlights' | 'autoFocus'>

/** Keeps the editable element as the caller wants it. */
export function useLiveProps(
  editor: Editor | null,
  { readOnly, inputProps, getHighlights, autoFocus, ...others }: LiveProps,
) {
  const label = others['aria-label']
  // Callers write these attributes anew at each render.
  const input = JSON.stringify(inputProps ?? {})
  useEffect(() => {
    if (!editor) return
    const configured = editor.action((ctx) => ctx.get(editorViewOptionsCtx).attributes)
    // Null drops an attribute, but false is kept as a word: `{ spellcheck: false, id: null }`
    // gives `spellcheck="false"` and no `id`.
    const given = Object.entries(JSON.parse(input) as Record<string, unknown>)
      .filter(([, value]) => value !== null && value !== undefined)
      .map(([name, value]) => [name, String(value)])
    const view = viewOf(editor)
    // `setProps` replaces `attributes` as a whole, so the configured ones are merged in again;
    // later entries win, so `inputProps` can override the label. Equal `view.editable` and
    // `readOnly` mean that the mode is about to flip, and only then are the node views wrapped in
    // new functions, which makes ProseMirror build them again.
    view.setProps({
      ...(view.editable === readOnly && { nodeViews: redrawn(view) }),
      editable: () => !readOnly,
      attributes: {
        ...(typeof configured === 'object' ? configured : {}),
        ...(label !== undefined && { 'aria-label': label }),
        ...(!readOnly && { 'aria-keyshortcuts': 'Alt+F10' }),
        ...Object.fromEntries(given),
      },
    })
  }, [editor, readOnly, label, input])
  useEffect(() => {
    if (editor)
      viewOf(editor).setProps({ decorations: getHighlights && highlightsOncePerDocument(editor, getHighlights) })
  }, [editor, getHighlights])
  useEffect(() => {
    if (!editor || !autoFocus) return
    const view = viewOf(editor)
    view.focus()
    view.dispatch(view.state.tr.setSelection(Selection.atEnd(view.state.doc)).scrollIntoView())
  }, [editor, autoFocus])
}

/** Buttons and fields inside the text depend on whether it can be edited; new views draw them anew. */
const redrawn = ({ props: { nodeViews = {} } }: EditorView) =>
  Object.fromEntries(
    Object.entries(nodeViews).map(([name, create]): [string, NodeViewConstructor] => [
      name,
      (...given) => create(...given),
    ]),
  )

/** The editor asks at every move of the caret, too. */
function highlightsOncePerDocument(editor: Editor, getHighlights: HighlightProvider) {
  const serialize = editor.action((ctx) => ctx.get(serializerCtx))
  let last: { doc: Node; decorations: DecorationSet } | undefined
  return ({ doc }: { doc: Node }) => {
    // Documents are immutable, so the same object means the same text: a move of the caret keeps
    // it and gets the stored decorations.
    if (last?.doc !== doc) last = { doc, decorations: textHighlightDecorations(doc, serialize(doc), getHighlights) }
    return last.decorations
  }
}
