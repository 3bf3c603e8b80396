/*
 * Drives the editor in a real browser and checks it chiefly by the markdown it gives back. Each
 * test opens its own editor through `openEditor`, places the caret or a selection, then types,
 * clicks or dispatches ProseMirror transactions. Expected strings use the serializer's spelling,
 * such as `*` for bullets, `***` for a rule and a newline at the end. What settles later, like
 * typeset formulas, focus and delayed reports, is polled, while what must hold at once is asserted
 * directly.
 */
import { NodeSelection } from '@milkdown/prose/state'
import { expect, onTestFinished, test, vi } from 'vitest'
import { cdp, page, userEvent } from 'vitest/browser'
import { returnLostFocus } from '../focus/returnLostFocus.ts'
import { compose, endComposition } from '../kit/compose.ts'
import { openEditor } from './testEditor.tsx'

const { keyboard } = userEvent

// In `keys`, braces name keys and `[[` types a single `[`, so `- [[ ] ` arrives as `- [ ] `. In
// the indented code, the first Tab puts two spaces before `a` and the last one adds two to both
// selected lines, which gives four before `a` and two before `b`. Single dollars stay bare, but
// lone stars are escaped, so that they don't read back as emphasis.
test.each([
  { name: 'a heading', keys: '## Plan{Enter}We start', markdown: '## Plan\n\nWe start\n' },
  {
    name: 'a list with a level',
    keys: '- one{Enter}{Tab}two{Enter}{Enter}three',
    markdown: '* one\n  * two\n* three\n',
  },
  { name: 'the end of a list', keys: '1. one{Enter}{Enter}after', markdown: '1. one\n\nafter\n' },
  { name: 'a to-do', keys: '- [[ ] call Linh{Enter}and Minh', markdown: '* [ ] call Linh\n* [ ] and Minh\n' },
  { name: 'an empty to-do', keys: '- [[ ] ', markdown: '* [ ] &#x20;\n' },
  { name: 'a rule', keys: 'a{Enter}---b', markdown: 'a\n\n***\n\nb\n' },
  { name: 'marks', keys: '**now** or `later`, *maybe*', markdown: '**now** or `later`, *maybe*\n' },
  { name: 'a formula', keys: 'so $$a+b$$ it is', markdown: 'so $$a+b$$ it is\n' },
  { name: 'dollars and signs', keys: '$5 or $6, 2 * 3 * 4 ', markdown: '$5 or $6, 2 \\* 3 \\* 4\n' },
  { name: 'code', keys: '```ts{Enter}a{Enter}b', markdown: '```ts\na\nb\n```\n' },
  {
    name: 'code without a selection',
    keys: 'run {Control>}e{/Control}npm test{Control>}e{/Control} now',
    markdown: 'run `npm test` now\n',
  },
  {
    name: 'indented code',
    keys: '```ts{Enter}{Tab}a{Enter}b{Shift>}{ArrowUp}{/Shift}{Tab}',
    markdown: '```ts\n    a\n  b\n```\n',
  },
  { name: 'joined blocks', keys: 'one{Enter}two{ArrowLeft}{ArrowLeft}{ArrowLeft}{Backspace}', markdown: 'onetwo\n' },
  { name: 'a quote left', keys: '> a{Enter}{Enter}b', markdown: '> a\n\nb\n' },
])('typing makes $name', async ({ keys, markdown }) => {
  const editor = await openEditor()
  await editor.moveToEnd()
  await keyboard(keys)
  expect(editor.markdown()).toBe(markdown)
})

