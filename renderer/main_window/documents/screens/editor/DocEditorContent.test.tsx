import type { Editor } from '@milkdown/core'
import { expect, test } from 'vitest'
import { userEvent } from 'vitest/browser'
import type { DocBlock } from '~/api/index.ts'
import { createBlocks } from '~/service/docs/blocks.ts'
import { compose, endComposition } from '~/ui/kit/compose.ts'
import { openEditor } from '~/ui/markdown/testEditor.tsx'
import { DocEditorContent } from './DocEditorContent.ts'

const { keyboard } = userEvent

const outlineOf = (blocks: readonly DocBlock[]): string =>
  blocks
    .map((block) => {
      if (block.type === 'attachment') return `[${block.name}]`
      const text = 'text' in block ? block.text.map(({ t }) => t).join('') : block.type
      return 'children' in block && block.children.length > 0 ? `${text} (${outlineOf(block.children)})` : text
    })
    .join(' / ')

async function openDoc(markdown: string) {
  let editor: Editor | undefined
  const opened = await openEditor({
    blocks: true,
    resolveUrl: (url) => url,
    onUploadAttachment: async ({ name }) => ({ url: `attachment:${name}`, name }),
    onReady: (built) => (editor = built),
  })
  const content = new DocEditorContent(editor!)
  content.show(content.blockUnits(createBlocks(markdown)))
  /** As the service has it when all is saved. */
  const stored = () => {
    const units = content.units().map((unit) => content.unitText(unit).markdown)
    return outlineOf(createBlocks(units.join('\n\n')))
  }
  return { ...opened, stored }
}

test.each([
  ['a paragraph', 'one\n\ntwo', 'one / [a.pdf] / [b.png] / x / two'],
  ['the last line', 'one', 'one / [a.pdf] / [b.png] / x'],
  ['a heading', '## one\n\ntwo', 'one / [a.pdf] / [b.png] / x / two'],
  ['a list', '* one\n* two', 'one ([a.pdf] / [b.png] / x) / two'],
  ['a table', '| one | two |\n| - | - |\n| three | four |\n\nfive', 'table / [a.pdf] / [b.png] / x / five'],
])('what is put into %s has lines of its own, and writing goes on below', async (_, markdown, expected) => {
  const { handle, select, stored } = await openDoc(markdown)
  await select('one', { caret: true })
  handle.embedFile({ url: 'attachment:a', name: 'a.pdf', image: false })
  handle.embedFile({ url: 'attachment:b', name: 'b.png', image: true })
  await keyboard('x')
  expect(stored()).toBe(expected)
})

test.each([
  ['typed', keyboard],
  ['composed', async (word: string) => compose(word).then(() => endComposition(word))],
])('a word that is %s above or below a picture stays whole', async (_, write) => {
  const { select, stored } = await openDoc('one\n\n![a.png](attachment:a)\n\ntwo')
  await select('one', { caret: true })
  await keyboard('{ArrowRight}')
  await write('việt')
  await select('two')
  await keyboard('{ArrowLeft}{ArrowLeft}')
  await write('nam')
  await expect.poll(stored).toBe('one / việt / [a.png] / nam / two')
})

test('a file that is selected stays so until something is done to it', async () => {
  const { select, stored } = await openDoc('one\n\n[a.pdf](attachment:a)\n\n[b.pdf](attachment:b)')
  await select('one', { caret: true })
  await keyboard('{ArrowDown}{ArrowDown}{ArrowDown}')
  // Chromium would move the caret with whatever comes next.
  await keyboard('{Shift}')
  await new Promise((done) => setTimeout(done, 100))
  await keyboard('two')
  expect(stored()).toBe('one / [a.pdf] / [b.pdf] / two')
})

test('files that are dropped onto words go below them, and can be taken back at once', async () => {
  const { view, stored } = await openDoc('one two\n\nthree')
  const dataTransfer = new DataTransfer()
  for (const name of ['a.pdf', 'b.pdf']) dataTransfer.items.add(new File(['x'], name))
  const { left, top } = view.dom.querySelector('p')!.getBoundingClientRect()
  const place = { clientX: left + 20, clientY: top + 10 }
  view.dom.dispatchEvent(new DragEvent('drop', { dataTransfer, ...place, bubbles: true, cancelable: true }))
  await expect.poll(stored).toBe('one two / [a.pdf] / [b.pdf] / three')
  await keyboard('{Control>}z{/Control}')
  await expect.poll(stored).toBe('one two / three')
})
