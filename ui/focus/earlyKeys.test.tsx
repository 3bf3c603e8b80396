/*
 * Presses real keys in a browser while their target is still missing, slow or hidden, and checks
 * where they end up. A test usually starts keepEarlyKeys, lets startOpening, startReplacing or a
 * real popup begin a wait, types, and then lets the target take the focus. The keys should take
 * effect there in the order in which they were pressed. Assertions about late keys retry, as these
 * arrive some time after the focus does. What keepEarlyKeys returns ends its listening, so it goes
 * to onTestFinished or serves as the effect's cleanup.
 */
import { useEffect, useState } from 'react'
import { expect, onTestFinished, test, vi } from 'vitest'
import { cdp, page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSub,
  DropdownMenuSubContent,
  DropdownMenuSubTrigger,
  DropdownMenuTrigger,
} from '../menu/DropdownMenu.tsx'
import { Popover, PopoverContent, PopoverTrigger } from '../popover/Popover.tsx'
import { keepEarlyKeys, startOpening } from './earlyKeys.ts'
import { DIALOG } from './keyPlaces.ts'
import { startReplacing } from './toCome.ts'

/** As on a page that is busy drawing: so long it takes for a frame. */
function slowDown(ms: number) {
  // A timer runs the callback, so with 100 whatever waits for two frames in a row takes at least
  // 200 ms.
  const frames = vi.spyOn(window, 'requestAnimationFrame').mockImplementation((draw) => window.setTimeout(draw, ms))
  // Without this, later tests would run with slow frames too.
  onTestFinished(() => frames.mockRestore())
}

/** The text takes even longer than the title. */
function goOn() {
  // For 200 ms the focus is in no field, so letters that follow Enter have to wait a second time.
  document.querySelector('main')!.focus()
  setTimeout(() => document.querySelector('textarea')!.focus(), 200)
}

/**
 * Stands for a page whose fields come late. Without hasArrived there is just a main that can take
 * the focus; a rerender with it mounts both fields, and Title focuses itself.
 */
function Page({ hasArrived }: { hasArrived: boolean }) {
  const [text, setText] = useState('')
  // The empty list keeps one listener through the rerender; a restart there would come between the
  // typing and the field's arrival.
  useEffect(keepEarlyKeys, [])
  return (
    <>
      {/* Many a dialog keeps its keys from what is around it. */}
      <div role="presentation" onKeyDown={(event) => event.stopPropagation()}>
        <main tabIndex={-1} />
      </div>
      {hasArrived && (
        <>
          <input
            aria-label="Title"
            // eslint-disable-next-line jsx-a11y/no-autofocus
            autoFocus
            onKeyDown={({ key }) => key === 'Enter' && goOn()}
          />
          <textarea aria-label="Text" value={text} onChange={({ target }) => setText(target.value)} />
        </>
      )}
    </>
  )
}

// The key that main uses by preventDefault counts as the one that opened the field, so neither it
// nor the "x" before it may show up in Title.
test('what is typed before a field has arrived is written there, but for the key that has opened it', async () => {
  const { rerender } = await render(<Page hasArrived={false} />)
  const main = document.querySelector('main')!
  main.addEventListener('keydown', (event) => event.key === 'c' && event.preventDefault())
  main.focus()
  await userEvent.keyboard('xc')
  // Backspace has to be replayed as well: "plam" loses its "m" and gets an "n". Enter then runs
  // goOn, and "@" counts as text although Alt is held.
  await userEvent.keyboard('Weekly plam{Backspace}n{Enter}Call {Alt>}@{/Alt}An')
  await rerender(<Page hasArrived />)
  await expect.element(page.getByRole('textbox', { name: 'Title' })).toHaveValue('Weekly plan')
  await expect.element(page.getByRole('textbox', { name: 'Text' })).toHaveValue('Call @An')
  // A key pressed after the replay goes straight into the field, behind "An", so the caret must
  // have been left at the end.
  await userEvent.keyboard('h')
  await expect.element(page.getByRole('textbox', { name: 'Text' })).toHaveValue('Call @Anh')
})

test('what is typed while early keys are still being pressed comes after them', async () => {
  slowDown(100)
  const { rerender } = await render(<Page hasArrived={false} />)
  document.querySelector('main')!.focus()
  // No key has opened anything here, so the wait is announced by hand.
  startOpening()
  await userEvent.keyboard('Weekly plan{Tab}')
  await rerender(<Page hasArrived />)
  const [title, text] = ['Title', 'Text'].map((name) => page.getByRole('textbox', { name }))
  // The Tab key is still to come.
  await expect.element(title!).toHaveValue('Weekly plan')
  // Typed while Tab is still waiting: if these letters overtook it, Title would read "Weekly
  // planCall An".
  await userEvent.keyboard('Call An')
  await expect.element(text!).toHaveValue('Call An')
  await expect.element(title!).toHaveValue('Weekly plan')
})

