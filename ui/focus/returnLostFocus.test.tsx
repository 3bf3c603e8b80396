import { useEffect } from 'react'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { Dialog, DialogPopup, DialogTitle } from '../dialog/Dialog.tsx'
import { returnLostFocus } from './returnLostFocus.ts'

interface NotesProps {
  open?: string[]
  done?: string[]
  state?: 'busy' | 'loading'
  edited?: string
  asksAbout?: string
}

function Notes({ open = ['Ink', 'Paper', 'Stamps'], done = ['Tape'], state, edited, asksAbout }: NotesProps) {
  useEffect(returnLostFocus, [])
  const renderNote = (name: string) => (
    <li key={name}>
      {name === edited ? (
        // oxlint-disable-next-line jsx-a11y/no-autofocus -- as in the client
        <input autoFocus aria-label="Text" />
      ) : (
        <>
          <a href={`#${name}`}>{name}</a>
          <button type="button" aria-label="Edit" disabled={state === 'busy'} />
          <button type="button" aria-label={`Remove ${name}`} />
        </>
      )}
    </li>
  )
  return (
    <main tabIndex={-1}>
      <input aria-label="Search" />
      <section>
        <button type="button">Add</button>
        {state === 'loading' ? <p role="status">Loading</p> : <ul>{open.map(renderNote)}</ul>}
      </section>
      <ul>{done.map(renderNote)}</ul>
      <Dialog open={asksAbout !== undefined}>
        <DialogPopup finalFocus={false}>
          <DialogTitle>Remove {asksAbout}?</DialogTitle>
          <button type="button">Yes</button>
        </DialogPopup>
      </Dialog>
    </main>
  )
}

/** What the focused control is called, and in which note. */
function focused(): string {
  const { activeElement } = document
  const note = activeElement?.closest('li')?.querySelector('a')?.textContent
  return [note, activeElement?.getAttribute('aria-label') ?? activeElement?.textContent].join(' ')
}

/** Leads there by keyboard. */
async function tabTo(control: string) {
  document.querySelector('input')!.focus()
  while (focused() !== control) await userEvent.tab()
}

test.each<[what: string, from: string, changes: NotesProps[], to: string]>([
  ['is busy', 'Paper Edit', [{ state: 'busy' }, {}], 'Paper Edit'],
  ['is read again with its list', 'Paper Edit', [{ state: 'loading' }, {}], 'Paper Edit'],
  ['moves in its list', 'Paper Edit', [{ open: ['Ink', 'Stamps', 'Paper'] }], 'Paper Edit'],
  ['moves to another list', 'Paper Edit', [{ open: ['Ink', 'Stamps'], done: ['Tape', 'Paper'] }], 'Paper Edit'],
  ['is removed', 'Paper Remove Paper', [{ open: ['Ink', 'Stamps'] }], 'Stamps Remove Stamps'],
  ['is removed as the last', 'Stamps Edit', [{ open: ['Ink', 'Paper'] }], 'Paper Edit'],
  ['was the only one', 'Ink Remove Ink', [{ open: ['Ink'] }, { open: [] }], ' Add'],
  ['was edited in its place', 'Paper Edit', [{ edited: 'Paper' }, {}], 'Paper Edit'],
  [
    'is removed behind a dialog',
    'Paper Remove Paper',
    [{ asksAbout: 'Paper' }, { asksAbout: 'Paper', open: ['Ink', 'Stamps'] }, { open: ['Ink', 'Stamps'] }],
    'Stamps Remove Stamps',
  ],
])('the keyboard’s place isn’t lost when what has it %s', async (_, from, changes, to) => {
  const { rerender } = await render(<Notes />)
  await tabTo(from)
  for (const change of changes) {
    await rerender(<Notes {...change} />)
    if (change.state) await expect.poll(() => document.activeElement).toBe(document.body)
    if (change.edited) await expect.poll(focused).toBe(' Text')
    if (change.asksAbout) await expect.element(page.getByRole('dialog')).toBeVisible()
  }
  await expect.poll(focused).toBe(to)
})

test('who has gone elsewhere meanwhile is left alone', async () => {
  const { rerender } = await render(<Notes />)
  await tabTo('Paper Edit')
  await rerender(<Notes state="busy" />)
  await expect.poll(() => document.activeElement).toBe(document.body)
  await userEvent.click(page.getByRole('textbox', { name: 'Search' }))
  await rerender(<Notes />)
  await expect.element(page.getByRole('button', { name: 'Edit' }).first()).toBeEnabled()
  await expect.element(page.getByRole('textbox', { name: 'Search' })).toHaveFocus()
})
