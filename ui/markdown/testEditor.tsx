/*
 * Mounts the markdown editor in a browser page and gives a test the means to select words, move
 * the caret, change props and read the markdown back. `openEditor` resolves only once the editor
 * has reported itself built, and its helpers then share that one view and handle.
 */
import { setupI18n } from '@lingui/core'
import { I18nProvider } from '@lingui/react'
import { editorViewCtx, type Editor } from '@milkdown/core'
import { TextSelection } from '@milkdown/prose/state'
import { expect } from 'vitest'
import { render } from 'vitest-browser-react'
import { MESSAGE_CATALOGS } from 'virtual:catalogues/pages'
// Loaded here, before any test's time runs.
import './editor/MarkdownEditorCore.tsx'
import type { MarkdownEditorHandle, MarkdownEditorProps } from './editorProps.ts'
import { MarkdownEditor } from './MarkdownEditor.tsx'

/** An editor in the page, ready for typing at the end of its text. */
export async function openEditor(props: MarkdownEditorProps = {}) {
  const handle: { current: MarkdownEditorHandle | null } = { current: null }
  let editor: Editor | undefined
  // The ref and `onReady` come after the spread props, so no caller can replace them; the caller's
  // own `onReady` is still called from inside.
  const element = (changed: MarkdownEditorProps = {}) => (
    <MarkdownEditor
      {...props}
      {...changed}
      ref={handle}
      onReady={(built) => {
        editor = built
        props.onReady?.(built)
      }}
    />
  )
  const screen = await render(element(), {
    wrapper: ({ children }) => (
      <I18nProvider i18n={setupI18n({ locale: 'en', messages: MESSAGE_CATALOGS })}>
        <div style={{ padding: 72 }}>{children}</div>
      </I18nProvider>
    ),
  })
  await expect.poll(() => editor, { timeout: 20_000 }).toBeDefined()
  const view = editor!.action((ctx) => ctx.get(editorViewCtx))
  const moveTo = async (position: number, end = position) => {
    view.focus()
    // The editor puts its selection back shortly after it has got the focus.
    await new Promise((resolve) => setTimeout(resolve, 250))
    // The state is read after the wait, because a transaction made from an older state no longer
    // fits the view.
    view.dispatch(view.state.tr.setSelection(TextSelection.create(view.state.doc, position, end)))
  }
  return {
    view,
    handle: handle.current!,
    screen,
    // Starts from the first props each time, so a change from an earlier call is gone unless it is
    // passed again.
    change: (changed: MarkdownEditorProps) => screen.rerender(element(changed)),
    /** Selects words, or puts the caret behind them. */
    select: async (words: string, { caret = false } = {}) => {
      // Each text node is searched by itself, so words that run across a change of marks aren't
      // found. With "We ship" in a first paragraph, the node sits at 1 and "ship" at index 3,
      // which gives 4. The first match in document order wins.
      let found = -1
      view.state.doc.descendants((node, position) => {
        const index = node.isText ? node.text!.indexOf(words) : -1
        if (index >= 0 && found < 0) found = position + index
      })
      if (found < 0) throw new Error(`No "${words}" in the text`)
      await moveTo(caret ? found + words.length : found, found + words.length)
    },
    moveToEnd: () => moveTo(TextSelection.atEnd(view.state.doc).to),
    markdown: () => handle.current!.getMarkdown(),
  }
}
