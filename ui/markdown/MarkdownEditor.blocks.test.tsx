/*
 * Drives the block editor in a real browser and compares the markdown it returns with expected
 * text. Each test opens its own editor through `openEditor` and works on it by keys, pointer or
 * paste events, in places directly through its view or handle. Results that are there once the
 * keys or the paste are handled are compared at once, while those that follow a menu or an upload
 * are polled for.
 */
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { sampleBlocks } from './sampleBlocks.ts'
import { compose, endComposition } from '../kit/compose.ts'
import { DEFAULT_BLOCK_LABELS } from './blockLabels.ts'
import { BLOCK_ITEMS } from './blocks/blockItems.ts'
import { openEditor } from './testEditor.tsx'

const { keyboard } = userEvent
/**
 * A locator searches anew at each use, so this one can be shared before a menu exists.
 */
const menu = page.getByRole('listbox')
/**
 * Reads the options at the moment of the call, in their order in the menu; a closed menu gives an
 * empty array. Pass the function itself to `expect.poll`, or it would see just the first state.
 */
const names = () =>
  menu
    .getByRole('option')
    .elements()
    .map((option) => option.textContent)

test('every block has its form in markdown', async () => {
  const editor = await openEditor({ blocks: true, resolveUrl: (url) => url, onReady: sampleBlocks })
  // Compared in fragments, so the sample may hold more than is listed. Line breaks at the ends of
  // a fragment check the blank lines around a block too.
  const markdown = editor.markdown()
  for (const part of [
    '**14 April**. <mark>Nothing moves</mark> without Linh.',
    '* [x] Move recordings to the new player\n* [ ] Translate the onboarding mails\n  * Vietnamese first\n  * then English\n',
    '1. Freeze on Monday\n2. Release\n',
    '\n> [!WARNING]\n> Recordings made before March need the old player.\n\n',
    '<details>\n<summary>Questions from the pilot teams</summary>\n\nCan we keep two calendars?\n\n</details>\n\n',
    '```ts\nconst next',
    '\n\n***\n\n',
    '![Sketch](attachment:picture?width=60 "The first sketch")\n\n[Final numbers.xlsx](attachment:numbers)\n',
    '$$\nG = \\sum_{i=1}^{n} w_i g_i\n$$\n',
  ]) {
    expect(markdown).toContain(part)
  }
})

test('the slash menu filters, is moved through by keys and inserts', async () => {
  const editor = await openEditor({ blocks: true })
  await editor.moveToEnd()
  await keyboard('/')
  // The full menu has to be there before the arrow key, which would otherwise move the caret in
  // the text.
  await expect.poll(() => names().length).toBe(BLOCK_ITEMS.length)
  // From a menu just opened, one step up selects Table, so the selection goes round and doesn't
  // stop at the first option.
  await keyboard('{ArrowUp}')
  await expect.element(menu.getByRole('option', { name: 'Table' })).toHaveAttribute('aria-selected', 'true')
  await keyboard('he')
  await expect.poll(names).toEqual(['Heading 1', 'Heading 2', 'Heading 3'])
  // Escape hides the menu but leaves `/he` in the text. The next letter makes it `/hea` and brings
  // the menu back.
  await keyboard('{Escape}')
  await expect.element(menu).not.toBeInTheDocument()
  await keyboard('a')
  await expect.poll(names).toEqual(['Heading 1', 'Heading 2', 'Heading 3'])
  // One step down from Heading 1 gives `##`. Then `- ` starts a list, where the slash stays plain
  // text and opens no menu; the markdown writes its bullet as `*`.
  await keyboard('{ArrowDown}{Enter}Plan{Enter}- /')
  expect(editor.markdown()).toBe('## Plan\n\n* /\n')
  await expect.element(menu).not.toBeInTheDocument()
})

