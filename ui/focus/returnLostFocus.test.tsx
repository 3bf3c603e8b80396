/*
 * Takes the focus away from controls by disabling, replacing, moving or removing them, and checks
 * where the keyboard goes on. Small components install returnLostFocus in an effect, and a test
 * brings about the loss by giving the mounted component new props or, in Members, by resolving a
 * promise. As the effect runs once per mount, the places it remembers outlast these renders. The
 * focus comes back in a timeout after the change, so the checks of it wait and don't read it just
 * once.
 */
import { useEffect, useState } from 'react'
import { expect, onTestFinished, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { Button } from '../button/Button.tsx'
import { Dialog, DialogPopup, DialogTitle, DialogTrigger } from '../dialog/Dialog.tsx'
import { LoadingState } from '../state/LoadingState.tsx'
import { UnseenText } from '../text/UnseenText.tsx'
import { moveAmongItems } from './moveAmongItems.ts'
import { returnLostFocus } from './returnLostFocus.ts'

/**
 * `busy` disables Edit in both lists, while `loading` takes away only the list of open notes. Any
 * `asksAbout` opens the dialog.
 */
interface NotesProps {
  open?: string[]
  done?: string[]
  state?: 'busy' | 'loading'
  edited?: string
  asksAbout?: string
  finalFocus?: boolean
}

function Notes({
  open = ['Ink', 'Paper', 'Stamps'],
  done = ['Tape'],
  state,
  edited,
  asksAbout,
  finalFocus = false,
}: NotesProps) {
  useEffect(returnLostFocus, [])
  // A key counts among siblings only: a note that moves within its list keeps its nodes, but one
  // that goes to the other list is drawn anew and has to be recognized by its link and the name of
  // its button.
  const renderNote = (name: string) => (
    <li key={name}>
      {name === edited ? (
        // oxlint-disable-next-line jsx-a11y/no-autofocus -- as in the client
        <input autoFocus aria-label="Text" />
      ) : (
        <>
          <a href={`#${name}`}>{name}</a>
          <button type="button" aria-label="Edit" disabled={state === 'busy'}>
            ✎
          </button>
          <button type="button" aria-label={`Remove ${name}`}>
            ×
          </button>
        </>
      )}
    </li>
  )
  // The search goes outwards from the list over the section to `main`. So with both lists empty
  // Add is found in the section before Search, which is only in `main`, has its turn.
  return (
    <main tabIndex={-1}>
      <input aria-label="Search" />
      <section>
        <button type="button">Add</button>
        {state === 'loading' ? <LoadingState label="Loading" /> : <ul>{open.map(renderNote)}</ul>}
      </section>
      <ul>{done.map(renderNote)}</ul>
      <Dialog open={asksAbout !== undefined}>
        <DialogPopup finalFocus={finalFocus}>
          <DialogTitle>Remove {asksAbout}?</DialogTitle>
          <button type="button">Yes</button>
        </DialogPopup>
      </Dialog>
    </main>
  )
}

const NOWHERE = 'nowhere'

/** What the focused control is called, after its note. */
function focused(): string {
  // With the focus on the pencil of Paper this gives "Paper: Edit". A note that is being edited
  // has no link, so there it is "Text" alone.
  const { activeElement } = document
  if (activeElement === document.body) return NOWHERE
  const note = activeElement?.closest('li')?.querySelector('a')?.textContent
  const name = activeElement?.getAttribute('aria-label') ?? activeElement?.textContent
  return note ? `${note}: ${name}` : name!
}

/**
 * Begins at Search, the first input of the page, and would go round without end if no stop of the
 * Tab key had that name.
 */
async function tabTo(control: string) {
  document.querySelector('input')!.focus()
  while (focused() !== control) await userEvent.tab()
}

/**
 * Paper stands between two others, so there is a neighbour on either side. Edit is called the same
 * in each note, and only the record tells one from another.
 */
const EDIT = 'Paper: Edit'
const REMOVE = 'Paper: Remove Paper'
const NEXT = 'Stamps: Stamps'
const without = { open: ['Ink', 'Stamps'] }

// A step is the props to draw with and the name that must have the focus then. After a removal the
// first stop behind the gap is taken, for Paper the link of Stamps. Behind Stamps, the last, there
// is none: the search ends at the last stop before it, the Remove button of Paper, and rowOf turns
// that into Paper's link. The field of an edited note and the loading state of a list keep the
// earlier place as `before`, which leads back to Edit.
test.each<[what: string, from: string, ...steps: [NotesProps, focused: string][]]>([
  ['is busy', EDIT, [{ state: 'busy' }, NOWHERE], [{}, EDIT]],
  ['is read again with its list', EDIT, [{ state: 'loading' }, 'Loading'], [{}, EDIT]],
  ['moves in its list', EDIT, [{ open: ['Ink', 'Stamps', 'Paper'] }, EDIT]],
  ['moves to another list', EDIT, [{ ...without, done: ['Tape', 'Paper'] }, EDIT]],
  ['is removed', REMOVE, [without, NEXT]],
  ['is removed as the last', 'Stamps: Remove Stamps', [{ open: ['Ink', 'Paper'] }, 'Paper: Paper']],
  ['is removed as the only one', 'Ink: Edit', [{ open: ['Ink'] }, 'Ink: Edit'], [{ open: [], done: [] }, 'Add']],
  ['is edited in its place', EDIT, [{ edited: 'Paper' }, 'Text'], [{}, EDIT]],
  [
    'is removed behind a dialog',
    REMOVE,
    [{ asksAbout: 'Paper' }, 'Yes'],
    [{ ...without, asksAbout: 'Paper' }, 'Yes'],
    [without, NEXT],
  ],
])('the keyboard’s place isn’t lost when what has it %s', async (_, from, ...steps) => {
  const { rerender } = await render(<Notes />)
  await tabTo(from)
  for (const [change, expected] of steps) {
    // These props replace those of the last step and don't add to them: `{}` draws the notes as at
    // first, and the step behind the dialog has to repeat `asksAbout` to keep it open.
    await rerender(<Notes {...change} />)
    await expect.poll(focused).toBe(expected)
  }
})

let answer = () => {}

function Members() {
  const [names, setNames] = useState(['An', 'Bao', 'Chi'])
  const [removed, setRemoved] = useState<string>()
  useEffect(returnLostFocus, [])
  // The entry stays, with its button loading, until the test calls `answer`, which is set anew by
  // each removal and ends the wait of the latest one.
  const remove = async (name: string) => {
    setRemoved(name)
    await new Promise<void>((done) => (answer = done))
    setNames((all) => all.filter((other) => other !== name))
  }
  return (
    <Dialog defaultOpen>
      <DialogPopup>
        <DialogTitle>Members</DialogTitle>
        <ul role="presentation" onKeyDown={moveAmongItems}>
          {names.map((name) => (
            <li key={name}>
              <Button loading={removed === name} onClick={() => remove(name)}>
                Remove {name}
              </Button>
            </li>
          ))}
        </ul>
      </DialogPopup>
    </Dialog>
  )
}

// The first stop in the next entry is a button without a menu, so rowOf gives the focus to the
// `li` instead. Another Enter then can't remove someone who was never chosen.
test('who removes one entry after the other comes to the next one, but not to its button', async () => {
  await render(<Members />)
  for (const name of ['An', 'Bao', 'Chi']) {
    const remove = page.getByRole('button', { name: `Remove ${name}` })
    await expect.element(remove).toHaveFocus()
    await userEvent.keyboard('{Enter}{Enter}')
    answer()
    await expect.element(remove).not.toBeInTheDocument()
    if (name === 'Chi') break
    await expect.poll(() => document.activeElement!.tagName).toBe('LI')
    // Enter does nothing on this `li`: it has no role attribute, so it doesn't match ROW.
    // ArrowRight leads from the item, at place 0 of its controls, to the button at place 1.
    await userEvent.keyboard('{Enter}{ArrowRight}')
  }
  // With Chi the last entry has gone, and the search goes on from the list to the dialog around
  // it.
  await expect.element(page.getByRole('button', { name: 'Close' })).toHaveFocus()
})

// Neither returnLostFocus nor pressOnce is installed here, so this is about what Button does by
// itself. Of three requests two must be left after the double click.
test('a double click answers one of several requests, and the next one only when it is pressed again', async () => {
  function Requests() {
    const [names, setNames] = useState(['An', 'Bao', 'Chi'])
    const decline = (name: string) => setNames((all) => all.filter((other) => other !== name))
    return names.map((name) => (
      <li key={name}>
        {name}{' '}
        <Button loading={false} onClick={() => decline(name)}>
          Decline
        </Button>
      </li>
    ))
  }
  await render(<Requests />)
  const decline = page.getByRole('button', { name: 'Decline' })
  await decline.first().dblClick()
  await expect.element(decline).toHaveLength(2)
  await decline.first().click()
  await expect.element(decline).toHaveLength(1)
})

test('the arrow keys lead on from an entry that is being removed', async () => {
  await render(<Members />)
  const remove = (name: string) => page.getByRole('button', { name: `Remove ${name}` })
  await expect.element(remove('An')).toHaveFocus()
  // The arrow key goes to the button of the next item itself, unlike the way back after a loss,
  // which stops at the row. Once An has gone the focus isn't lost, so it stays on Bao.
  await userEvent.keyboard('{Enter}{ArrowDown}')
  await expect.element(remove('Bao')).toHaveFocus()
  answer()
  await expect.element(remove('An')).not.toBeInTheDocument()
  await expect.element(remove('Bao')).toHaveFocus()
})

// Bold is the first control behind the gap, but it is passed over: its toolbar doesn't contain the
// place where the loading state stood. The text comes next.
test('what one waits for takes the focus over from its loading state', async () => {
  function Notes({ hasArrived }: { hasArrived: boolean }) {
    useEffect(returnLostFocus, [])
    return (
      <main>
        <button type="button">Before</button>
        {hasArrived ? (
          <div>
            <div role="toolbar">
              <button type="button">Bold</button>
            </div>
            <div role="textbox" aria-label="Notes" contentEditable />
          </div>
        ) : (
          <LoadingState label="Loading notes" />
        )}
        <button type="button">After</button>
      </main>
    )
  }
  const { rerender } = await render(<Notes hasArrived={false} />)
  // The first Tab comes to Before, the second to the loading state, which is a stop itself.
  await userEvent.tab()
  await userEvent.tab()
  await expect.element(page.getByRole('status')).toHaveFocus()
  await rerender(<Notes hasArrived />)
  await expect.element(page.getByRole('textbox', { name: 'Notes' })).toHaveFocus()
})

test('a dialog keeps the focus when what was waited for in it has nothing to press', async () => {
  function Question({ hasArrived }: { hasArrived: boolean }) {
    useEffect(returnLostFocus, [])
    return (
      <Dialog>
        <DialogTrigger>Delete</DialogTrigger>
        <DialogPopup>
          <DialogTitle>Really?</DialogTitle>
          {hasArrived ? <p>Nothing else goes</p> : <LoadingState label="Loading" />}
          <input aria-label="Address" disabled={!hasArrived} />
        </DialogPopup>
      </Dialog>
    )
  }
  const { rerender } = await render(<Question hasArrived={false} />)
  await userEvent.tab()
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByRole('status')).toHaveFocus()
  // The paragraph comes and the field is enabled in one render. The search runs in a timeout after
  // it, so it finds the field usable already.
  await rerender(<Question hasArrived />)
  await expect.element(page.getByRole('textbox')).toHaveFocus()
})

