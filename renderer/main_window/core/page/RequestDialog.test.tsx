/*
 * Drives request dialogs in a browser and checks what an answer does when it comes before, during
 * or after an opening. The `send` mocks take the place of the service: a test queues their
 * refusals or holds their promises back, and so decides when the answer arrives relative to
 * closing and reopening. A small rename form covers field errors, toasts and late answers; the
 * other tests cover Escape with a list open inside the dialog, and a confirmation that fails once.
 */
import { useState, type ReactNode } from 'react'
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { SearchChips } from '~/ui/combobox/SearchChips.tsx'
import { Field, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { TextInput } from '~/ui/field/TextInput.tsx'
import { createFakeDesktop } from '../testing/fakeDesktop.ts'
import { createFakeService } from '../testing/fakeService.ts'
import { TestProviders } from '../testing/TestProviders.tsx'
import { ConfirmDialog } from './ConfirmDialog.tsx'
import { useDialogRequest } from './requestDialog.ts'
import { RequestDialog, RequestForm } from './RequestDialog.tsx'

/**
 * The fake service gets no answers, as the requests under test end in the `send` mocks instead of
 * the client.
 */
const show = (children: ReactNode) =>
  render(
    <TestProviders host={createFakeDesktop()} client={createFakeService({}).client}>
      {children}
    </TestProviders>,
  )

/**
 * Messages by field name, as `useDialogRequest` sorts them: those in its `fields` go to the form,
 * and a refusal without any of them becomes a toast.
 */
const refused = (fields: Record<string, string[]>) => ({
  code: 'invalid_argument',
  message: 'Refused by the service.',
  field_errors: fields,
})

/**
 * `name` lives inside the dialog's children, so a new opening starts with an empty text. The entry
 * in `fields` and the `Field`'s name must stay equal, or the message has no field to stand at.
 */
function Rename({ send, onRenamed }: { send: (name: string) => Promise<string>; onRenamed: (name: string) => void }) {
  const [name, setName] = useState('')
  const request = useDialogRequest({
    send: () => send(name),
    failureTitle: "Couldn't rename",
    fields: ['name'],
    onSuccess: onRenamed,
  })
  return (
    <RequestForm request={request} title="Rename" submitLabel="Save">
      <Field name="name">
        <FieldLabel>Name</FieldLabel>
        <TextInput value={name} onValueChange={setName} />
        <FieldError />
      </Field>
    </RequestForm>
  )
}

/**
 * Locators look the element up at each use, so these can be made before anything is rendered and
 * still hold after the dialog is reopened.
 */
const open = page.getByRole('button', { name: 'Open' })
const dialog = page.getByRole('dialog', { name: 'Rename' })
const name = dialog.getByRole('textbox', { name: 'Name' })

test('a refusal stands at its field, or in a toast where the dialog lacks the field, and is gone at the next opening', async () => {
  const send = vi.fn<(name: string) => Promise<string>>()
  // Two refusals in the order of the submits. The first names `name` and `parent`: the form shows
  // the one it has and no toast follows. The second names `parent` alone, so nothing is left after
  // filtering and the toast takes over.
  send.mockRejectedValueOnce(refused({ name: ['Taken.'], parent: ['Gone.'] }))
  send.mockRejectedValueOnce(refused({ parent: ['Gone.'] }))
  await show(
    <RequestDialog trigger={<button>Open</button>}>
      <Rename send={send} onRenamed={() => {}} />
    </RequestDialog>,
  )
  await open.click()
  await userEvent.fill(name, 'Plan')
  await userEvent.keyboard('{Enter}')
  await expect.element(dialog.getByText('Taken.')).toBeVisible()
  // Focus is still in the field after the refusal, so "Plan" becomes "Plans" and the second call
  // proves that the form can send again.
  await userEvent.keyboard('{End}s{Enter}')
  await expect.element(page.getByText("Couldn't rename").first()).toBeVisible()
  await expect.element(page.getByText('Refused by the service.').first()).toBeVisible()
  expect(send.mock.calls).toEqual([['Plan'], ['Plans']])

  // Brings the field's message back, so that the reopening below has something to lose.
  send.mockRejectedValueOnce(refused({ name: ['Taken.'] }))
  await userEvent.click(name)
  await userEvent.keyboard('{Enter}')
  await expect.element(dialog.getByText('Taken.')).toBeVisible()
  await dialog.getByRole('button', { name: 'Cancel' }).click()
  await open.click()
  await expect.element(name).toHaveValue('')
  await expect.element(dialog.getByText('Taken.')).not.toBeInTheDocument()

  // The promise's executor runs at once, so `refuse` is the real reject before Enter sends
  // anything.
  let refuse = (_: unknown) => {}
  send.mockReturnValueOnce(new Promise((_, reject) => (refuse = reject)))
  // Closes the dialog while its request is still running.
  await userEvent.keyboard('{Enter}{Escape}')
  await expect.element(dialog).not.toBeInTheDocument()
  // `name` is a field of the form, but with the opening closed its message would go unread, so the
  // refusal must come as a toast. Its own message tells this toast from the earlier ones.
  refuse({ ...refused({ name: ['Taken.'] }), message: 'Too late.' })
  await expect.element(page.getByText('Too late.').first()).toBeVisible()
})

test('what follows a success happens though the dialog was closed, and leaves the one opened since alone', async () => {
  // Each `send` puts its own resolver here, so `accept` answers the latest request.
  let accept = (_: string) => {}
  const send = vi.fn<(name: string) => Promise<string>>(() => new Promise((done) => (accept = done)))
  const onRenamed = vi.fn<(name: string) => void>()
  await show(
    <RequestDialog trigger={<button>Open</button>}>
      <Rename send={send} onRenamed={onRenamed} />
    </RequestDialog>,
  )
  await open.click()
  await userEvent.fill(name, 'Plan')
  // The second Enter comes while the first request runs and must send nothing; the count below
  // confirms it.
  await userEvent.keyboard('{Enter}{Enter}')
  await dialog.getByRole('button', { name: 'Cancel' }).click()
  await open.click()
  await userEvent.fill(name, 'Roadmap')
  // Answers the first opening's request while the second opening holds an unsent text.
  accept('Plan')
  await expect.poll(() => onRenamed.mock.calls).toEqual([['Plan']])
  expect(send).toHaveBeenCalledTimes(1)
  // Checked after `onRenamed` has run: by then the old request has closed its own opening, and
  // this one must still be there with its text.
  await expect.element(name).toHaveValue('Roadmap')
  await userEvent.keyboard('{Enter}')
  accept('Roadmap')
  await expect.element(dialog).not.toBeInTheDocument()
})

test('Escape closes the list of a search field, and then the dialog around it', async () => {
  const search = { text: '', onTextChange: () => {}, placeholder: 'Add a word' }
  await show(
    <RequestDialog trigger={<button>Open</button>}>
      <SearchChips
        label="Words"
        value={[]}
        onValueChange={() => {}}
        options={['plan']}
        search={search}
        renderOption={(word) => word}
        removeLabel={(word) => word}
      />
    </RequestDialog>,
  )
  await open.click()
  await page.getByRole('combobox', { name: 'Words' }).click()
  await expect.element(page.getByRole('option', { name: 'plan' })).toBeVisible()
  await userEvent.keyboard('{Escape}')
  await expect.element(page.getByRole('option', { name: 'plan' })).not.toBeInTheDocument()
  await expect.element(page.getByRole('dialog')).toBeVisible()
  await userEvent.keyboard('{Escape}')
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
})

test('a confirmation sends once, and stays open after a failure', async () => {
  // Only the first call rejects. Later ones return undefined, which counts as success once
  // awaited.
  const send = vi.fn<() => Promise<unknown>>().mockRejectedValueOnce({ code: 'internal', message: '' })
  const onDeleted = vi.fn<() => void>()
  function Deletion() {
    const [isOpen, setOpen] = useState(false)
    return (
      <>
        <button onClick={() => setOpen(true)}>Open</button>
        <ConfirmDialog
          open={isOpen}
          onOpenChange={setOpen}
          title="Delete doc?"
          confirmLabel="Delete"
          send={send}
          failureTitle="Couldn't delete doc"
          onSuccess={onDeleted}
        />
      </>
    )
  }
  await show(<Deletion />)
  await open.click()
  const question = page.getByRole('alertdialog', { name: 'Delete doc?' })
  const confirm = question.getByRole('button', { name: 'Delete' })
  await confirm.click()
  await expect.element(page.getByText("Couldn't delete doc").first()).toBeVisible()
  await expect.element(question).toBeVisible()
  expect(onDeleted).not.toHaveBeenCalled()
  // Two quick presses for one more request: with the failed one that makes two calls of `send`,
  // and one of `onDeleted`.
  await confirm.dblClick()
  await expect.element(question).not.toBeInTheDocument()
  expect(send).toHaveBeenCalledTimes(2)
  expect(onDeleted).toHaveBeenCalledTimes(1)
})