test('the menu of blocks is scrolled and chosen from by mouse', async () => {
  const editor = await openEditor({ blocks: true })
  await editor.moveToEnd()
  await keyboard('/')
  await userEvent.wheel(menu.getByRole('option', { name: 'Heading 2' }), { delta: { y: 400 } })
  await expect.element(menu.getByRole('option', { name: 'Table' })).toBeInViewport({ ratio: 1 })
  // Hovering alone moves the selection, and the focus stays in the text: Enter takes Quote, and
  // `Why` is typed into it.
  await userEvent.hover(menu.getByRole('option', { name: 'Quote' }))
  await keyboard('{Enter}Why')
  expect(editor.markdown()).toBe('> Why\n')
})

// In the callout and the toggle, Enter on an empty line leaves the block, so `after` stands behind
// it. Backspace in an empty code block turns it back into a paragraph. Tab in the last cell of a
// table adds a row: after `3` the first Tab opens the third row and the fourth Tab the fourth row,
// where `x` lands.
test.each([
  { keys: '/callout{Enter}Mind this{Enter}{Enter}after', markdown: '> [!NOTE]\n> Mind this\n\nafter\n' },
  { keys: '/to-do{Enter}call{Enter}write', markdown: '* [ ] call\n* [ ] write\n' },
  { keys: '/code{Enter}{Backspace}after', markdown: 'after\n' },
  { keys: '/divider{Enter}after', markdown: '***\n\nafter\n' },
  {
    keys: '/toggle{Enter}Why{Enter}because{Enter}{Enter}after',
    markdown: '<details>\n<summary>Why</summary>\n\nbecause\n\n</details>\n\nafter\n',
  },
  {
    keys: '/table{Enter}a{Tab}b{Tab}c{Tab}1{Tab}2{Tab}3{Tab}{Tab}{Tab}{Tab}x',
    markdown: '| a | b | c |\n| :- | :- | :- |\n| 1 | 2 | 3 |\n|   |   |   |\n| x |   |   |\n',
  },
])('$keys writes that block', async ({ keys, markdown }) => {
  const editor = await openEditor({ blocks: true })
  await editor.moveToEnd()
  await keyboard(keys)
  // Tables are padded to the width of their cells, so both sides have runs of spaces before a pipe
  // cut to one, and `:---` becomes `:-` in what the editor wrote.
  await expect
    .poll(() => editor.markdown().replaceAll(/ +\|/g, ' |').replaceAll(/:-+/g, ':-'))
    .toBe(markdown.replaceAll(/ +\|/g, ' |'))
})

test('the block under the pointer is added to, turned, doubled and deleted', async () => {
  const editor = await openEditor({ blocks: true, defaultValue: 'one\n\ntwo' })
  // After Duplicate the text stands twice, and `first` takes the upper one.
  const hover = () => page.getByText('one', { exact: true }).first().hover()
  await hover()
  await page.getByRole('button', { name: 'Add block' }).click()
  await expect.poll(() => names().length).toBe(BLOCK_ITEMS.length)
  // No block is called `zz`, so the menu closes and the letters stay as the text of the new block,
  // which was added below the hovered one.
  await keyboard('zz')
  await expect.element(menu).not.toBeInTheDocument()
  expect(editor.markdown()).toBe('one\n\nzz\n\ntwo\n')

  // The handle belongs to the block under the pointer, so the hover has to come first. Several
  // names lead through submenus, such as Turn into and then Heading 2.
  const choose = async (...items: string[]) => {
    await hover()
    await page.getByRole('button', { name: 'Drag to move, click for actions' }).click()
    for (const name of items) await page.getByRole('menuitem', { name }).click()
  }
  await choose('Turn into', 'Heading 2')
  await expect.poll(editor.markdown).toBe('## one\n\nzz\n\ntwo\n')
  await choose('Duplicate')
  await expect.poll(editor.markdown).toBe('## one\n\n## one\n\nzz\n\ntwo\n')
  await hover()
  await page.getByRole('button', { name: 'Drag to move, click for actions' }).click()
  // Somebody else writes above the block whose menu is open.
  editor.view.dispatch(editor.view.state.tr.insert(0, editor.view.state.schema.node('hr')))
  // The new rule pushes both headings down while the menu is open. Delete still has to hit the
  // heading it was opened for, not what now stands at its old position.
  await page.getByRole('menuitem', { name: 'Delete' }).click()
  await expect.poll(editor.markdown).toBe('***\n\n## one\n\nzz\n\ntwo\n')
})