// Code is switched on once and must survive two compositions with a space after each. The second
// space is typed before code is switched off, so it stands inside the backticks.
test('an input method goes on with code, and leaves a selected block where it is', async () => {
  const editor = await openEditor()
  await editor.moveToEnd()
  await keyboard('{Control>}e{/Control}')
  for (const word of ['chạy', 'thử']) {
    await compose(word)
    await endComposition(word)
    await keyboard(' ')
  }
  await keyboard('{Control>}e{/Control}xong')
  expect(editor.markdown()).toBe('`chạy thử `xong\n')
  // Position 0 selects the whole paragraph as a node. Input over such a selection could replace
  // it; here the composed word has to end up behind the existing text instead.
  editor.view.dispatch(editor.view.state.tr.setSelection(NodeSelection.create(editor.view.state.doc, 0)))
  await compose('rồi')
  await endComposition('rồi')
  await expect.poll(editor.markdown).toBe('`chạy thử `xongrồi\n')
})

// The caret starts behind `b`. The first Enter goes to the cell below, where `1` makes `d1`; the
// second finds no row there and adds one, where `2` lands in the same column. Backspace at the
// start of `after` then enters the last cell, so `3` makes `23` and the paragraph stays.
test('Enter goes down a table, and Backspace behind one goes into it', async () => {
  const editor = await openEditor({ defaultValue: '| a | b |\n| - | - |\n| c | d |\n\nafter' })
  await editor.select('b', { caret: true })
  await keyboard('{Enter}1{Enter}2')
  await editor.select('after', { caret: true })
  await keyboard('{Home}{Backspace}3')
  expect(editor.markdown()).toBe('| a | b  |\n| - | -- |\n| c | d1 |\n|   | 23 |\n\nafter\n')
})

test('what stands below a text stays where it is when the text becomes editable', async () => {
  const height = () => document.querySelector('[data-md-root]')!.getBoundingClientRect().height
  let readable = 0
  // Remembers the height at each DOM change while the preview is present, so the last value is
  // from before the editor took its place. Observing has to start before `openEditor`, or the
  // preview could come and go unseen; `readable` would then stay 0 and the comparison fail.
  const changes = new MutationObserver(() => {
    if (document.querySelector('.md-preview')) readable = height()
  })
  changes.observe(document.body, { childList: true, subtree: true })
  onTestFinished(() => changes.disconnect())
  await openEditor({ defaultValue: 'One\n\n## Two\n\n- Three\n- Four\n\n> Five\n\nSix', minHeight: 0 })
  await expect.poll(height).toBe(readable)
})

test('who comes to a text before its editor is there is in the editor then', async () => {
  onTestFinished(returnLostFocus())
  // Focuses the preview as soon as it is in the page, like a reader who tabs to it early. The
  // focus must then pass to the editable element when that replaces the preview.
  const comes = new MutationObserver(() => document.querySelector<HTMLElement>('.md-preview')?.focus())
  comes.observe(document.body, { childList: true, subtree: true })
  onTestFinished(() => comes.disconnect())
  const editor = await openEditor({ defaultValue: 'One', inputProps: { 'aria-label': 'Description' } })
  await expect.poll(() => document.activeElement).toBe(editor.view.dom)
})

// `beside` is the distance in pixels from the left edge of the root: 3 lies just inside it, while
// -5 lies outside, where a press still has to count for the transparent variant.
test.each([
  { variant: 'prose', beside: 3 },
  { variant: 'transparent', beside: -5 },
] as const)('a press in the empty room of a text ($variant) is for the text', async ({ variant, beside }) => {
  const editor = await openEditor({ variant, minHeight: 200, defaultValue: 'One' })
  const { left, bottom, width, height } = editor.view.dom.closest('[data-md-root]')!.getBoundingClientRect()
  expect(height).toBeGreaterThanOrEqual(200)
  // With at least 200 pixels of height and one line of text, both points lie in the empty part:
  // one near the bottom in the middle, the other at the side. `elementFromPoint` takes viewport
  // coordinates, as `getBoundingClientRect` gives them.
  for (const [x, y] of [
    [left + width / 2, bottom - 3],
    [left + beside, bottom - 100],
  ] as const) {
    expect(document.elementFromPoint(x, y)).toBe(editor.view.dom)
  }
})

