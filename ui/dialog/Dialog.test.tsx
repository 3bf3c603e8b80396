/*
 * Checks in a real browser how a dialog is named, where the focus goes, what scrolls, and what
 * clicks and keys do while it opens or closes. Each test renders its own dialog without an `open`
 * prop, so the dialog keeps its own state. The steps within a test depend on those before them,
 * and several of them are about what happens while a dialog is still fading.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { Button } from '../button/Button.tsx'
import { DropdownMenu, DropdownMenuContent, DropdownMenuItem, DropdownMenuTrigger } from '../menu/DropdownMenu.tsx'
import {
  Dialog,
  DialogBody,
  DialogClose,
  DialogDescription,
  DialogFooter,
  DialogForm,
  DialogHeader,
  DialogPopup,
  DialogTitle,
  DialogTrigger,
} from './Dialog.tsx'

test('a dialog is named, keeps the focus, scrolls only its body, and lets a menu open over it', async () => {
  // Low enough that 40 lines can't fit, so the dialog has to reach its greatest height.
  await page.viewport(600, 400)
  await render(
    <Dialog>
      <DialogTrigger render={<Button>Edit</Button>} />
      <DialogPopup>
        <DialogHeader>
          <DialogTitle>Edit notes</DialogTitle>
          <DialogDescription>Everyone sees them.</DialogDescription>
        </DialogHeader>
        <DialogForm>
          <DialogBody>
            <DropdownMenu>
              <DropdownMenuTrigger render={<Button>More</Button>} />
              <DropdownMenuContent>
                <DropdownMenuItem>Copy</DropdownMenuItem>
              </DropdownMenuContent>
            </DropdownMenu>
            {Array.from({ length: 40 }, (_, line) => (
              <p key={line}>Line {line}</p>
            ))}
          </DialogBody>
          <DialogFooter>
            <DialogClose render={<Button>Cancel</Button>} />
          </DialogFooter>
        </DialogForm>
      </DialogPopup>
    </Dialog>,
  )
  const trigger = page.getByRole('button', { name: 'Edit' })
  const dialog = page.getByRole('dialog', { name: 'Edit notes' })
  const more = page.getByRole('button', { name: 'More' })
  const cancel = page.getByRole('button', { name: 'Cancel' })
  const close = page.getByRole('button', { name: 'Close' })
  await trigger.click()
  await expect.element(dialog).toHaveAccessibleDescription('Everyone sees them.')
  await expect.element(more).toHaveFocus()
  // The panel's `maxHeight` leaves twice `spacing.xl3` free, together 48 pixels, so 352 of the 400
  // remain. `offsetHeight` ignores transforms, so an opening animation that scales the panel
  // wouldn't change it.
  expect((dialog.element() as HTMLElement).offsetHeight).toBe(400 - 48)
  await expect.element(page.getByRole('heading')).toBeInViewport({ ratio: 1 })
  await expect.element(cancel).toBeInViewport({ ratio: 1 })
  const last = page.getByText('Line 39')
  // Heading and Cancel are fully in view while this line is not, which shows that the body alone
  // is cut off.
  await expect.element(last).not.toBeInViewport()
  last.element().scrollIntoView()
  await expect.element(last).toBeInViewport()

  await more.click()
  await page.getByRole('menuitem', { name: 'Copy' }).click()
  // A press in the open menu must not count as one beside the dialog, which would close it.
  await expect.element(dialog).toBeVisible()
  ;(cancel.element() as HTMLElement).focus()
  // The close button is drawn after the content, so it follows Cancel in the tab order.
  await userEvent.tab()
  await expect.element(close).toHaveFocus()
  await userEvent.keyboard('{Enter}')
  await expect.element(dialog).not.toBeInTheDocument()
  await expect.element(trigger).toHaveFocus()
})

test('a double click opens it at its first field, and a click beside it closes it', async () => {
  await render(
    <Dialog>
      <DialogTrigger render={<Button>Edit</Button>} />
      <DialogPopup>
        <DialogTitle>Edit notes</DialogTitle>
        <form>
          <a href="#portal">Patient portal</a>
          <input />
        </form>
      </DialogPopup>
    </Dialog>,
  )
  // The first click opens the dialog, and the second lands beside the panel with a `detail` of 2.
  // It must not close what the first has opened.
  await page.getByRole('button', { name: 'Edit' }).dblClick({ delay: 50 })
  const dialog = page.getByRole('dialog', { name: 'Edit notes' })
  // The link comes first in the form, yet the field has to get the focus.
  await expect.element(page.getByRole('textbox')).toHaveFocus()
  // This point lies beside the panel. `force` is needed because the body is covered there and
  // would not count as clickable. A lone click has a `detail` of 1, so it does close the dialog.
  await userEvent.click(document.body, { position: { x: 5, y: 5 }, force: true })
  await expect.element(dialog).not.toBeInTheDocument()
})

test('the page takes presses as soon as a dialog is closed, but for the rest of a double click beside it', async () => {
  await render(
    <Dialog>
      <DialogTrigger render={<Button>Edit</Button>} />
      <DialogPopup>
        <DialogTitle>Edit notes</DialogTitle>
        <DialogClose render={<Button>Cancel</Button>} />
      </DialogPopup>
    </Dialog>,
  )
  // The first round closes with the button, the second with a press beside the dialog.
  for (const closeBeside of [false, true]) {
    await page.getByRole('button', { name: 'Edit' }).click()
    // While the dialog is open, the backdrop is the topmost element in this corner. It is kept to
    // compare with after closing.
    const backdrop = document.elementFromPoint(5, 5) as HTMLElement
    // The opening fade has to be over, so that the long duration set next applies to the closing
    // one alone.
    await expect.poll(() => getComputedStyle(backdrop).opacity).toBe('1')
    backdrop.style.transitionDuration = '60s'
    if (closeBeside) await userEvent.click(document.body, { position: { x: 5, y: 5 }, force: true })
    else await page.getByRole('button', { name: 'Cancel' }).click()
    await expect.poll(() => backdrop.hasAttribute('data-closed')).toBe(true)
    // After the button, the point already belongs to the page. After a press beside the dialog,
    // the fading backdrop still catches it.
    expect(document.elementFromPoint(5, 5) === backdrop).toBe(closeBeside)
    // Ends the fade at once. The dialog stays in the document until its animations are done, which
    // would otherwise take 60 seconds.
    for (const fading of backdrop.getAnimations()) fading.finish()
    await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  }
})

test('Enter opens and closes a dialog each time, however soon it is pressed again', async () => {
  await render(
    <Dialog>
      <DialogTrigger>Edit</DialogTrigger>
      <DialogPopup showCloseButton={false}>
        <DialogTitle>Edit notes</DialogTitle>
        <DialogClose>Cancel</DialogClose>
      </DialogPopup>
    </Dialog>,
  )
  await userEvent.tab()
  // Starting from closed, odd presses open the dialog and even ones close it, so the focus
  // alternates between Cancel and Edit.
  for (const isOpen of [true, false, true, false, true]) {
    await userEvent.keyboard('{Enter}')
    // Waiting before the check also catches a focus that arrives and is then lost again.
    await new Promise((resolve) => setTimeout(resolve, 100))
    await expect.element(page.getByRole('button', { name: isOpen ? 'Cancel' : 'Edit' })).toHaveFocus()
  }
})