// The label for `h1` is replaced by a Vietnamese one, so the filter has to work on the given
// labels.
test('the menu of a new block stays while its Vietnamese name gets its marks', async () => {
  const { blocks } = DEFAULT_BLOCK_LABELS
  const blockLabels = { ...DEFAULT_BLOCK_LABELS, blocks: { ...blocks, h1: 'Tiêu đề 1' } }
  await openEditor({ blocks: true, defaultValue: 'one', blockLabels })
  await page.getByText('one', { exact: true }).hover()
  await page.getByRole('button', { name: 'Add block' }).click()
  // Typed as an input method does it, which deletes a letter and writes the marked one. The query
  // runs through `tie`, `tiê`, `tiêu d`, `tiêu đ`, `tiêu đe` and `tiêu đề`, and the name has to
  // match at each step. Unicode doesn't decompose `đ` into `d` and a mark, so removing combining
  // marks alone wouldn't do.
  for (const keys of ['tie', '{Backspace}ê', 'u d', '{Backspace}đ', 'e', '{Backspace}ề']) {
    await keyboard(keys)
    await expect.poll(names).toEqual(['Tiêu đề 1'])
  }
})

test('a block added behind an item parts its list', async () => {
  const editor = await openEditor({ blocks: true, defaultValue: '- one\n- two' })
  await page.getByText('one', { exact: true }).hover()
  await page.getByRole('button', { name: 'Add block' }).click()
  await expect.poll(() => names().length).toBe(BLOCK_ITEMS.length)
  // Escape closes the menu, so `between` is plain text. It stands as a paragraph of its own
  // between two lists, not as a third item.
  await keyboard('{Escape}between')
  expect(editor.markdown()).toBe('* one\n\nbetween\n\n* two\n')
})

test('a table is changed through its menu, and always keeps a header', async () => {
  const editor = await openEditor({ blocks: true, defaultValue: '| a | b |\n| - | - |\n| c | d |\n| e | f |' })
  // One string for each row. Whitespace between the cells becomes a single space, and an empty
  // cell at the end is trimmed away.
  const cells = () =>
    [...editor.view.dom.querySelectorAll('tr')].map((row) => row.innerText.replaceAll(/\s+/g, ' ').trim())
  const choose = async (name: string) => {
    await page.getByRole('button', { name: 'Table' }).click()
    await page.getByRole('menuitem', { name }).click()
  }
  // The caret is in the header, so that is the row deleted, and `c d` moves up to be the first.
  await editor.select('a', { caret: true })
  await choose('Delete row')
  await expect.poll(cells).toEqual(['c d', 'e f'])
  await editor.select('d', { caret: true })
  // The caret stays in `d`, so Delete column takes that column and not the new one. The empty
  // column that was inserted remains, but `cells` trims it, which leaves `c` and `e`.
  await choose('Insert column right')
  await choose('Delete column')
  await expect.poll(cells).toEqual(['c', 'e'])
  await choose('Delete table')
  await expect.poll(cells).toEqual([])
  await expect.element(page.getByRole('button', { name: 'Table' })).not.toBeInTheDocument()
})

