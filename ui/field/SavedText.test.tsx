/*
 * Tests the title input and the Markdown editor that save by themselves, in a real browser with
 * real focus and keys. Mocked `onSave` functions stand for the service, and their call lists show
 * what was sent, in which order and how often. Most tests leave `value` as it is after a save, so
 * the field has to remember what it has sent. The later tests cover what happens when a field goes
 * with unsaved text, a colleague's changes, and the timing of autosaves.
 */
import { useState } from 'react'
import { setupI18n } from '@lingui/core'
import { I18nProvider } from '@lingui/react'
import { expect, onTestFinished, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { LoadingContext } from '../errorText.ts'
import { compose, endComposition } from '../kit/compose.ts'
import { SavedMarkdown } from './SavedMarkdown.tsx'
import { SavedTextInput } from './SavedTextInput.tsx'
import type { SaveText } from './TextSaver.ts'

const title = page.getByRole('textbox', { name: 'Title' })
const away = page.getByRole('button', { name: 'Away' })
/**
 * Somewhere to put the focus, so that a click on it leaves the field.
 */
const Away = () => <button>Away</button>
/**
 * Accepts every text; a test can queue a `...Once` answer, which is used up before this one.
 */
const saved = () => vi.fn<SaveText>().mockResolvedValue(undefined)

test('a title saves what was typed, once, and nothing that was not', async () => {
  const onSave = saved()
  const field = (value: string) => (
    <>
      <SavedTextInput label="Title" required value={value} onSave={onSave} />
      <Away />
    </>
  )
  const screen = await render(field('Plan'))
  // A colleague renames it while the user merely stands in it.
  await title.click()
  // The field has the focus but no typed text, so the new name is taken over, and leaving must not
  // send the old 'Plan'.
  await screen.rerender(field('Roadmap'))
  await away.click()
  await expect.element(title).toHaveValue('Roadmap')
  // Spaces alone trim to nothing, which `required` rules out, and 'Roadmap ' trims to the stored
  // name. Both go back to 'Roadmap' without a save.
  for (const text of ['   ', 'Roadmap ']) {
    await userEvent.fill(title, text)
    await away.click()
    await expect.element(title).toHaveValue('Roadmap')
  }
  // Escape drops the text and moves the focus on; the blur that follows must not save it after
  // all.
  await userEvent.fill(title, 'Other')
  await userEvent.keyboard('{Escape}')
  await expect.element(away).toHaveFocus()
  await expect.element(title).toHaveValue('Roadmap')
  expect(onSave).not.toHaveBeenCalled()

  await userEvent.fill(title, ' Kế hoạch ')
  await userEvent.keyboard('{Enter}')
  // Enter also moves the focus away, and still there is one save, with the trimmed text.
  expect(onSave.mock.calls).toEqual([['Kế hoạch']])
  await expect.element(away).toHaveFocus()
  await expect.element(title).toHaveValue('Kế hoạch')
  // Back to 'Roadmap' is a name the field has shown before; it has to be taken over like any other
  // new one.
  await screen.rerender(field('Kế hoạch 2026'))
  await expect.element(title).toHaveValue('Kế hoạch 2026')
  await screen.rerender(field('Roadmap'))
  await expect.element(title).toHaveValue('Roadmap')
})

// The 3000 px put the notes far below the title. Enter moves the focus there, past the button,
// without scrolling, and the first typed text brings the notes into view.
test('who leaves a title by Enter stays there until they write in the next text', async () => {
  await render(
    <>
      <SavedTextInput label="Title" value="Plan" onSave={saved()} />
      <Away />
      <div style={{ height: 3000 }} />
      <textarea aria-label="Notes" defaultValue="Call" />
    </>,
  )
  const notes = page.getByRole('textbox', { name: 'Notes' })
  await title.click()
  await userEvent.keyboard('{Enter}')
  await expect.element(notes).toHaveFocus()
  await expect.element(title).toBeInViewport()
  await userEvent.keyboard(' Bo')
  // The caret was placed after 'Call', so ' Bo' is added and doesn't land in front.
  await expect.element(notes).toHaveValue('Call Bo')
  await expect.element(notes).toBeInViewport()
})

// The box isn't editable here and has just the role and a tab stop, which must be enough to be
// chosen over the button before it.
test('an editor that is loading is the next text, too', async () => {
  await render(
    <>
      <SavedTextInput label="Title" value="Plan" onSave={saved()} />
      <Away />
      <div role="textbox" tabIndex={0} aria-label="Notes" />
    </>,
  )
  await title.click()
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByRole('textbox', { name: 'Notes' })).toHaveFocus()
})

/**
 * The name is printed in front of the button, so a longer one pushes the button aside as soon as
 * it is saved.
 */