test('a press between two lines is for the upper one', async () => {
  const editor = await openEditor({ defaultValue: 'One\n\nTwo' })
  // The caret starts in the lower line, so `One!` can come about only if the press moved it.
  await editor.moveToEnd()
  const { height } = page.getByText('One').element().getBoundingClientRect()
  // The point is 3 pixels below the first paragraph, in the gap. `force` skips the check that the
  // paragraph itself receives the press there.
  await page.getByText('One').click({ position: { x: 200, y: height + 3 }, force: true })
  await keyboard('!')
  expect(editor.markdown()).toBe('One!\n\nTwo\n')
})

test('below the line that one writes there is room for the button that sends it', async () => {
  // Fifty paragraphs on either side make the page long enough to scroll both ways, so neither end
  // of the text decides where the line comes to stand.
  const editor = await openEditor({ defaultValue: `${'One\n\n'.repeat(50)}Middle${'\n\nOne'.repeat(50)}` })
  await editor.select('Middle', { caret: true })
  // Typing makes the editor scroll its caret into view; the line must then keep more than 70
  // pixels free beneath it.
  await keyboard('!')
  const { bottom } = page.getByText('Middle!').element().getBoundingClientRect()
  expect(window.innerHeight - bottom).toBeGreaterThan(70)
})

// The last of 101 paragraphs can be in view only if focusing puts the caret at the end and scrolls
// to it.
test('an editor that takes the focus brings its caret into view', async () => {
  await openEditor({ autoFocus: true, defaultValue: `${'One\n\n'.repeat(100)}Last` })
  await expect.element(page.getByText('Last')).toBeInViewport()
})

test('a formula is stored while it is written, and Escape brings back the one before', async () => {
  const editor = await openEditor({ defaultValue: '$$\nx\n$$\n\nafter' })
  await expect.poll(() => editor.view.dom.querySelector('.katex')).not.toBeNull()
  // A text that contains a formula must not take the focus by itself when it opens; the click
  // below does that.
  expect(document.activeElement).toBe(document.body)
  await page.elementLocator(editor.view.dom.querySelector('.md-formula-block')!).click()
  await expect.poll(() => document.activeElement?.className).toBe('md-formula-source')
  // The markdown changes with each key, without the source being left first. Escape therefore has
  // to restore the formula from when editing began, `x`, and not merely close the field.
  await keyboard('{End}^2')
  expect(editor.markdown()).toBe('$$\nx^2\n$$\n\nafter\n')
  await keyboard('{Escape}')
  expect(editor.markdown()).toBe('$$\nx\n$$\n\nafter\n')
})

// The emoji takes two UTF-16 units. An input rule that counts the character before the star as one
// unit would cut the pair and leave half of it behind.
test('emphasis behind an emoji leaves it whole', async () => {
  const editor = await openEditor({ defaultValue: '🎉' })
  await editor.moveToEnd()
  await keyboard('*now*')
  expect(editor.markdown()).toBe('🎉*now*\n')
})

// Without a `markdown` of its own, a case must come back as written. Strong inside strong adds
// nothing, so the first case is merged into one pair of stars; the others must not be split where
// the inner mark starts or ends.
test.each([
  { name: 'emphasis in emphasis', written: '__foo __bar__ baz__', markdown: '**foo bar baz**' },
  { name: 'emphasis in a link', written: '[*a*.b](https://a.example)' },
  { name: 'a link in emphasis', written: '**see [a](https://a.example) now**' },
])('$name stays one', async ({ written, markdown = written }) => {
  const editor = await openEditor({ defaultValue: written })
  expect(editor.markdown()).toBe(`${markdown}\n`)
})

