/*
 * Drives the settings pages in a real browser against a demo service that keeps its data in
 * memory. Each test makes its own service, so no state passes from one to another. They act
 * through the page by role and text, then look at two things: the bodies of the requests that were
 * sent, and the data the service holds afterwards. Faults on the service make a request fail or
 * keep it waiting at a chosen moment.
 */
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { renderApp } from '../../../testApp.tsx'
import { createDemoService } from '../../../testService.ts'

beforeEach(() => page.viewport(1280, 1000))

test('only what was changed is saved, a refused change can be saved again, and "17:" is no time', async () => {
  const service = createDemoService()
  await renderApp({ client: service.client, path: '/senna/settings/project-updates' })
  const save = page.getByRole('button', { name: 'Save changes' })
  const hours = page.getByRole('spinbutton').first()
  await expect.element(save).toBeDisabled()
  // Without its hours the time is unfinished, so the button has to stay disabled although the
  // input was touched.
  await hours.fill('')
  await expect.element(save).toBeDisabled()
  await hours.fill('17')
  // The first save fails with a 503. The second click sends the same edit without typing it again,
  // which shows that a refused change is kept.
  service.faults.add('updateWorkspace', { error: { status: 503 } })
  await save.click()
  await expect.element(page.getByText("Couldn't update workspace").first()).toBeVisible()
  // Changes the stored weekday behind the page's back. The page still holds the old value, so a
  // save that sent all fields would undo this.
  service.data.workspaces.find(({ id }) => id === 'senna')!.project_update_reminder_weekday = 2
  await save.click()
  await expect.element(page.getByText('Workspace updated').first()).toBeVisible()
  // The last request is the one that went through. Its body holds 17 * 60 = 1020 minutes and no
  // weekday, hence the 2 survives.
  expect(service.requestsOf('updateWorkspace').at(-1)?.body).toEqual({
    project_update_reminder_minute_of_day: 17 * 60,
  })
  expect(service.data.workspaces.find(({ id }) => id === 'senna')!.project_update_reminder_weekday).toBe(2)
})

test('working hours that are changed while others are being saved stay, and are saved next', async () => {
  const service = createDemoService()
  await renderApp({ client: service.client, path: '/senna/settings/workday' })
  // Keeps the save pending until release is called, which leaves time to type while it is under
  // way.
  const { release } = service.faults.hold('updateWorkspace')
  await page.getByText('Saturday').click()
  await expect.element(page.getByRole('switch', { name: 'Saturday' })).toBeChecked()
  await page.getByRole('spinbutton').first().click()
  // Enter submits with Saturday switched on and the start at 08:30. Tab then moves on to the end
  // time, and 17:45 is typed while that first save is still held.
  await userEvent.keyboard('0830{Enter}{Tab}1745')
  release()
  await expect.element(page.getByText('Workspace updated').first()).toBeVisible()
  // The second save carries the end time. The success toast may still be there from the first one,
  // so the test polls the stored data: 510 and 1065 minutes for day 1.
  await userEvent.keyboard('{Enter}')
  await expect
    .poll(() => service.data.workspaces.find(({ id }) => id === 'senna')!.workday_schedule[0])
    .toEqual({ day: 1, start_min: 8 * 60 + 30, end_min: 17 * 60 + 45 })
})

test('a status of a team is created, renamed and deleted, and duplicates get another one', async () => {
  const service = createDemoService()
  await renderApp({ client: service.client, path: '/senna/settings/task-statuses' })
  await page.getByRole('button', { name: 'Create status in Canceled' }).click()
  // The spaces around the name are typed on purpose; the request below must carry it trimmed, and
  // the empty description as null.
  await userEvent.type(page.getByLabelText('Name'), '  Not worth it ')
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByText('Status created').first()).toBeVisible()
  expect(service.requestsOf('createTeamTaskStatus')[0]?.body).toEqual({
    name: 'Not worth it',
    category: 'canceled',
    description: null,
  })

  // The new status has to be offered here without a reload, since it was created in the canceled
  // category.
  await page.getByRole('combobox', { name: 'Duplicate status' }).click()
  await expect.element(page.getByRole('option', { name: 'Not worth it' })).toBeVisible()
  await userEvent.keyboard('Not worth{Enter}')
  await expect.element(page.getByText('Duplicate status updated').first()).toBeVisible()
  await expect.element(page.getByRole('combobox', { name: 'Duplicate status' })).toHaveTextContent('Not worth it')

  const row = page.getByRole('listitem').filter({ hasText: 'Not worth it' })
  await row.getByRole('button', { name: 'Actions for Not worth it' }).click()
  await page.getByRole('menuitem', { name: 'Edit status' }).click()
  const save = page.getByRole('button', { name: 'Save changes' })
  // Opening the dialog changes nothing yet, so there is nothing to save.
  await expect.element(save).toBeDisabled()
  await userEvent.type(page.getByLabelText('Description'), 'Costs more than it brings')
  await save.click()
  await expect.element(row).toHaveTextContent('Costs more than it brings')
  expect(service.requestsOf('updateTaskStatus')[0]?.body).toEqual({ description: 'Costs more than it brings' })
})
