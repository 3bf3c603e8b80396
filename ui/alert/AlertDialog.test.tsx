/*
 * Checks in a real browser how a confirmation treats the keyboard, from opening to a request that
 * never ends. `Example` supplies the controlled state, and the one test walks through it in two
 * rounds: first closing while idle, then trying to close while busy. The second round relies on
 * the focus that the first one gave back to the opener.
 */
import { useState } from 'react'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { Button } from '../button/Button.tsx'
import {
  AlertDialog,
  AlertDialogClose,
  AlertDialogDescription,
  AlertDialogFooter,
  AlertDialogPopup,
  AlertDialogTitle,
} from './AlertDialog.tsx'

/**
 * `loading` is set but never cleared, so the busy state lasts for the rest of the test.
 */
function Example() {
  const [open, setOpen] = useState(false)
  const [loading, setLoading] = useState(false)
  return (
    <>
      <Button onClick={() => setOpen(true)}>Delete company</Button>
      <AlertDialog open={open} onOpenChange={setOpen}>
        <AlertDialogPopup>
          <AlertDialogTitle>Delete company?</AlertDialogTitle>
          <AlertDialogDescription>This can't be undone.</AlertDialogDescription>
          <AlertDialogFooter>
            <AlertDialogClose render={<Button disabled={loading}>Cancel</Button>} />
            <Button variant="destructive" loading={loading} onClick={() => setLoading(true)}>
              Delete
            </Button>
          </AlertDialogFooter>
        </AlertDialogPopup>
      </AlertDialog>
    </>
  )
}

test('a confirmation holds the focus, closes by keyboard, and waits for its request', async () => {
  await render(<Example />)
  const opener = page.getByRole('button', { name: 'Delete company' })
  const dialog = page.getByRole('alertdialog', { name: 'Delete company?' })
  await opener.click()
  await expect.element(dialog).toHaveAccessibleDescription("This can't be undone.")
  await expect.element(dialog.getByRole('button', { name: 'Cancel' })).toHaveFocus()
  await userEvent.keyboard('{Escape}')
  await expect.element(dialog).not.toBeInTheDocument()
  await expect.element(opener).toHaveFocus()

  // Enter presses the opener, which has the focus again after Escape.
  await userEvent.keyboard('{Enter}')
  await expect.element(dialog).toBeVisible()
  // The focus starts on Cancel, so one Tab reaches Delete, and Enter then starts the request.
  await userEvent.tab()
  await userEvent.keyboard('{Enter}')
  await expect.element(dialog.getByRole('button', { name: 'Delete' })).toHaveAttribute('aria-disabled', 'true')
  await userEvent.keyboard('{Escape}')
  // A dialog that was closing could still be visible right after Escape. The wait gives it time to
  // go, so that the next check means something.
  await new Promise((done) => setTimeout(done, 300))
  await expect.element(dialog).toBeVisible()
  // The busy button is marked with `aria-disabled` and keeps the focus, so a keyboard user does
  // not lose their place.
  await expect.element(dialog.getByRole('button', { name: 'Delete' })).toHaveFocus()
})
