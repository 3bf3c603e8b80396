/*
 * Checks that text composed while the focus is on the loading preview doesn't go into the field
 * that had the focus before.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { compose, endComposition } from '../kit/compose.ts'
import { EditorPreview } from './EditorPreview.tsx'

test('what an input method writes while the editor is loading doesn’t end in the field before it', async () => {
  await render(
    <>
      <textarea aria-label="Title" />
      <EditorPreview aria-label="Text" />
    </>,
  )
  const title = page.getByRole('textbox', { name: 'Title' })
  await title.fill('Plan')
  await userEvent.tab()
  await expect.element(page.getByRole('textbox', { name: 'Text' })).toHaveFocus()
  // The preview isn't editable, so a selection left behind in Title could still take the composed
  // word, and its value would no longer be just `Plan`.
  await compose('Việt')
  await endComposition('Việt')
  await expect.element(title).toHaveValue('Plan')
})