test('the keyboard comes to the tools around the caret, and back', async () => {
  const editor = await openEditor({
    blocks: true,
    defaultValue: 'one\n\n- [ ] two\n- [ ] three\n\n| a | b |\n| - | - |\n| c | d |',
  })
  // Alt+F10 moves the focus from the text to the first tool around the caret, and pressed again to
  // the next one.
  const next = '{Alt>}{F10}{/Alt}'
  const isInText = () => editor.view.hasFocus()
  // Retries until the element has the focus, as it may arrive there a little after the key.
  const focus = (role: 'button' | 'checkbox' | 'menuitem', name: string) =>
    expect.element(page.getByRole(role, { name, exact: true })).toHaveFocus()

  await editor.select('three', { caret: true })
  await keyboard(next)
  await focus('checkbox', 'three')
  // The space ticks the checkbox that has the focus, which shows up as `[x]` further down.
  await keyboard(` ${next}`)
  await focus('button', 'Add block')
  await keyboard(next)
  await focus('button', 'Drag to move, click for actions')
  // On the handle, ArrowUp moves the item above `two`. Escape then returns to the old caret in the
  // moved text, so `!` lands behind `three`.
  await keyboard('{ArrowUp}{Escape}!')
  await expect.poll(editor.markdown).toContain('* [x] three!\n* [ ] two\n')
  // Three presses pass the checkbox and Add block and reach the handle, where Enter opens its
  // menu.
  await keyboard(`${next}${next}${next}{Enter}`)
  await focus('menuitem', 'Turn into')
  // Two steps down from Turn into lead to the entry that deletes the item.
  await keyboard('{ArrowDown}{ArrowDown}{Enter}')
  await expect.poll(editor.markdown).not.toContain('three')
  await expect.poll(isInText).toBe(true)

  // Selected text brings up a toolbar, and Alt+F10 then leads to its first button. Arrow keys move
  // within it: the button right of Bold sets `*one*`, and the focus is back in the text
  // afterwards.
  await editor.select('one')
  await expect.element(page.getByRole('toolbar')).toBeVisible()
  await keyboard(next)
  await focus('button', 'Bold')
  await keyboard('{ArrowRight}{Enter}')
  await expect.poll(editor.markdown).toContain('*one*')
  expect(isInText()).toBe(true)

  // A bare caret in a cell has no toolbar, so the first stop there is the Table button.
  await editor.select('c', { caret: true })
  await expect.element(page.getByRole('toolbar')).not.toBeInTheDocument()
  await expect.element(page.getByRole('button', { name: 'Table', exact: true })).toBeVisible()
  await keyboard(next)
  await focus('button', 'Table')
  await keyboard('{Enter}')
  await focus('menuitem', 'Insert row below')
  await keyboard('{Enter}')
  // The header, the row of `c`, and the one inserted below it.
  await expect.poll(() => editor.view.dom.querySelectorAll('tr')).toHaveLength(3)
  await expect.poll(isInText).toBe(true)
})

test('a text is one stop of the Tab key, and Escape lets Tab leave its lists', async () => {
  const editor = await openEditor({ blocks: true, defaultValue: '- [ ] one\n- [ ] two' })
  // Gives Tab somewhere to go behind the editor, so that leaving it can be seen.
  const after = document.createElement('button')
  document.body.append(after)
  await editor.select('two', { caret: true })
  // Inside a list Tab indents the item, and the focus stays in the text.
  await keyboard('{Tab}')
  expect(editor.markdown()).toBe('* [ ] one\n  * [ ] two\n')
  await keyboard('{Escape}{Tab}')
  expect(document.activeElement).toBe(after)
  // The button was added to the body by hand, so it has to be removed by hand or it would remain
  // in the page for the tests that follow.
  after.remove()
})

test('callouts change their tone, toggles fold without touching the text', async () => {
  const editor = await openEditor({ blocks: true, onReady: sampleBlocks })
  // Taken before the toggle is opened: whether it is folded isn't part of the markdown, so
  // unfolding must leave the text identical.
  const before = editor.markdown()
  const hidden = page.getByText('Can we keep two calendars?')
  await expect.element(hidden).not.toBeVisible()
  await page.getByRole('button', { name: 'Expand' }).click()
  await expect.element(hidden).toBeVisible()
  expect(editor.markdown()).toBe(before)
  await page.getByRole('button', { name: 'Tip' }).click()
  await page.getByRole('menuitemradio', { name: 'Caution' }).click()
  // One of the two is the callout that was a Tip; the other comes with the sample.
  await expect.poll(() => editor.markdown().match(/\[!CAUTION]/g)).toHaveLength(2)
  await editor.change({ readOnly: true })
  await expect.element(page.getByRole('button', { name: 'Note' })).toBeDisabled()
})