test('so is what a typing tool puts in place of letters', async () => {
  const { rerender } = await render(<Page hasArrived={false} />)
  document.querySelector('main')!.focus()
  await userEvent.keyboard('Vie{Backspace}')
  const letter = { key: 'Unidentified', windowsVirtualKeyCode: 231, text: 'ệ' }
  // Events sent through the debugging protocol are trusted. Those that a script dispatches are
  // not, and listenToKeys passes over them.
  await cdp().send('Input.dispatchKeyEvent', { type: 'keyDown', ...letter })
  await cdp().send('Input.dispatchKeyEvent', { type: 'keyUp', ...letter })
  await userEvent.keyboard('t')
  await rerender(<Page hasArrived />)
  // "Vie" without its last letter is "Vi"; the letter put in and the "t" complete it, in that
  // order.
  await expect.element(page.getByRole('textbox', { name: 'Title' })).toHaveValue('Việt')
})

test('what is typed for something that never comes is shown meanwhile, and given back', async () => {
  await render(
    <main tabIndex={-1}>
      <button type="button">Other</button>
    </main>,
  )
  const show = vi.fn<(text: string) => void>()
  const giveBack = vi.fn<(text: string) => void>()
  onTestFinished(keepEarlyKeys({ show, giveBack }))
  document.querySelector('main')!.focus()
  // What startOpening returns reports that the awaited thing won't come.
  const fail = startOpening()
  await userEvent.keyboard('Weekly plan{Enter}Call An')
  expect(show).toHaveBeenLastCalledWith('Weekly plan\nCall An')
  expect(giveBack).not.toHaveBeenCalled()
  fail()
  // Comparing the whole list of calls also proves that the text is given back just once, with
  // Enter as a line break.
  await expect.poll(() => giveBack.mock.calls).toEqual([['Weekly plan\nCall An']])
  expect(show).toHaveBeenLastCalledWith('')
  startOpening()
  await userEvent.keyboard('Notes')
  // Here fail is not called: the click on something else ends the wait.
  await page.getByRole('button', { name: 'Other' }).click()
  expect(giveBack).toHaveBeenLastCalledWith('Notes')
})

// One main plays both the old page and the next, so its listener shows when keys get through.
test('what is typed while the next page is on its way is for that: its own keys, and the text of what they open', async () => {
  await render(
    <>
      <main tabIndex={-1} />
      <input aria-label="Title" />
    </>,
  )
  onTestFinished(keepEarlyKeys())
  const title = page.getByRole('textbox', { name: 'Title' })
  const main = document.querySelector('main')!
  const pressed: string[] = []
  main.addEventListener('keydown', (event) => {
    pressed.push(event.key)
    if (event.key !== 'c') return
    // Marks "c" as used, so that it isn't written into the field which gets the focus in the same
    // moment.
    event.preventDefault()
    title.element().focus()
  })
  main.focus()
  const end = startReplacing()
  await userEvent.keyboard('cBuy milk')
  // Until end is called, not even "c" may reach main, or the old page would act on it.
  expect(pressed).toEqual([])
  end()
  await expect.element(title).toHaveValue('Buy milk')
})

test('what is pressed while a popup opens is for it', async () => {
  // It takes the focus some frames after it has opened.
  slowDown(100)
  await render(
    <Popover>
      <PopoverTrigger>Add</PopoverTrigger>
      <PopoverContent aria-label="Add">
        <input aria-label="Name" />
      </PopoverContent>
    </Popover>,
  )
  onTestFinished(keepEarlyKeys())
  await userEvent.tab()
  // Enter opens the popup from its trigger, which still has the focus when the letters are
  // pressed.
  await userEvent.keyboard('{Enter}Anh')
  await expect.element(page.getByRole('textbox', { name: 'Name' })).toHaveValue('Anh')
})