// The search takes the innermost area that has a stop. Nothing stands behind the gap in the
// section, so its last stop before the gap is chosen, and Done, which is only in `main`, isn't
// reached.
test('a list that turns out to be empty leads to what stands beside it', async () => {
  function Lanes({ isLoading }: { isLoading: boolean }) {
    useEffect(returnLostFocus, [])
    return (
      <main>
        <button type="button">Filter</button>
        <section>
          <button type="button">To do</button>
          <div>{isLoading ? <LoadingState label="Loading" /> : <p>No tasks</p>}</div>
        </section>
        <button type="button">Done</button>
      </main>
    )
  }
  const { rerender } = await render(<Lanes isLoading />)
  page.getByRole('status').element().focus()
  await rerender(<Lanes isLoading={false} />)
  await expect.element(page.getByRole('button', { name: 'To do' })).toHaveFocus()
})

// Tab passes More and End before Resume. End was still usable when it was left and is no field, so
// it isn't kept as `before`, and the search takes the first stop behind the gap.
test('what takes the place of a pressed button has the focus, not what was passed on the way there', async () => {
  function Recording({ isInterrupted }: { isInterrupted: boolean }) {
    useEffect(returnLostFocus, [])
    return (
      <main>
        <button type="button">More</button>
        {isInterrupted ? (
          <div>
            <button type="button">End</button>
            <button type="button">Resume</button>
          </div>
        ) : (
          <>
            <p>Ended</p>
            <section>
              <button type="button">Open</button>
            </section>
          </>
        )}
        <button type="button">After</button>
      </main>
    )
  }
  const { rerender } = await render(<Recording isInterrupted />)
  for (let stop = 0; stop < 3; stop += 1) await userEvent.tab()
  await expect.element(page.getByRole('button', { name: 'Resume' })).toHaveFocus()
  await rerender(<Recording isInterrupted={false} />)
  await expect.element(page.getByRole('button', { name: 'Open' })).toHaveFocus()
})

