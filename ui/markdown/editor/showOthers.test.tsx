/*
 * Tests what becomes of the user's caret and undo history when somebody else's version of the text
 * is shown. Each test types at a document position, hands the others' markdown to the editor, and
 * then undoes or types once more: a "?" that lands in the right place proves where the caret was.
 */
import { redo, undo } from '@milkdown/prose/history'
import { TextSelection } from '@milkdown/prose/state'
import { expect, test } from 'vitest'
import { openEditor } from '../testEditor.tsx'

async function openText(markdown: string) {
  const { view, handle } = await openEditor({ defaultValue: markdown })
  /** Each time as a step of its own. */
  const write = (text: string, position: number) => {
    view.dispatch(view.state.tr.setSelection(TextSelection.create(view.state.doc, position)))
    // History joins changes that follow each other quickly. The time is set ahead by a second for
    // each position in the document, so 10 s for "One" and "Two" and 15 s once " mine" is in: as
    // the text grows, each write becomes a step of its own.
    view.dispatch(view.state.tr.insertText(text).setTime(Date.now() + view.state.doc.content.size * 1000))
  }
  const take = (command: typeof undo) => {
    command(view.state, view.dispatch)
    return handle.getMarkdown().trim()
  }
  return { view, handle, write, undo: () => take(undo), redo: () => take(redo) }
}

/** The editor puts its selection into the page some time after it has got the focus. */
const selectionShown = () => new Promise((resolve) => setTimeout(resolve, 250))

test('undo takes back one’s own words, and never those of others', async () => {
  const editor = await openText('One\n\nTwo')
  editor.write(' mine', 4)
  editor.handle.showMarkdown('One mine\n\nTwo theirs\n\nThree')
  expect(editor.undo()).toBe('One\n\nTwo theirs\n\nThree')
  // Nothing of one's own is left to undo, and the others' step isn't in the history.
  expect(editor.undo()).toBe('One\n\nTwo theirs\n\nThree')
  expect(editor.redo()).toBe('One mine\n\nTwo theirs\n\nThree')
})

test.each([
  ['inside it', 'One my very own'],
  ['in its place', 'One theirs'],
])('undo leaves what others have written %s', async (_, theirs) => {
  const editor = await openText('One')
  editor.write(' my own', 4)
  editor.handle.showMarkdown(theirs)
  expect(editor.undo()).toBe(theirs)
  // Later words can still be undone, alone.
  editor.write('!', 2)
  expect(editor.undo()).toBe(theirs)
})

test('the caret stays where it is while others write above and below it', async () => {
  const editor = await openText('One\n\n* Two\n* Three\n\nFour')
  // The paragraph takes up 0 to 5, then list, item and its paragraph open, so "Two" runs from 8 to
  // 11 and this is its end.
  editor.write('!', 11)
  editor.handle.showMarkdown('One more\n\n* Two!\n* Three more\n\nFour more')
  editor.view.dispatch(editor.view.state.tr.insertText('?'))
  expect(editor.handle.getMarkdown().trim()).toBe('One more\n\n* Two!?\n* Three more\n\nFour more')
})

test('the caret stays in a block that others turn into another', async () => {
  const editor = await openText('One\n\n* [ ] Two\n\nThree')
  editor.view.focus()
  editor.write('!', 4)
  editor.handle.showMarkdown('# One! more\n\n* [ ] Two\n\nThree')
  editor.view.dispatch(editor.view.state.tr.insertText('?'))
  expect(editor.handle.getMarkdown().trim()).toBe('# One!? more\n\n* [ ] Two\n\nThree')
  // The heading now has 10 letters and ends at 12; "Two" runs from 15 to 18.
  editor.write('!', 18)
  editor.handle.showMarkdown('# One!? more\n\n* [x] Two!\n\nThree')
  editor.view.dispatch(editor.view.state.tr.insertText('?'))
  expect(editor.handle.getMarkdown().trim()).toBe('# One!? more\n\n* [x] Two!?\n\nThree')
  editor.write('!', 6)
  editor.handle.showMarkdown('> One!?! more\n\n* [x] Two!?\n\nThree')
  editor.view.dispatch(editor.view.state.tr.insertText('?'))
  expect(editor.handle.getMarkdown().trim()).toBe('> One!?!? more\n\n* [x] Two!?\n\nThree')
})

test.each([
  ['* One two', 'One'],
  ['One', '* One two'],
])('“%s” becomes “%s” with the caret in it', async (before, after) => {
  const editor = await openText(before)
  // Both are the start of the text: in a list three nodes open before it, in a paragraph one.
  editor.write('!', before.startsWith('*') ? 3 : 1)
  editor.handle.showMarkdown(after.replace('One', '!One'))
  editor.view.dispatch(editor.view.state.tr.insertText('?'))
  expect(editor.handle.getMarkdown().trim()).toBe(after.replace('One', '!?One'))
})

test('a key that has just moved the caret counts, however soon others write', async () => {
  const editor = await openText('One\n\nTwo')
  editor.view.focus()
  editor.write('!', 4)
  await selectionShown()
  // This moves only the page's selection; the browser tells of it later, after the next line has
  // run.
  getSelection()!.modify('move', 'backward', 'character')
  editor.handle.showMarkdown('One!\n\nTwo more')
  editor.view.dispatch(editor.view.state.tr.insertText('?'))
  expect(editor.handle.getMarkdown().trim()).toBe('One?!\n\nTwo more')
})

test('who has just typed a blank goes on in their own paragraph when others write the next one', async () => {
  const editor = await openText('One')
  editor.view.focus()
  editor.write(' mine. ', 4)
  // Their markdown lacks the blank after "mine.", yet "More" has to follow one.
  editor.handle.showMarkdown('One mine.\n\nTheirs.')
  editor.view.dispatch(editor.view.state.tr.insertText('More'))
  expect(editor.handle.getMarkdown().trim()).toBe('One mine. More\n\nTheirs.')
})