function NamedRecord({ onPress }: { onPress: () => void }) {
  const [name, setName] = useState('Plan')
  return (
    <>
      <SavedTextInput label="Title" value={name} onSave={setName} />
      <span>{name}</span>
      <button type="button" onClick={onPress}>
        Share
      </button>
    </>
  )
}

// Pressing the mouse leaves the field, which saves and moves the button before the mouse is let
// go. The click must still count, and count once.
test('a button that moves as the field is left and saved still takes the press', async () => {
  const press = vi.fn()
  await render(<NamedRecord onPress={press} />)
  await userEvent.fill(title, 'Plan of all that is to come this year')
  await page.getByRole('button', { name: 'Share' }).click()
  expect(press).toHaveBeenCalledOnce()
  await expect.element(page.getByText('Plan of all that')).toBeVisible()
})

// The first Enter comes while 'Họp' is still being composed and belongs to the input method; the
// second one, after the word has ended, saves.
test('an Enter that ends a word of an input method stays in the field', async () => {
  const onSave = saved()
  await render(<SavedTextInput label="Title" value="" onSave={onSave} />)
  await title.click()
  await compose('Họp')
  await userEvent.keyboard('{Enter}')
  await expect.element(title).toHaveFocus()
  await endComposition('Họp')
  await userEvent.keyboard('{Enter}')
  expect(onSave.mock.calls).toEqual([['Họp']])
})

// `value` stays 'Plan' throughout. 'Roadmap' is refused, stays in the field, and goes out again
// when the field is merely entered and left.
test('a refused title stays and is sent again, and one changed back during a save is restored', async () => {
  const onSave = saved().mockRejectedValueOnce(new Error('refused'))
  await render(
    <>
      <SavedTextInput label="Title" value="Plan" onSave={onSave} />
      <Away />
    </>,
  )
  await userEvent.fill(title, 'Roadmap')
  await away.click()
  await expect.element(title).toHaveValue('Roadmap')
  let accept = () => {}
  // The second save is held open until `accept` is called; the promise hands over `done` at once,
  // when it is made.
  onSave.mockReturnValueOnce(new Promise<void>((done) => (accept = done)))
  await title.click()
  await away.click()
  // 'Plan' equals `value`, but the save under way would store 'Roadmap'. So it has to be sent as
  // well, and not before the first save is over: until then there are two calls.
  await userEvent.fill(title, 'Plan')
  await away.click()
  expect(onSave.mock.calls).toEqual([['Roadmap'], ['Roadmap']])
  accept()
  await expect.poll(() => onSave.mock.calls.at(-1)).toEqual(['Plan'])
})

// `mayPass` decides what is tried again: 'cut off' may pass, 'refused' may not.
test('typed text is saved when its field goes, also at a second try, and when the page goes', async () => {
  const onSave = saved()
  const field = () => (
    <LoadingContext value={{ mayPass: (error) => (error as Error).message === 'cut off' }}>
      <SavedTextInput label="Title" value="Plan" onSave={onSave} />
    </LoadingContext>
  )
  const screen = await render(field())
  await userEvent.fill(title, 'Roadmap')
  let isSentAtOnce = false
  onSave.mockImplementationOnce(() => void (isSentAtOnce = true))
  window.dispatchEvent(new Event('pagehide'))
  // Checked right after the event, without waiting, as a page that is going away may not run
  // anything later.
  expect(isSentAtOnce).toBe(true)
  await userEvent.fill(title, 'Goals')
  // Only `setTimeout` is faked, so promises still settle by themselves while the wait between
  // tries is skipped.
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  onSave.mockRejectedValueOnce(new Error('cut off'))
  await screen.unmount()
  expect(onSave.mock.calls).toEqual([['Roadmap'], ['Goals']])
  await vi.advanceTimersByTimeAsync(100_000)
  // After 'Roadmap' there are two calls with 'Goals': the failed one at unmounting and one more
  // try, which succeeds and ends the matter.
  expect(onSave.mock.calls.slice(1)).toEqual([['Goals'], ['Goals']])

  const offline = await render(field())
  await userEvent.fill(title, 'Plans')
  onSave.mockRejectedValueOnce(new Error('cut off'))
  await offline.unmount()
  // The clock isn't moved here, so it is the `online` event that brings the second try forward.
  window.dispatchEvent(new Event('online'))
  await expect.poll(() => onSave.mock.calls.slice(3)).toEqual([['Plans'], ['Plans']])

  const other = await render(field())
  await userEvent.fill(title, 'Forbidden')
  onSave.mockRejectedValue(new Error('refused'))
  await other.unmount()
  await vi.advanceTimersByTimeAsync(100_000)
  // Five calls came before: one 'Roadmap', two 'Goals', two 'Plans'. 'Forbidden' is the sixth and
  // stays alone, however much time passes.
  expect(onSave.mock.calls.slice(5)).toEqual([['Forbidden']])
})