test('a name that was changed in its place has the focus again, not the next one that is called as it was', async () => {
  function Speakers({ names }: { names: (string | null)[] }) {
    useEffect(returnLostFocus, [])
    // Keyed by index, the `li` stays the same node while its content changes. An entry without a
    // link goes by its present text, so the first is looked for as Bo, and the second one, still
    // An, can't match.
    return names.map((name, index) => (
      <li key={index}>
        {name ? (
          <button type="button">
            <UnseenText>Speaker</UnseenText> {name}
          </button>
        ) : (
          <input aria-label="Speaker" />
        )}
      </li>
    ))
  }
  const { rerender } = await render(<Speakers names={['An', 'An']} />)
  await userEvent.tab()
  await rerender(<Speakers names={[null, 'An']} />)
  // The button has gone by now and a field takes the focus, so the button's place is kept as the
  // one to come back to.
  page.getByRole('textbox').element().focus()
  await rerender(<Speakers names={['Bo', 'An']} />)
  await expect.element(page.getByRole('button', { name: 'Bo' })).toHaveFocus()
})

test('while what was confirmed over a dialog is being sent, that dialog has the focus', async () => {
  function Places({ step }: { step?: 'asking' | 'sending' }) {
    useEffect(returnLostFocus, [])
    return (
      <>
        <Dialog open>
          <DialogPopup>
            <DialogTitle>Move</DialogTitle>
            <button type="button" disabled={step === 'sending'}>
              Handbook
            </button>
          </DialogPopup>
        </Dialog>
        <Dialog open={step === 'asking'}>
          <DialogPopup finalFocus={false}>
            <DialogTitle>Really?</DialogTitle>
            <button type="button">Yes</button>
          </DialogPopup>
        </Dialog>
      </>
    )
  }
  const { rerender } = await render(<Places />)
  const place = page.getByRole('button', { name: 'Handbook' })
  await expect.element(place).toHaveFocus()
  await rerender(<Places step="asking" />)
  await expect.element(page.getByRole('button', { name: 'Yes' })).toHaveFocus()
  // Handbook is only disabled, so findNext gives `null`. On a page the focus would stay nowhere,
  // but in a popup the popup itself takes it.
  await rerender(<Places step="sending" />)
  await expect.element(page.getByRole('dialog', { name: 'Move' })).toHaveFocus()
  // The focus on the dialog itself didn't replace the remembered place, so Handbook gets it back
  // as soon as it is enabled.
  await rerender(<Places />)
  await expect.element(place).toHaveFocus()
})

