/*
 * Tests toasts in a real browser, from how they stack, time out and are announced to where they
 * stand beside dialogs and other floating things. Each test renders its page under a
 * `ToastProvider`, gets the manager from there and adds toasts from outside React. Toasts appear,
 * leave and move with a delay, so most checks wait or poll; a plain `expect` stands where the
 * state must already hold.
 */
import { useRef, type ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import { expect, onTestFinished, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { focusNextRegion, region } from '../app-layout/regions.ts'
import { Dialog, DialogBody, DialogFooter, DialogPopup, DialogTitle, DialogTrigger } from '../dialog/Dialog.tsx'
import { WritingGround } from '../floating/WritingGround.tsx'
import { ToastProvider, toastGround } from './ToastProvider.tsx'
import { useToastManager, type ToastManager } from './toastManager.ts'

/**
 * Renders the children under a provider and hands out the manager that a component in there has
 * picked up. The manager keeps its identity between renders, so a test can go on using it.
 */
async function renderToasts(children?: ReactNode) {
  let manager: ToastManager | undefined
  function Page() {
    manager = useToastManager()
    return children
  }
  await render(
    <ToastProvider>
      <Page />
    </ToastProvider>,
  )
  // Set by now, since `Page` has run once the render is awaited.
  return manager!
}

test('toasts stack, and each leaves by its time, its close button or its id', async () => {
  const toasts = await renderToasts()
  const kept = toasts.add({ title: 'Kept', timeout: 0 })
  toasts.add({ title: 'Closed by hand', timeout: 0 })
  toasts.add({ title: 'Short', timeout: 300 })
  const toast = (name: string) => page.getByRole('dialog', { name })
  // Seen first, as the check for its absence would otherwise pass before it was ever drawn.
  await expect.element(toast('Short')).toBeVisible()
  await expect.element(toast('Short')).not.toBeInTheDocument()
  // Hidden from the announcement of the toast, until the pointer or the focus comes.
  await toast('Closed by hand').getByRole('button', { name: 'Close', includeHidden: true }).click()
  await expect.element(toast('Closed by hand')).not.toBeInTheDocument()
  await expect.element(toast('Kept')).toBeVisible()
  toasts.close(kept)
  await expect.element(toast('Kept')).not.toBeInTheDocument()
})

test('a toast stays under the pointer when the next ones come, on top of it', async () => {
  const toasts = await renderToasts()
  const place = (name: string) =>
    page.getByRole('dialog', { name, includeHidden: true }).element().getBoundingClientRect()
  // Far more text than a toast shows. Were it not cut, the third toast would be pushed over the
  // window's upper edge, which the last check rules out.
  toasts.add({ title: 'First', description: 'A long comment. '.repeat(200), timeout: 0 })
  await expect.element(page.getByRole('dialog', { name: 'First' })).toBeVisible()
  const { top, bottom } = place('First')
  for (const title of ['Second', 'Third']) {
    toasts.add({ title, timeout: 0 })
    await expect.element(page.getByRole('dialog', { name: title })).toBeVisible()
  }
  expect(place('First')).toMatchObject({ top, bottom })
  // Coordinates grow downwards, so a smaller bottom means that the toast stands higher.
  expect(place('Second').bottom).toBeLessThan(top)
  expect(place('Third').bottom).toBeLessThan(place('Second').top)
  expect(place('Third').top).toBeGreaterThan(0)
})

test('a hundred at once draw no more than a few, and all leave', async () => {
  const toasts = await renderToasts(<p>Page</p>)
  // Toasts under the pointer stay.
  await page.getByText('Page').hover()
  for (let count = 1; count <= 100; count++) toasts.add({ title: `Task ${count}`, timeout: 500 })
  await expect.element(page.getByRole('dialog', { name: 'Task 100' })).toBeVisible()
  const drawn = page.getByRole('dialog', { includeHidden: true })
  // The provider draws four at most; the bound is looser than that.
  expect(drawn.elements().length).toBeLessThan(10)
  // When one leaves, the next in the list is drawn in its place, so an empty page means that the
  // undrawn ones have gone too.
  await expect.poll(() => drawn.elements()).toEqual([])
})

test('a failure is announced at once', async () => {
  const toasts = await renderToasts()
  toasts.add({ title: "Couldn't create task", description: 'You are offline.', type: 'danger' })
  // Title and description are separate elements, and their texts join without a blank.
  await expect.element(page.getByRole('alert')).toHaveTextContent("Couldn't create taskYou are offline.")
})

test('F6 leads to a toast, and closing it back to where the key was pressed', async () => {
  const listening = new AbortController()
  onTestFinished(() => listening.abort())
  // The controller itself serves as the options, because it has a `signal`; aborting it after the
  // test removes the listener.
  window.addEventListener('keydown', focusNextRegion, listening)
  const toasts = await renderToasts(
    <>
      <nav {...region}>Pages</nav>
      <input aria-label="Title" />
    </>,
  )
  toasts.add({ title: "Couldn't save", timeout: 0 })
  await expect.element(page.getByText("Couldn't save").first()).toBeVisible()
  const title = page.getByRole('textbox', { name: 'Title' })
  await title.click()
  // The first F6 goes to the toasts, the second on to the navigation.
  await userEvent.keyboard('{F6}{F6}')
  await expect.element(page.getByRole('navigation')).toHaveFocus()
  // Makes the text box the place to come back to again, after the navigation had the focus.
  await title.click()
  // Two Tabs lead from the region of the toasts to the close button, and Enter presses it.
  await userEvent.keyboard('{F6}{Tab}{Tab}{Enter}')
  await expect.element(title).toHaveFocus()
})

test('a toast over a dialog can be pressed and leaves the dialog open', async () => {
  const onOpenChange = vi.fn<() => void>()
  const onClick = vi.fn<() => void>()
  const toasts = await renderToasts(
    <Dialog open onOpenChange={onOpenChange}>
      <DialogPopup>
        <DialogTitle>New task</DialogTitle>
      </DialogPopup>
    </Dialog>,
  )
  toasts.add({ title: 'Mentioned', timeout: 0, actionProps: { children: 'View', onClick } })
  await page.getByText('View').click()
  expect(onClick).toHaveBeenCalledTimes(1)
  // A press that counted as one outside the dialog would have asked it to close.
  expect(onOpenChange).not.toHaveBeenCalled()
})

// Toasts are 360 px wide with a margin of 16, so they come 376 px in from the right. At 1280 px
// the middle is at 640, and a centred row of buttons wider than 528 px reaches under them; at 1600
// px it would have to be wider than 848. In the low dialog the buttons end too far above the
// window's bottom to be in the way.
test.each([
  { height: 900, width: 1280, free: true },
  { height: 900, width: 1600, free: false },
  { height: 100, width: 1280, free: false },
])('toasts leave a dialog its buttons: $height px high in a window of $width px', async ({ height, width, free }) => {
  await page.viewport(width, 800)
  const toasts = await renderToasts(
    <Dialog>
      <DialogTrigger>Edit</DialogTrigger>
      <DialogPopup size="lg">
        <DialogBody>
          <div style={{ height }} />
        </DialogBody>
        <DialogFooter>
          <button>Save</button>
        </DialogFooter>
      </DialogPopup>
    </Dialog>,
  )
  await page.getByText('Edit').click()
  toasts.add({ title: "Couldn't save", timeout: 0 })
  // Goes up from the title to the nearest element with a role, which is the toast, whatever that
  // role is.
  const bottom = () =>
    Math.round(page.getByText("Couldn't save").element().closest('[role]')!.getBoundingClientRect().bottom)
  const buttons = page.getByText('Save', { exact: true }).element().parentElement!
  // 16 px above the buttons where they are in the way, otherwise 16 px above the bottom of the 800
  // px high window.
  await expect.poll(bottom).toBe((free ? Math.round(buttons.getBoundingClientRect().top) : 800) - 16)
})

test('toasts leave what else floats in their corner free', async () => {
  const floating = { position: 'fixed', right: 0, bottom: 0, width: 200, height: 150 } as const
  const toasts = await renderToasts(
    <div {...stylex.props(toastGround)} style={floating}>
      Uploads
    </div>,
  )
  toasts.add({ title: 'Mentioned', timeout: 0 })
  const bottom = () => page.getByRole('dialog', { name: 'Mentioned' }).element().getBoundingClientRect().bottom
  const top = page.getByText('Uploads').element().getBoundingClientRect().top
  // Waits up to ten seconds for the toast to stand clear.
  await vi.waitFor(() => expect(bottom()).toBeLessThan(top), 10_000)
})

test('what one writes at the end of a scrolled page keeps its buttons free of toasts, also once the toast is used', async () => {
  await page.viewport(600, 600)
  function Comments() {
    const box = useRef<HTMLDivElement>(null)
    // The content is 980 px high in a window of 600, so the box to write in starts out of sight
    // below, and the toast stands at 584.
    return (
      <main style={{ height: 600, overflow: 'auto' }}>
        <div style={{ height: 900 }} />
        <div ref={box} style={{ height: 80 }}>
          <button>Comment</button>
        </div>
        <WritingGround of={box} />
      </main>
    )
  }
  const toasts = await renderToasts(<Comments />)
  toasts.add({ title: "Couldn't save comment", timeout: 0 })
  const toast = page.getByRole('alertdialog').or(page.getByRole('dialog')).first()
  const bottom = () => Math.round(toast.element().getBoundingClientRect().bottom)
  await expect.poll(bottom).toBe(600 - 16)
  // The click scrolls the page to its end. The box then takes up 520 to 600, and the toast has to
  // end at 504.
  await page.getByText('Comment', { exact: true }).click()
  await expect.poll(bottom).toBe(600 - 80 - 16)
  // Takes the focus out of the box and into the toast, which must not drop back over the buttons.
  // Checked without polling, so the place has to hold at once.
  toast.getByRole('button', { name: 'Close', includeHidden: true }).element().focus()
  expect(bottom()).toBe(600 - 80 - 16)
})
