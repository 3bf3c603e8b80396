/*
 * Checks in a real editor that drawing another person's caret doesn't undo a caret move the editor
 * hasn't heard of yet. The DOM selection is moved directly, a remote cursor is shown at once, and
 * both the editor's selection and the browser's must then be at the new place.
 */
import type { Editor } from '@milkdown/core'
import { expect, onTestFinished, test } from 'vitest'
import { openEditor } from '~/ui/markdown/testEditor.tsx'
import type { DocSync } from '../sync/DocSync.ts'
import { DocCursors } from './DocCursors.ts'
import { DocEditorContent } from './DocEditorContent.ts'

test('a colleague’s caret leaves the user’s where a key has just moved it', async () => {
  let editor: Editor | undefined
  const { view, moveToEnd } = await openEditor({ defaultValue: 'one two', onReady: (built) => (editor = built) })
  const content = new DocEditorContent(editor!)
  // Of the sync, DocCursors asks just for the block ids, so one method is enough here.
  const cursors = new DocCursors(content, { blockIds: () => ['block'] } as unknown as DocSync, () => {})
  onTestFinished(() => cursors.stop())
  cursors.setViewers([{ id: 'marcus', name: 'Marcus', avatar_url: null }])
  await moveToEnd()
  // As Home does. The editor hears of it later.
  getSelection()!.collapse(view.dom.querySelector('p')!.firstChild, 0)
  cursors.show({ client_id: 'other', user_id: 'marcus', block_id: 'block', anchor: 4, head: 4 })
  expect(view.dom.textContent).toContain('Marcus')
  // Position 1 is the start of the paragraph's text, the same place as DOM offset 0.
  expect(content.selection()).toEqual({ anchor: 1, head: 1 })
  expect(getSelection()!.focusOffset).toBe(0)
})