test('a dialog that is opened from no control of a page leads back to the page', async () => {
  const { rerender } = await render(<Notes />)
  const main = page.getByRole('main')
  main.element().focus()
  await rerender(<Notes asksAbout="Ink" finalFocus />)
  await expect.element(page.getByRole('button', { name: 'Yes' })).toHaveFocus()
  // `finalFocus` has to be passed again: left out, it would be `false` just when the dialog
  // closes.
  await rerender(<Notes finalFocus />)
  await expect.element(main).toHaveFocus()
})

test('a new page begins at its top, also when a question gives the focus back to the last one before that has gone', async () => {
  function Page({ name }: { name: string }) {
    useEffect(returnLostFocus, [])
    return (
      <main tabIndex={-1}>
        <button type="button">Sidebar</button>
        <section key={name}>
          <button type="button">More</button>
        </section>
      </main>
    )
  }
  const { rerender } = await render(<Page name="Ink" />)
  // The address and the mark on `body` outlast the component, so they are put back for the tests
  // that follow.
  const { pathname } = location
  onTestFinished(() => {
    history.replaceState(null, '', pathname)
    delete document.body.dataset.page
  })
  await userEvent.tab()
  // The address changes first, and the old button is focused before `data-page` follows. Its place
  // thus belongs to the last page, although the address is already new.
  history.replaceState(null, '', '/notes')
  page.getByRole('button', { name: 'More' }).element().focus()
  document.body.dataset.page = '/notes'
  // The new section has a button More too, which would pass for the same control. As the page is
  // another one, only a link marked as the current page could keep the focus, so it goes to
  // `main`.
  await rerender(<Page name="All" />)
  await expect.element(page.getByRole('main')).toHaveFocus()
})