test('writing goes on behind a formula', async () => {
  const editor = await openEditor()
  await editor.moveToEnd()
  // Two dollars and a space turn the paragraph into a formula block, and the focus moves into its
  // source field. Typing has to wait for that, or the keys would go elsewhere.
  await keyboard('$$ ')
  await expect.poll(() => document.activeElement?.className).toBe('md-formula-source')
  await keyboard('x^2{Enter}after')
  expect(editor.markdown()).toBe('$$\nx^2\n$$\n\nafter\n')
  // It is found by its text, which is typeset meanwhile.
  await expect.poll(() => editor.view.dom.querySelector('.katex')).not.toBeNull()
  await page.elementLocator(editor.view.dom.querySelector('.md-formula-block')!).click()
  await expect.poll(() => document.activeElement?.className).toBe('md-formula-source')
  // Nothing was changed since the field opened, so Escape keeps `x^2`. The caret goes behind the
  // block, to the start of the next paragraph, which is why `!` stands before `after`.
  await keyboard('{Escape}!')
  expect(editor.markdown()).toBe('$$\nx^2\n$$\n\n!after\n')
})

test('links open with Ctrl while one writes, and images of a proposed text are links, too', async () => {
  // The spy keeps real windows from opening and records the address, target and features of each
  // call.
  const open = vi.spyOn(window, 'open').mockReturnValue(null)
  // The test's own modules have filled it.
  performance.setResourceTimingBufferSize(10_000)
  const defaultValue = 'A [plan](https://a.example/plan) and ![a sketch](https://a.example/sketch.png)'
  const editor = await openEditor({ defaultValue, imagesAsLinks: true })
  // Before anyone writes, a plain click follows the link. The second round shows that the first
  // click did not switch the text to writing.
  for (const times of [1, 2]) {
    await page.getByText('plan').click()
    expect(open).toHaveBeenCalledTimes(times)
  }
  open.mockClear()
  // This click puts the caret into the text. From then on a plain click on a link just places the
  // caret, and Ctrl is needed to open it.
  await page.getByText('and').click()
  await page.getByText('plan').click()
  expect(open).not.toHaveBeenCalled()
  await page.getByText('plan').click({ modifiers: ['Control'] })
  expect(open).toHaveBeenLastCalledWith('https://a.example/plan', '_blank', 'noopener')
  await page.getByText('a sketch').click({ modifiers: ['Control'] })
  expect(open).toHaveBeenLastCalledWith('https://a.example/sketch.png', '_blank', 'noopener')
  expect(editor.markdown()).toBe(`${defaultValue}\n`)

  await editor.select('plan', { caret: true })
  // Alt+F10 and Enter reach the link without the mouse. This is the third call since `mockClear`,
  // after the two clicks with Ctrl.
  await keyboard('{Alt>}{F10}{/Alt}{Enter}!')
  expect(open).toHaveBeenCalledTimes(3)
  expect(open).toHaveBeenLastCalledWith('https://a.example/plan', '_blank', 'noopener')
  await expect.poll(editor.markdown).toContain('!')
  // No entry means that the image was not requested, since as a link it needs no loading. A full
  // timing buffer would drop new entries and let this pass for the wrong reason, hence the larger
  // size above.
  expect(performance.getEntriesByName('https://a.example/sketch.png')).toEqual([])
})

test('what was written reads back the same', async () => {
  const written = [
    '# A **bold** start',
    '* [ ] &#x20;\n* [x] done\n\n  more',
    '1. one\n2. two\n   * deep',
    '| a | b |\n| :- | -: |\n| *c* | d \\| e |',
    'It costs $5 or $6, ~5 days; a $$x^2$$ and [a link](https://tavrin.example "title")',
    '$$\n\\sum x\n$$',
    '```ts\nconst a = 1\n```',
  ].join('\n\n')
  const { markdown, handle } = await openEditor({ defaultValue: written })
  // The first output may differ from `written`, as `~5` becomes `\~5`. What has to hold is that
  // the serializer's own output reads back to exactly the same string, so stored texts don't
  // change each time they are opened.
  const first = markdown()
  handle.setMarkdown(first)
  expect(markdown()).toBe(first)
  expect(first).toContain('* [ ] &#x20;')
  expect(first).toContain('$5 or $6, \\~5 days; a $$x^2$$')
})