const i18n = setupI18n({ locale: 'en', messages: { en: {} } })

/**
 * Saving doesn't change `value` here; a new stored text comes by Replace alone. Remove unmounts
 * the editor but leaves the buttons.
 */
function Description({ onSave, initial = 'Fixed *words*' }: { onSave: SaveText; initial?: string }) {
  const [value, setValue] = useState(initial)
  const [shown, setShown] = useState(true)
  return (
    <I18nProvider i18n={i18n}>
      {shown && <SavedMarkdown value={value} onSave={onSave} aria-label="Description" />}
      <Away />
      <button onClick={() => setValue('From a colleague')}>Replace</button>
      <button onClick={() => setShown(false)}>Remove</button>
    </I18nProvider>
  )
}

/**
 * Looked up anew at each call, so an editor that has been replaced isn't held on to. It needs the
 * editor on the page, hence `editorReady` first, which in turn needs a text that isn't empty.
 */
const text = () => page.elementLocator(document.querySelector('[contenteditable]')!)
const editorReady = () => expect.poll(() => document.querySelector('[contenteditable]')?.textContent).toBeTruthy()

test('a description is saved when it is left or removed, only when it was changed, and takes over a newer one', async () => {
  const onSave = saved()
  await render(<Description onSave={onSave} />)
  await editorReady()
  // Entering and leaving without typing saves nothing, even though the text has passed through the
  // editor with its Markdown marks.
  await text().click()
  await away.click()
  await page.getByRole('button', { name: 'Replace' }).click()
  await expect.element(text()).toHaveTextContent('From a colleague')
  await text().click()
  await away.click()
  expect(onSave).not.toHaveBeenCalled()

  await text().click()
  await userEvent.keyboard('{Control>}{End}{/Control}!')
  await away.click()
  expect(onSave.mock.calls).toEqual([['From a colleague!']])
  await text().click()
  await userEvent.keyboard('{Control>}{End}{/Control}?')
  // A click from script doesn't move the focus, so the editor isn't left first and the text has to
  // be saved by its removal.
  document.querySelectorAll('button').forEach((button) => button.textContent === 'Remove' && button.click())
  await expect.poll(() => onSave.mock.calls.at(-1)).toEqual(['From a colleague!?'])
  // Two saves for two changes: going away must not send the same text twice.
  expect(onSave).toHaveBeenCalledTimes(2)
})

test('a note saves a while after the last key, and holds its place while it does', async () => {
  let pressedAt = 0
  const pauses: number[] = []
  // Notes how long after the last key each save comes.
  const onSave = vi.fn<SaveText>(async () => void pauses.push(performance.now() - pressedAt))
  await render(
    <I18nProvider i18n={i18n}>
      <SavedMarkdown value="Notes" onSave={onSave} autosaveDelay={1000} />
    </I18nProvider>,
  )
  await editorReady()
  text()
    .element()
    .addEventListener('keydown', () => (pressedAt = performance.now()))
  await text().click()
  await userEvent.keyboard('{Control>}{End}{/Control}')
  // Three keys, 400 ms apart, each start the wait of 1000 ms again. The editor reports a change
  // 200 ms after the key, so the timer itself runs for the remaining 800 ms.
  for (const letter of ' of') {
    await userEvent.keyboard(letter)
    await new Promise((done) => setTimeout(done, 400))
  }
  await expect.poll(() => onSave.mock.calls.at(-1)).toEqual(['Notes of'])
  // Typed without a click, so it lands at the end only if the save before it left the caret alone.
  await userEvent.keyboard(' today')
  await expect.poll(() => onSave.mock.calls.at(-1)).toEqual(['Notes of today'])
  // On a busy machine two keys may be so far apart that a save between them is right.
  expect(Math.min(...pauses)).toBeGreaterThan(990)
})

// `stored` is the service's record, which `readStored` and `onSave` share, while `value` stays
// 'Notes'. So the editor can learn of the colleague's text only by reading it.
test('a note that a colleague writes over as its field goes is saved again', async () => {
  let stored = 'Notes'
  const screen = await render(
    <I18nProvider i18n={i18n}>
      <SavedMarkdown
        value="Notes"
        readStored={async () => stored}
        onSave={(next) => void (stored = next)}
        autosaveDelay={250}
      />
    </I18nProvider>,
  )
  await editorReady()
  await text().click()
  await userEvent.keyboard('{Control>}{End}{/Control} mine')
  await expect.poll(() => stored).toBe('Notes mine')
  // The colleague's text replaces the saved one and lacks ' mine'. Nothing more is typed, yet the
  // unmounted field has to notice the loss and store both changes: ' mine' in the first line and
  // 'Theirs' below it.
  stored = 'Notes\n\nTheirs'
  await screen.unmount()
  await expect.poll(() => stored).toBe('Notes mine\n\nTheirs')
})
