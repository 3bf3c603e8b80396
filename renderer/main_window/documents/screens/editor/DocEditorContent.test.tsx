/*
 * Tests how pictures, files and tables behave among text, with real key presses, composition,
 * paste and drop in a browser. Each test opens a document from markdown, acts on it, and compares
 * a one-line outline of the stored blocks with the expected one. Checking what is stored, not what
 * is drawn, shows that the edit reached the document's blocks. Where uploads or composition finish
 * later, the outline is polled.
 */
import { expect, test } from 'vitest'
import { userEvent } from 'vitest/browser'
import type { DocBlock, TextRun } from '~/api/index.ts'
import { compose, endComposition } from '~/ui/kit/compose.ts'
import { pasteFile } from '~/ui/kit/paste.ts'
import { openDoc } from './testing.ts'

const { keyboard } = userEvent

const textOf = (runs: TextRun[]) => runs.map(({ t }) => t).join('')

/**
 * Blocks are parted by " / ", attachments stand in square brackets, table rows are parted by " |
 * ", and children follow their parent in round ones. A list item "one" holding a file, followed by
 * "two", reads "one ([a.pdf]) / two".
 */
const outlineOf = (blocks: readonly DocBlock[]): string =>
  blocks
    .map((block) => {
      if (block.type === 'attachment') return `[${block.name}]`
      if (block.type === 'table')
        return block.rows.map((row) => row.map(({ text }) => textOf(text)).join(' ')).join(' | ')
      const text = 'text' in block ? textOf(block.text) : block.type
      return 'children' in block && block.children.length > 0 ? `${text} (${outlineOf(block.children)})` : text
    })
    .join(' / ')

async function open(markdown: string) {
  // The upload answers at once and keeps the file's name, so names in the outline match those that
  // a test puts in.
  const { stored, ...opened } = await openDoc(markdown, async ({ name }) => ({ url: `attachment:${name}`, name }))
  return { ...opened, stored: () => outlineOf(stored()) }
}

test.each([
  ['a paragraph', 'one\n\ntwo', 'one / [a.pdf] / [b.png] / x / two'],
  ['the last line', 'one', 'one / [a.pdf] / [b.png] / x'],
  ['a heading', '## one\n\ntwo', 'one / [a.pdf] / [b.png] / x / two'],
  ['a list', '* one\n* two', 'one ([a.pdf] / [b.png] / x) / two'],
  [
    'a table',
    '| one | two |\n| - | - |\n| three | four |\n\nfive',
    'one two | three four / [a.pdf] / [b.png] / x / five',
  ],
])('what is put into %s has lines of its own, and writing goes on below', async (_, markdown, expected) => {
  const { handle, select, stored } = await open(markdown)
  await select('one', { caret: true })
  // The caret isn't moved between the two calls, so the second file has to land below the first by
  // itself, and the "x" typed afterwards below both.
  handle.embedFile({ url: 'attachment:a', name: 'a.pdf', image: false })
  handle.embedFile({ url: 'attachment:b', name: 'b.png', image: true })
  await keyboard('x')
  expect(stored()).toBe(expected)
})

test.each([
  ['typed', keyboard],
  ['composed', async (word: string) => compose(word).then(() => endComposition(word))],
])('a word that is %s above or below a picture stays whole', async (_, write) => {
  const { select, stored } = await open('one\n\n![a.png](attachment:a)\n\ntwo')
  await select('one', { caret: true })
  // From the end of "one" the caret moves on to the picture's upper side, where there is no line
  // yet; writing has to make one. The two presses to the left further down reach its lower side
  // from "two".
  await keyboard('{ArrowRight}')
  await write('việt')
  await select('two')
  await keyboard('{ArrowLeft}{ArrowLeft}')
  await write('nam')
  await expect.poll(stored).toBe('one / việt / [a.png] / nam / two')
})

test('a file that is selected stays so until something is done to it', async () => {
  const { select, stored } = await open('one\n\n[a.pdf](attachment:a)\n\n[b.pdf](attachment:b)')
  await select('one', { caret: true })
  await keyboard('{ArrowDown}{ArrowDown}{ArrowDown}')
  // Chromium would move the caret with whatever comes next.
  await keyboard('{Shift}')
  // Gives the browser time to move the caret on its own, which would send the word to another
  // place.
  await new Promise((done) => setTimeout(done, 100))
  await keyboard('two')
  expect(stored()).toBe('one / [a.pdf] / [b.pdf] / two')
})

test('files that are dropped onto words go below them, and can be taken back at once', async () => {
  const { view, stored } = await open('one two\n\nthree')
  const dataTransfer = new DataTransfer()
  for (const name of ['a.pdf', 'b.pdf']) dataTransfer.items.add(new File(['x'], name))
  const { left, top } = view.dom.querySelector('p')!.getBoundingClientRect()
  // Just inside the first paragraph's top left corner, so the drop hits the words and not the
  // space around them.
  const place = { clientX: left + 20, clientY: top + 10 }
  view.dom.dispatchEvent(new DragEvent('drop', { dataTransfer, ...place, bubbles: true, cancelable: true }))
  await expect.poll(stored).toBe('one two / [a.pdf] / [b.pdf] / three')
  // One undo has to remove both files and leave the words as they were.
  await keyboard('{Control>}z{/Control}')
  await expect.poll(stored).toBe('one two / three')
})

test.each([
  ['typed', keyboard, keyboard],
  ['composed', compose, async (rest: string) => compose(`vi${rest}`).then(() => endComposition(`vi${rest}`))],
])('a file that arrives while a word is %s goes below it', async (_, begin, end) => {
  // The upload stays open until the test resolves it, so that the file arrives in the middle of
  // the word.
  const { promise, resolve } = Promise.withResolvers<{ url: string; name: string }>()
  const { select, stored } = await openDoc('one\n\ntwo', () => promise)
  await select('one', { caret: true })
  pasteFile(new File(['x'], 'a.pdf'))
  await keyboard(' ')
  await begin('vi')
  resolve({ url: 'attachment:a', name: 'a.pdf' })
  await expect.poll(() => outlineOf(stored())).toContain('a.pdf')
  // Typing adds just the rest, whereas a composition hands over its whole text each time, so that
  // case repeats "vi" and ends with "việt".
  await end('ệt')
  await expect.poll(() => outlineOf(stored())).toBe('one việt / [a.pdf] / two')
})

test('a picture that is joined to a heading stays one, and files leave selected cells alone', async () => {
  const { select, stored } = await open(
    '## one\n\n![a.png](attachment:a)\n\n| two | three |\n| - | - |\n| four | five |',
  )
  await select('one', { caret: true })
  // Delete at the end of the heading pulls at the picture below it. The "!" then shows that the
  // caret is still in the heading, and the outline that the picture is still a block of its own.
  await keyboard('{Delete}!')
  expect(stored()).toBe('one! / [a.png] / two three | four five')
  await select('four', { caret: true })
  // Extends the selection from the cell "four" to the one above. Pasting over selected cells could
  // empty them, but the file must go below the table and leave all four words in place.
  await keyboard('{Shift>}{ArrowUp}{/Shift}')
  pasteFile(new File(['x'], 'b.pdf'))
  await expect.poll(stored).toBe('one! / [a.png] / two three | four five / [b.pdf]')
})