test('a burst of typing is reported once, and at once when the text is left', async () => {
  const onChange = vi.fn<(markdown: string) => void>()
  const editor = await openEditor({ defaultValue: 'a', onChange })
  await editor.moveToEnd()
  // The transactions run in one synchronous loop, so no timer can fire between them. Four changes
  // must lead to one report with the final text.
  for (const letter of 'bcde') editor.view.dispatch(editor.view.state.tr.insertText(letter))
  expect(onChange).not.toHaveBeenCalled()
  await expect.poll(() => onChange.mock.calls).toEqual([['abcde\n']])
  await keyboard('f')
  // Leaving the text must not wait for the delay: the report is expected right after `blur`,
  // without polling.
  editor.view.dom.blur()
  expect(onChange).toHaveBeenLastCalledWith('abcdef\n')
  // Back as it was last reported, there is nothing to tell.
  await editor.moveToEnd()
  editor.view.dispatch(editor.view.state.tr.insertText('g'))
  const { from } = editor.view.state.selection
  editor.view.dispatch(editor.view.state.tr.delete(from - 1, from))
  // A report would come late, so the count means something only after a wait. It stays at two: the
  // burst and the blur.
  await new Promise((resolve) => setTimeout(resolve, 300))
  expect(onChange).toHaveBeenCalledTimes(2)
  await keyboard('h')
  // Unmounting while `h` is still unreported must hand it over; otherwise the last keys before
  // leaving a page would be lost.
  await editor.screen.unmount()
  expect(onChange).toHaveBeenLastCalledWith('abcdefh\n')
})

test('the whole text is replaced in one step that can be undone', async () => {
  const editor = await openEditor({ defaultValue: 'before' })
  await editor.moveToEnd()
  await keyboard(' me')
  editor.handle.setMarkdown('# After')
  expect(editor.markdown()).toBe('# After\n')
  // One undo brings back the typed text as well as the old paragraph, so the replacement is a
  // single step, separate from the typing before it.
  await keyboard('{Control>}z{/Control}')
  expect(editor.markdown()).toBe('before me\n')
  // `defaultValue` counts at the start only. A later change of it must not overwrite what was
  // written.
  await editor.change({ defaultValue: 'something else' })
  expect(editor.markdown()).toBe('before me\n')
})

test('an empty text says what belongs there, in the language of the moment', async () => {
  const { change, view } = await openEditor({ placeholder: 'Write a "note"' })
  // The placeholder is drawn by CSS, so it is read from the computed `content`, which comes as a
  // quoted string with inner quotes escaped. The text has to be escaped on its way into the style,
  // or a `"` in it would end the string early.
  const shown = () => getComputedStyle(view.dom.querySelector('.md-placeholder')!, '::before').content
  expect(shown()).toBe(String.raw`"Write a \"note\""`)
  // The same view is read again afterwards, so the new placeholder has to arrive without the
  // editor being made anew.
  await change({ placeholder: 'Viết ghi chú' })
  expect(shown()).toBe('"Viết ghi chú"')
})

test('Vietnamese is composed letter by letter, also as the last word of an item', async () => {
  const editor = await openEditor({ defaultValue: '- Xin' })
  await editor.moveToEnd()
  await keyboard(' ')
  // The DevTools protocol sends real composition input, which plain key presses don't. Each call
  // replaces the composed text so far, from `c` to `chào`, and `insertText` then commits it. A
  // redraw of the item in between would break the composition or double letters.
  const { send } = cdp() as { send: (method: string, parameters: object) => Promise<void> }
  for (const text of ['c', 'ch', 'cha', 'chao', 'chào']) {
    await send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length })
  }
  await send('Input.insertText', { text: 'chào' })
  await keyboard('{Enter}bạn')
  expect(editor.markdown()).toBe('* Xin chào\n* bạn\n')
})