/**
 * An inline picture of 200 by 100 pixels, which has a size without any request.
 */
const PICTURE = 'data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" width="200" height="100"/>'
const fileOf = (name: string, type: string) => new File(['x'], name, { type })

/**
 * Pastes into a given element, whatever has the focus. An empty `text` isn't set, so a paste of
 * files carries no `text/plain` entry. `others` maps further MIME types to their content.
 */
function paste(target: Element, files: File[], text = '', others: Record<string, string> = {}) {
  const data = new DataTransfer()
  for (const file of files) data.items.add(file)
  if (text) data.setData('text/plain', text)
  for (const [type, content] of Object.entries(others)) data.setData(type, content)
  target.dispatchEvent(new ClipboardEvent('paste', { clipboardData: data, bubbles: true, cancelable: true }))
}

test('pasted files are uploaded and stand in the order in which they arrive', async () => {
  // Keeps the resolver of each upload under its file's name, so the test decides which one
  // finishes first.
  const uploads = new Map<string, (stored: { url: string; name: string } | null) => void>()
  const onUploadAttachment = vi.fn<(file: File) => Promise<{ url: string; name: string } | null>>(
    (file) => new Promise((resolve) => uploads.set(file.name, resolve)),
  )
  const editor = await openEditor({
    blocks: true,
    defaultValue: 'keep me',
    resolveUrl: (url) => url,
    onUploadAttachment,
  })
  await editor.moveToEnd()
  await keyboard('{Enter}')
  // The plain text that comes along with the files isn't inserted: `text` is missing from the
  // markdown below.
  paste(editor.view.dom, [fileOf('a.png', 'image/png'), fileOf('b.pdf', 'application/pdf')], 'text')
  expect(onUploadAttachment).toHaveBeenCalledTimes(2)
  uploads.get('b.pdf')!({ url: 'attachment:b', name: 'b.pdf' })
  await expect.element(page.getByRole('link', { name: 'b.pdf' })).toBeVisible()
  // Selects other text while `a.png` is still on its way. The picture has to go to where it was
  // pasted; put at the selection, it would replace `keep me`.
  await editor.select('keep me')
  uploads.get('a.png')!({ url: 'attachment:a', name: 'a.png' })
  // The pdf was second on the clipboard but arrived first, so it stands first.
  await expect.poll(editor.markdown).toBe('keep me\n\n[b.pdf](attachment:b)\n\n![a.png](attachment:a)\n')
  // A spreadsheet adds a picture of the cells.
  await editor.moveToEnd()
  // The HTML table wins over the picture of it: cells are inserted, and `cells.png` isn't
  // uploaded.
  paste(editor.view.dom, [fileOf('cells.png', 'image/png')], '1\t2', {
    'text/html': '<table><tr><td>1</td><td>2</td></tr></table>',
  })
  expect(editor.markdown()).toContain('| 1  | 2  |')
  await editor.change({ readOnly: true })
  paste(editor.view.dom, [fileOf('c.png', 'image/png')])
  // Still the two calls from the first paste, so neither the picture of the cells nor the paste
  // into a read-only editor started an upload.
  expect(onUploadAttachment).toHaveBeenCalledTimes(2)
})

test('a file that is pasted into the title of a folded toggle is in sight', async () => {
  const editor = await openEditor({
    blocks: true,
    onReady: sampleBlocks,
    resolveUrl: (url) => url,
    onUploadAttachment: async ({ name }) => ({ url: `attachment:${name}`, name }),
  })
  // The title is the paragraph beside the Expand button, whose name shows that the toggle is still
  // folded.
  const title = page.getByRole('button', { name: 'Expand' }).element().parentElement!.querySelector('p')!.textContent
  await editor.select(title)
  // Collapses the selection to its end, or the paste would replace the title.
  await keyboard('{ArrowRight}')
  paste(editor.view.dom, [fileOf('b.pdf', 'application/pdf')])
  await expect.element(page.getByRole('link', { name: 'b.pdf' })).toBeVisible()
})

