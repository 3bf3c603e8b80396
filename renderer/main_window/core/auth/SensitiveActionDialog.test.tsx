/*
 * Takes the confirmation dialog through a sign-in that is given up by button, one that is given up
 * by closing, and one that succeeds and is followed by a second confirmation. `send` stands for
 * the request and `told` records what the action reports. Both are shared by the whole file, so
 * the counts at the end cover all the steps.
 */
import { useState } from 'react'
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { AlertDialogTitle } from '~/ui/alert/AlertDialog.tsx'
import { createFakeDesktop } from '../testing/fakeDesktop.ts'
import { createFakeService } from '../testing/fakeService.ts'
import { TestProviders } from '../testing/TestProviders.tsx'
import type { ReauthenticationOutcome } from './reauthentication.ts'
import { SensitiveActionDialog, SensitiveActionFooter } from './SensitiveActionDialog.tsx'
import { useSensitiveAction } from './useSensitiveAction.ts'

/**
 * `useReauthentication` looks at both codes before it asks for a sign-in.
 */
const demand = { code: 'business', business_code: 'reauthentication_required', message: '' }
const send = vi.fn<() => Promise<unknown>>()
const told = vi.fn<(what: string) => void>()

/** Resolved by hand, and rejected when it is given up, as the real sign-in. */
let verify = () => {}
const reauthenticate = (signal: AbortSignal) =>
  new Promise<ReauthenticationOutcome>((resolve, reject) => {
    // Each new sign-in replaces `verify`, so calling it ends the latest one.
    verify = () => resolve('verified')
    signal.addEventListener('abort', () => reject(new Error('aborted')))
  })

function Question({ onOpenChange }: { onOpenChange: (open: boolean) => void }) {
  const action = useSensitiveAction({
    send,
    onReauthenticate: reauthenticate,
    // Success closes the dialog through the same callback that the user's closing takes.
    onSuccess: () => {
      told('done')
      onOpenChange(false)
    },
    onError: () => told('refused'),
  })
  return (
    <SensitiveActionDialog action={action} onOpenChange={onOpenChange}>
      <AlertDialogTitle>Delete Senna?</AlertDialogTitle>
      <SensitiveActionFooter action={action} confirmLabel="Delete workspace" />
    </SensitiveActionDialog>
  )
}

/**
 * Mounts the question only while it is open, so the second opening starts with new state.
 */
function Page() {
  const [open, setOpen] = useState(false)
  return (
    <>
      <button onClick={() => setOpen(true)}>Open</button>
      {open && <Question onOpenChange={setOpen} />}
    </>
  )
}

test('a demanded sign-in runs in the dialog, can be given up, and lets the user confirm again', async () => {
  await render(
    <TestProviders host={createFakeDesktop()} client={createFakeService({}).client}>
      <Page />
    </TestProviders>,
  )
  const dialog = page.getByRole('alertdialog', { name: 'Delete Senna?' })
  const button = (name: string) => dialog.getByRole('button', { name })
  // One demand for each of the three confirmations that are to start a sign-in. The fourth gets
  // its answer further down.
  send.mockRejectedValueOnce(demand).mockRejectedValueOnce(demand).mockRejectedValueOnce(demand)
  await page.getByRole('button', { name: 'Open' }).click()
  await button('Delete workspace').click()
  await expect.element(button('Verifying…')).toBeVisible()
  // During a verification this button ends the sign-in alone and the dialog stays, so the next
  // step can confirm without opening it again.
  await button('Cancel').click()
  await expect.element(page.getByText('Verification canceled').first()).toBeVisible()

  await button('Delete workspace').click()
  await expect.element(button('Verifying…')).toBeVisible()
  // No request is pending while the user verifies, so Escape may close the dialog, and that gives
  // the sign-in up.
  await userEvent.keyboard('{Escape}')
  await expect.element(dialog).not.toBeInTheDocument()

  await page.getByRole('button', { name: 'Open' }).click()
  await button('Delete workspace').click()
  await expect.element(button('Verifying…')).toBeVisible()
  // This doesn't send the request again. The label returns to the confirming one, and the next
  // click waits for it.
  verify()
  let accept = (_: unknown) => {}
  // Queued before the click, so that the request stays open until `accept` is called.
  send.mockReturnValueOnce(new Promise((done) => (accept = done)))
  await button('Delete workspace').click()
  // Now the request itself runs, and the dialog refuses to close.
  await userEvent.keyboard('{Escape}')
  await expect.element(dialog).toBeVisible()
  // Neither the demands nor the two sign-ins given up count as a refusal.
  expect(told).not.toHaveBeenCalled()
  accept(undefined)
  await expect.element(dialog).not.toBeInTheDocument()
  expect(told.mock.calls).toEqual([['done']])
  // Three demanded sign-ins and one accepted request.
  expect(send).toHaveBeenCalledTimes(4)
})