test('the selection is told as a piece of its block', async () => {
  const onTextSelectionChange = vi.fn<(selection: unknown) => void>()
  const editor = await openEditor({ defaultValue: 'abc\n\n```\ncode\n```\n\nlast', onTextSelectionChange })
  await editor.select('ab', { caret: true })
  // Offsets count from the start of the block: the caret behind `ab` in `abc` is at 2, and equal
  // ends mean that nothing is selected.
  expect(onTextSelectionChange).toHaveBeenLastCalledWith({ text: 'abc', start: 2, end: 2 })
  // Replaces the range from 1 up to 3, which is `bc`, in the block with the caret, so `abc`
  // becomes `axyz`.
  editor.handle.replaceText(1, 3, 'xyz')
  expect(editor.markdown()).toMatch(/^axyz\n/)
  await editor.select('code')
  // A code block is not offered as text, so the listener gets `null` instead of a piece.
  expect(onTextSelectionChange).toHaveBeenLastCalledWith(null)
})

test('the toolbar formats the selection, and asks for the address of a link', async () => {
  // The floating toolbar is off, so that a button name such as Bold matches one element and not
  // two.
  const editor = await openEditor({ defaultValue: 'read the plan', toolbar: true, selectionToolbar: false })
  await editor.select('plan')
  await page.getByRole('button', { name: 'Bold' }).click()
  expect(editor.markdown()).toBe('read the **plan**\n')
  await page.getByRole('button', { name: 'Bold' }).click()
  // `exact` is needed because names otherwise match by part, and other names could contain this
  // word.
  await page.getByRole('button', { name: 'Link', exact: true }).click()
  await page.getByRole('textbox', { name: 'Link URL' }).fill('tavrin.example/plan')
  // Writing goes on while the dialog is still fading away.
  await keyboard('{Enter} now')
  await expect.poll(editor.markdown).toBe('read the [plan](https://tavrin.example/plan) now\n')
  await page.getByRole('button', { name: 'Divider' }).click()
  await keyboard('next')
  await page.getByRole('button', { name: 'Numbered list' }).click()
  expect(editor.markdown()).toBe('read the [plan](https://tavrin.example/plan) now\n\n***\n\n1. next\n')
})

test('a toolbar floats above a selection and goes with it', async () => {
  const editor = await openEditor({ defaultValue: 'one two' })
  const toolbar = page.getByRole('toolbar', { name: 'Formatting' })
  await editor.select('two')
  await expect.element(toolbar).toBeVisible()
  expect(toolbar.getByRole('button').elements()).toHaveLength(5)
  // Moves the editor partly out of the window on the left. A toolbar placed purely by the
  // selection would leave the window too; it has to stop between 0 and 16 pixels from the edge.
  editor.screen.container.style.marginInlineStart = '-72px'
  await editor.select('one')
  await expect.poll(() => toolbar.element().getBoundingClientRect().left).toBeLessThan(16)
  expect(toolbar.element().getBoundingClientRect().left).toBeGreaterThan(0)
  await editor.moveToEnd()
  await expect.element(toolbar).not.toBeInTheDocument()
  await editor.select('two')
  await expect.element(toolbar).toBeVisible()
  // The selection still stands here, so it is the change to read only that must take the toolbar
  // away.
  await editor.change({ readOnly: true })
  await expect.element(toolbar).not.toBeInTheDocument()
  expect(editor.view.editable).toBe(false)
})