test('so is what is pressed while the next menu of one opens', async () => {
  const choose = vi.fn()
  await render(
    <DropdownMenu open>
      <DropdownMenuContent>
        <DropdownMenuSub>
          <DropdownMenuSubTrigger>Move to</DropdownMenuSubTrigger>
          <DropdownMenuSubContent>
            <DropdownMenuItem onClick={() => choose('Archive')}>Archive</DropdownMenuItem>
            <DropdownMenuItem onClick={() => choose('Trash')}>Trash</DropdownMenuItem>
          </DropdownMenuSubContent>
        </DropdownMenuSub>
        <DropdownMenuItem onClick={() => choose('Leave')}>Leave</DropdownMenuItem>
      </DropdownMenuContent>
    </DropdownMenu>,
  )
  onTestFinished(keepEarlyKeys())
  page.getByRole('menuitem', { name: 'Move to' }).element().focus()
  // Slowed down only now, so that the delay concerns the submenu and not the menu that is already
  // open.
  slowDown(50)
  // ArrowRight leads to Archive, ArrowDown on to Trash. Taken by the outer menu, ArrowDown would
  // lead to Leave instead.
  await userEvent.keyboard('{ArrowRight}{ArrowDown}{Enter}')
  await expect.poll(() => choose.mock.calls).toEqual([['Trash']])
})

test('Enter chooses the last entry of a menu when the arrow key has gone round to it from the first', async () => {
  const choose = vi.fn()
  await render(
    <DropdownMenu>
      <DropdownMenuTrigger>Actions</DropdownMenuTrigger>
      <DropdownMenuContent>
        <DropdownMenuItem onClick={() => choose('Open')}>Open</DropdownMenuItem>
        <DropdownMenuItem onClick={() => choose('Leave')}>Leave</DropdownMenuItem>
      </DropdownMenuContent>
    </DropdownMenu>,
  )
  onTestFinished(keepEarlyKeys())
  await userEvent.tab()
  await userEvent.keyboard('{Enter}')
  // The menu must have settled on its first entry, or ArrowUp would not start from there.
  await expect.element(page.getByRole('menuitem', { name: 'Open' })).toHaveFocus()
  slowDown(50)
  // Enter comes before the slow frame has moved the focus; acting at once it would choose Open.
  await userEvent.keyboard('{ArrowUp}{Enter}')
  await expect.poll(() => choose.mock.calls).toEqual([['Leave']])
})

test('a key that is held down does nothing to what has got the focus by it', async () => {
  const press = vi.fn<() => void>()
  await render(
    <>
      <button onClick={press}>Dismiss</button>
      <button onClick={() => document.querySelector('textarea')!.focus()}>Write</button>
      <textarea aria-label="Text" />
    </>,
  )
  onTestFinished(keepEarlyKeys())
  await userEvent.tab()
  // Five keydown events without a release between them count as one press, even though Dismiss
  // keeps the focus.
  await userEvent.keyboard('{Enter>5/}')
  expect(press).toHaveBeenCalledOnce()
  await userEvent.tab()
  // The first keydown moves the focus into the text; the other four would each add a line there.
  await userEvent.keyboard('{Enter>5/}')
  const text = page.getByRole('textbox', { name: 'Text' })
  await expect.element(text).toHaveFocus()
  await expect.element(text).toHaveValue('')
  // Holding Enter still repeats where the press began in the text itself: two keydowns, two new
  // lines.
  await userEvent.keyboard('a{Enter>2/}')
  await expect.element(text).toHaveValue('a\n\n')
})

test('Enter by itself answers no question that nobody has seen yet', async () => {
  const answer = vi.fn<(text: string) => void>()
  await render(
    <>
      <button>Ask</button>
      <div role="alertdialog" aria-label="Sure?">
        <button onClick={() => answer('Move')}>Move</button>
        <button onClick={() => answer('Delete')}>Delete</button>
      </div>
    </>,
  )
  onTestFinished(keepEarlyKeys())
  // Imitates a dialog that opens late: keys are pressed while it is awaited, then its first button
  // gets the focus.
  const ask = async (keys: string) => {
    page.getByRole('button', { name: 'Ask' }).element().focus()
    startOpening(DIALOG)
    await userEvent.keyboard(keys)
    page.getByRole('button', { name: 'Move' }).element().focus()
  }
  await ask('{Enter}')
  // An answer could still come some frames later, and the check below doesn't retry, so it must
  // not run too early.
  for (let frame = 0; frame < 6; frame += 1) await new Promise(requestAnimationFrame)
  expect(answer).not.toHaveBeenCalled()
  // With more keys behind it the first Enter still doesn't press Move; Tab goes on to Delete, and
  // the second Enter presses that.
  await ask('{Enter}{Tab}{Enter}')
  await expect.poll(() => answer.mock.calls).toEqual([['Delete']])
})
