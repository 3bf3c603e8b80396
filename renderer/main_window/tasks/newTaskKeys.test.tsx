/*
 * Tests in a real browser that fast typing around the dialog for a new task ends up where it
 * belongs. Both tests start from a focused row, where single letters are shortcuts, and open the
 * dialog with the letter c. One types into it straight away through an input method, the other
 * goes on typing while the task is being sent.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { compose, endComposition } from '~/ui/kit/compose.ts'
import { renderApp } from '../testApp.tsx'
import { createDemoService } from '../testService.ts'
// Loaded with the test, and not while it waits for it.
import './screens/TasksPage.tsx'

const row = page.getByRole('listitem', { name: 'Moved instances drift across daylight saving' })
const title = page.getByRole('textbox', { name: 'Task title' })

/** At the row of a task. */
async function begin() {
  const service = createDemoService()
  await renderApp({ client: service.client, path: '/senna/tasks' })
  await expect.element(row).toBeVisible()
  row.element().focus()
  return service
}

/** As people do. */
async function type(text: string) {
  for (const key of text) {
    await userEvent.keyboard(key)
    // A pause between keys gives the app time to react to each one, as it would with a person
    // typing.
    await new Promise((resolve) => setTimeout(resolve, 80))
  }
}

test('the letters of an input method stand in a new title in the order in which they were typed', async () => {
  await begin()
  // Its code comes in the idle time after a start.
  await userEvent.keyboard('c')
  await expect.element(title).toHaveFocus()
  await userEvent.keyboard('{Escape}')
  await expect.element(title).not.toBeInTheDocument()

  // No wait for the title this time: V and i follow the c at once.
  await userEvent.keyboard('cVi')
  await compose('ệ')
  await endComposition('ệ')
  await userEvent.keyboard('t')
  await expect.element(title).toHaveValue('Việt')
})

test('what is typed while a new task is being sent changes neither it nor the task from which it was begun', async () => {
  const service = await begin()
  // Keeps the request from being answered until `release` is called, so the typing in between
  // surely falls into the time of sending.
  const { arrived, release } = service.faults.hold('createTask')
  await userEvent.keyboard('c')
  await expect.element(title).toHaveFocus()
  await type('Call')
  await userEvent.keyboard('{Enter}')
  await arrived
  await type('Print')
  await expect.element(title).toHaveValue('Call')
  release()
  await expect.element(row).toHaveFocus()
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  // P is the letter of the priority picker, so an open list would mean that "Print" had reached
  // the row behind the dialog.
  await expect.element(page.getByRole('listbox')).not.toBeInTheDocument()
  expect(service.requestsOf('updateTask')).toEqual([])
})