test('highlights follow the text across marks and paragraphs', async () => {
  // The offsets refer to the second argument, the bare text with marks and paragraph breaks left
  // out. Range 0 to 4 of `abcde` is `abcd`, which is drawn in four pieces because marks and the
  // paragraph end divide it.
  const getHighlights = vi.fn<(markdown: string, text: string) => { start: number; end: number }[]>(() => [
    { start: 0, end: 4 },
  ])
  const editor = await openEditor({ defaultValue: 'a**b**c\n\nde', getHighlights })
  const marked = () => [...editor.view.dom.querySelectorAll('[data-text-highlight]')].map((node) => node.textContent)
  await expect.poll(marked).toEqual(['a', 'b', 'c', 'd'])
  expect(getHighlights).toHaveBeenLastCalledWith('a**b**c\n\nde\n', 'abcde')
  const calls = getHighlights.mock.calls.length
  await editor.select('de')
  // Moving the selection leaves the text as it is, so the highlights must not be computed again.
  expect(getHighlights).toHaveBeenCalledTimes(calls)
  await editor.change({ getHighlights: undefined })
  expect(marked()).toEqual([])
})

test('a long text is drawn where it is written in, and selected across its pieces', async () => {
  const lines = Array.from({ length: 400 }, (_, index) => `line ${index}.`)
  const editor = await openEditor({ defaultValue: lines.join('\n\n') })
  // `contentVisibilityAuto` makes the check also report blocks that the browser skips through
  // `content-visibility: auto`. They stay in the DOM, which is why they can be selected and found
  // by index.
  const isDrawn = (index: number) => editor.view.dom.children[index]!.checkVisibility({ contentVisibilityAuto: true })
  await editor.select('line 40.', { caret: true })
  await expect.poll(() => isDrawn(240)).toBe(false)
  await keyboard(`{Home}{Shift>}${'{ArrowDown}'.repeat(20)}{/Shift}joined `)
  await editor.select('line 240.', { caret: true })
  await keyboard('{Enter}new')
  // The later place is changed first, so index 40 still fits. There, 21 lines, 40 to 60, give way
  // to one.
  lines.splice(241, 0, 'new')
  lines.splice(40, 21, 'joined line 60.')
  expect(editor.markdown()).toBe(`${lines.join('\n\n')}\n`)
})

test('text that would hold up the page stays as it is while one writes around it', async () => {
  // Two costly kinds of text: 5000 nested levels of quote and list, and a table of 300 columns
  // whose 100 short rows would be filled up to 30,000 cells.
  const deep = `${'>- '.repeat(5000)}x`
  const table = `${'|a'.repeat(300)}\n${'|-'.repeat(300)}\n${'b\n'.repeat(100)}`.trim()
  const editor = await openEditor({ defaultValue: `- one\n\n${deep}\n\n- two *now*\n\n${table}\n\nend` })
  await editor.moveToEnd()
  await keyboard('ing')
  // The neighbours are read and rewritten, as `- one` becoming `* one` shows, while both costly
  // pieces come back character for character.
  expect(editor.markdown()).toBe(`* one\n\n${deep}\n\n* two *now*\n\n${table}\n\nending\n`)
})

test('a text of a thousand lists is read in parts, and keeps the links whose addresses stand elsewhere', async () => {
  const lists = Array.from({ length: 1100 }, (_, index) => `## ${index}\n\n* fix **one**\n\n`).join('')
  const editor = await openEditor({ defaultValue: `${lists}[two](https://a.example)` })
  const written = () => [...editor.view.dom.querySelectorAll('[data-as-written]')].map((node) => node.textContent)
  // Nothing is left as raw text here: an inline link carries its own address, so a part can be
  // read without the others.
  expect(written()).toEqual([])
  expect(editor.markdown()).toBe(`${lists}[two](https://a.example)\n`)

  // The address now stands in another paragraph than the link. Reading the parts separately could
  // lose that connection, so the two paragraphs concerned are kept as written and come back
  // unchanged.
  const referring = `${lists}see [two]\n\n[two]: https://a.example`
  editor.handle.setMarkdown(referring)
  expect(written()).toEqual(['see [two]', '[two]: https://a.example'])
  expect(editor.markdown()).toBe(`${referring}\n`)
})