test('a screen that takes the place of a whole other one is begun at its top', async () => {
  function Screen({ name }: { name: string }) {
    useEffect(returnLostFocus, [])
    return (
      <div key={name}>
        <button type="button">Menu</button>
        <main tabIndex={-1}>
          <button type="button">Sign in</button>
          <LoadingState label={name} />
        </main>
      </div>
    )
  }
  const { rerender } = await render(<Screen name="Signing in" />)
  page.getByRole('button', { name: 'Sign in' }).element().focus()
  // The key replaces the whole screen, and of what was around the button only the container of the
  // render is left, which doesn't count. So not even the new button of the same name is taken.
  await rerender(<Screen name="Loading" />)
  await expect.element(page.getByRole('main')).toHaveFocus()
  page.getByRole('status').element().focus()
  await rerender(<Screen name="Loaded" />)
  await expect.element(page.getByRole('main')).toHaveFocus()
})

test('who has gone elsewhere meanwhile is left alone', async () => {
  const { rerender } = await render(<Notes />)
  await tabTo(EDIT)
  await rerender(<Notes state="busy" />)
  await expect.poll(focused).toBe(NOWHERE)
  await userEvent.click(page.getByRole('textbox', { name: 'Search' }))
  await rerender(<Notes />)
  // Waits until the remembered button is usable again: only then could it wrongly draw the focus
  // away from Search.
  await expect.element(page.getByRole('button', { name: 'Edit' }).first()).toBeEnabled()
  await expect.element(page.getByRole('textbox', { name: 'Search' })).toHaveFocus()
  // Nor does the page go away from what is being read.
  await tabTo(REMOVE)
  // Makes the page long enough to be scrolled to 2000.
  document.body.style.paddingBottom = '3000px'
  onTestFinished(() => document.body.removeAttribute('style'))
  document.body.dispatchEvent(new WheelEvent('wheel', { bubbles: true }))
  window.scrollTo(0, 2000)
  // The link of Stamps is focused although it is scrolled out of sight, and `preventScroll` keeps
  // the page where it is.
  await rerender(<Notes {...without} />)
  await expect.poll(focused).toBe(NEXT)
  expect(window.scrollY).toBe(2000)
})