test('pasted markdown becomes what it says, pasted tones and checkboxes are read', async () => {
  const editor = await openEditor({ blocks: true })
  await editor.moveToEnd()
  const written = '## Plan\n\n* a **b**\n\n> [!TIP]\n> One\n>\n> two\n'
  // Markdown that is already in the editor's own form has to come back unchanged, down to the
  // quoted blank line.
  paste(editor.view.dom, [], written)
  expect(editor.markdown()).toBe(written)
  editor.handle.setMarkdown('')
  await editor.moveToEnd()
  paste(editor.view.dom, [], '', {
    'text/html': '<div data-callout="danger"><p>x</p></div><ul><li><input type="checkbox" checked> y</li></ul>',
  })
  // The pasted tone `danger` ends up as a `NOTE`, and the checkbox in the list item makes it a
  // to-do.
  expect(editor.markdown()).toBe('> [!NOTE]\n> x\n\n* [x] y\n')
})

// A row pastes `html`, `text` or both. The tables with odd shapes differ in how full they are.
// Spans of 1000 shrink to the two columns that the cells need. A first row of 200 cells over 99
// rows of one would need 20,000 places for 299 cells, so it becomes plain paragraphs. The one with
// 52 rows of 100 columns is nearly full and stays a table, its wide heading followed by 98 empty
// cells.
test.each([
  {
    name: 'code of a page',
    html: '<pre><code class="hljs language-ts">const a = 1\n</code></pre>',
    markdown: '```ts\nconst a = 1\n```',
  },
  {
    name: 'code of a code editor',
    html: '<div>if (a) {</div><div>&nbsp;&nbsp;b()</div>',
    text: 'if (a) {\r\n  b()',
    mode: 'javascript',
    markdown: '```javascript\nif (a) {\n  b()\n```',
  },
  {
    name: 'a table with a caption, wide cells and long ones',
    html: '<table><caption>Letters</caption><tr><th rowspan="2">A</th><th colspan="2">B</th></tr><tr><td>1</td><td><p>2</p><p>3</p></td></tr></table>',
    markdown: 'Letters\n\n| A  | B  |     |\n| :- | :- | :-- |\n|    | 1  | 2 3 |',
  },
  {
    name: 'a table of few cells that span thousands of places',
    html: `<table>${'<tr><td colspan="1000" rowspan="1000">a</td><td>b</td></tr>'.repeat(20)}</table>`,
    markdown: `| a  | b  |\n| :- | :- |${'\n| a  | b  |'.repeat(19)}`,
  },
  {
    name: 'a table whose first row is so much longer that most places are empty',
    html: `<table><tr>${'<td>a</td>'.repeat(200)}</tr>${'<tr><td>b</td></tr>'.repeat(99)}</table>`,
    markdown: `${'a '.repeat(200).trim()}${'\n\nb'.repeat(99)}`,
  },
  {
    name: 'a large table with a wide heading',
    html: `<table><tr><th colspan="99">A</th><th>B</th></tr>${`<tr>${'<td>a</td>'.repeat(100)}</tr>`.repeat(51)}</table>`,
    markdown: `| A  |${'    |'.repeat(98)} B  |\n|${' :- |'.repeat(100)}${`\n|${' a  |'.repeat(100)}`.repeat(51)}`,
  },
  {
    name: 'raised and lowered numbers',
    html: '<p>9 km<sup>2</sup>, 10<sup><span>−6</span></sup>, 2<span style="font-size:0.6em;vertical-align:super">10</span>, H<sub>2</sub>O, the 4<sup>th</sup><sup>[1]</sup></p>',
    markdown: '9 km², 10⁻⁶, 2¹⁰, H₂O, the 4th\\[1]',
  },
  {
    name: 'links that were copied in the app',
    html: `<p>${[location.origin, new URL(import.meta.env.WORKSPACE_APP_URL).origin, 'https://a.example']
      .map((origin) => `<a href="${origin}/acme/tasks/1">a</a>`)
      .join(' ')}</p>`,
    markdown: '[a](/acme/tasks/1) [a](/acme/tasks/1) [a](https://a.example/acme/tasks/1)',
  },
  {
    name: 'lists of a word processor',
    html: `<p class=MsoNormal>a<o:p></o:p></p><p class=MsoNormal><o:p>&nbsp;</o:p></p>${[
      ['l0 level1', '·', 'b'],
      ['l0 level2', 'o', 'c'],
      ['l0 level1', '·', 'd'],
      ['l1 level1', '2.', 'e'],
    ]
      .map(
        ([place, marker, text]) =>
          `<p style='mso-list:${place} lfo1'><![if !supportLists]><span><span style='mso-list:Ignore'>${marker}<span>&nbsp; </span></span></span><![endif]>${text}<o:p></o:p></p>`,
      )
      .join('')}`,
    markdown: 'a\n\n* b\n  * c\n* d\n\n2. e',
  },
  {
    name: 'a to-do of a shared document, and lines and emoji of a chat',
    html: '<ul><li role="checkbox" aria-checked="true"><img alt="checked" aria-roledescription="checkbox" src="data:,"><p>a</p></li></ul><p>b<span style="display: block"></span><img alt="👋" src="https://e.test/1.png"></p>',
    markdown: '* [x] a\n\nb\\\n👋',
  },
  {
    name: 'a diagram of an answer',
    html: '<div class="md-diagram"><img src="data:image/png;base64,iVBO" alt="graph TD\n  A --&gt; B"></div>',
    markdown: '```mermaid\ngraph TD\n  A --> B\n```',
  },
  { name: 'an address', text: 'https://a.example/x_y_z', markdown: '<https://a.example/x_y_z>' },
  {
    name: 'signs of a terminal',
    text: 'a\u0000b\vc\u001b',
    markdown: 'ab\n\nc',
  },
  {
    name: 'a table around a letter',
    html: '<table><tr><td><p>one</p><p>two</p></td></tr></table>',
    markdown: 'one\n\ntwo',
  },
  {
    name: 'cells into a table',
    before: '| a | b |\n| - | - |\n| c | d |',
    html: '<table><tr><td>1</td><td>2</td></tr><tr><td>3</td><td>4</td></tr></table>',
    markdown: '| a | b |    |\n| - | - | :- |\n| c | 1 | 2  |\n|   | 3 | 4  |',
  },
  {
    name: 'written cells into a table',
    before: '| a | b |\n| - | - |\n| c | d |',
    text: '| 1 | 2 |\n| - | - |\n| 3 | 4 |',
    markdown: '| a | b |    |\n| - | - | :- |\n| c | 1 | 2  |\n|   | 3 | 4  |',
  },
  {
    name: 'blocks into a cell',
    before: '| a | b |\n| - | - |\n| c | d |',
    html: '<h2>1</h2><p><b>2</b></p><ul><li>3</li></ul>',
    markdown: '| a | b          |\n| - | ---------- |\n| c | d1 **2** 3 |',
  },
  {
    name: 'lines into a cell',
    before: '| a | b |\n| - | - |\n| c | d |',
    text: '1\n2',
    markdown: '| a | b    |\n| - | ---- |\n| c | d1 2 |',
  },
  {
    name: 'a word of one cell into another',
    before: '| a | b |\n| - | - |\n| c | d |',
    html: `<p data-pm-slice='1 1 ["table",null,"table_row",null,"table_cell",null]'>1</p>`,
    markdown: '| a | b  |\n| - | -- |\n| c | d1 |',
  },
])('pasting $name keeps all of it', async ({ before, html, text, mode, markdown }) => {
  const editor = await openEditor({ blocks: true, defaultValue: before })
  // With a table in `before`, the end is behind `d` in its last cell. Pasted cells start there:
  // `1` replaces `d`, and a column and a row are added for the rest. Blocks and lines are joined
  // into the cell instead, as in `d1 2`.
  await editor.moveToEnd()
  // Types that a row leaves out aren't put on the clipboard at all. The `mode` in the code
  // editor's JSON names the language after the fence.
  paste(editor.view.dom, [], text, {
    ...(html && { 'text/html': html }),
    ...(mode && { 'vscode-editor-data': JSON.stringify({ version: 1, mode }) }),
  })
  // The rows leave out the line break with which the markdown ends.
  expect(editor.markdown()).toBe(`${markdown}\n`)
})

test('an image is captioned and made narrower by pointer and by keyboard, and a block is moved', async () => {
  const editor = await openEditor({
    blocks: true,
    defaultValue: 'first\n\nsecond\n\n![Sketch](attachment:a)\n\n![Web](https://a.example/b.png)',
    // Attachments show the inline picture, while the web image keeps its own address.
    resolveUrl: (url) => (url.startsWith('attachment:') ? PICTURE : url),
  })
  // Two images are in the text, but just one of them can be resized.
  await expect.poll(() => editor.view.dom.querySelectorAll('.md-image-grip')).toHaveLength(1)
  // The caption becomes the title in the markdown, and the alternative text `Sketch` stays.
  await page.getByPlaceholder('Caption').first().fill('Our first')
  expect(editor.markdown()).toContain('![Sketch](attachment:a "Our first")')

  await keyboard('{Enter}')
  await page.getByRole('img', { name: 'Sketch' }).click()
  // Moves from the selected image to behind it, so that the composed word starts a paragraph there
  // and doesn't replace the image.
  await keyboard('{ArrowRight}')
  await compose('vẽ')
  await endComposition('vẽ')
  await page.getByRole('img', { name: 'Sketch' }).click()
  // Enter on the selected image goes to the start of the paragraph below it, so the new text
  // stands before `vẽ` in the same one.
  await keyboard('{Enter}below ')
  expect(editor.markdown()).toContain('"Our first")\n\nbelow vẽ\n')

  const grip = page.elementLocator(editor.view.dom.querySelector('.md-image-grip')!)
  // A click without a drag must not write a width into the address.
  await grip.click()
  expect(editor.markdown()).toContain('(attachment:a "')
  await page.getByRole('img', { name: 'Sketch' }).click()
  // The first Alt+F10 leads to the caption, where `!` is added at the end, the second to the grip,
  // where ArrowRight sets a width. Escape leaves the grip.
  await keyboard('{Alt>}{F10}{/Alt}{End}!{Alt>}{F10}{/Alt}{ArrowRight}{Escape}')
  // The number depends on how wide the editor is drawn, so just its presence is checked.
  await expect.poll(editor.markdown).toMatch(/\(attachment:a\?width=\d+ "Our first!"\)/)
  // Dropped at the far left edge, the image stops at a width of 10 and doesn't shrink to nothing.
  await userEvent.dragAndDrop(grip, page.elementLocator(editor.view.dom), { targetPosition: { x: 1, y: 1 } })
  await expect.poll(editor.markdown).toContain('(attachment:a?width=10 "')

  await page.getByText('first', { exact: true }).hover()
  // The drop point is low in `second`, so the block lands behind it, not before it.
  await userEvent.dragAndDrop(
    page.getByRole('button', { name: 'Drag to move, click for actions' }),
    page.getByText('second'),
    {
      targetPosition: { x: 20, y: 18 },
    },
  )
  await expect.poll(editor.markdown).toMatch(/^second\n\nfirst\n/)
  // After the drop the caret is in the moved block, so typing goes on there.
  await keyboard('!')
  expect(editor.markdown()).toMatch(/^second\n\nfirst!\n/)
})
