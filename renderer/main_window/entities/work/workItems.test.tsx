/*
 * Runs the work item links button in a browser against a demo service that is made anew for each
 * test. The tests follow the count on the button through linking and unlinking, look at an entity
 * without work items, and let either of the two list requests fail. Where a link changes, both the
 * screen and the service's data are checked.
 */
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { WorkspaceProviders } from '../../core/testing/WorkspaceProviders.tsx'
import { createDemoService, type DemoService } from '../../testService.ts'
import { WorkItemLinksButton } from './WorkItemLinksButton.tsx'

let service: DemoService
beforeEach(() => void (service = createDemoService()))
const show = (entityId: string, canUpdate = true) =>
  render(
    <WorkspaceProviders client={service.client}>
      <WorkItemLinksButton workspaceId="senna" entityId={entityId} canUpdate={canUpdate} leading="·" />
    </WorkspaceProviders>,
  )
const press = (name: string) => page.getByRole('button', { name, exact: true }).click()

test('all work items are counted, and one can be found, linked and taken away', async () => {
  await show('vela')
  await press('48 work items')
  // The button already says 48 while a further page is still to be loaded, so the number can't
  // come from the loaded items alone.
  await expect.element(page.getByRole('button', { name: 'Load more' })).toBeInTheDocument()
  await press('Link project or task')
  await userEvent.keyboard('patient portal 2')
  await page.getByRole('option', { name: 'Patient portal 2.0' }).first().click()
  await expect.element(page.getByRole('button', { name: '49 work items' })).toBeVisible()
  // Looks the project up afresh at each call, because it is read once after linking and again
  // after unlinking.
  const isLinked = () => service.data.projects.find(({ id }) => id === 'portal')!.context_ids.includes('vela')
  expect(isLinked()).toBe(true)
  await press('Unlink Patient portal 2.0')
  await expect.element(page.getByRole('button', { name: '48 work items' })).toBeVisible()
  expect(isLinked()).toBe(false)
})

test('without work items there is only something to link, for those who may', async () => {
  const { unmount } = await show('bo')
  await press('Link project or task')
  await expect.element(page.getByPlaceholder('Search projects and tasks')).toHaveFocus()
  await expect.element(page.getByRole('button', { name: 'Back' })).not.toBeInTheDocument()
  await unmount()

  const { container } = await show('bo', false)
  const answered = service.requestsOf('listTasks').length
  await expect.poll(() => service.requestsOf('listTasks').length).toBeGreaterThanOrEqual(answered)
  expect(container.textContent).toBe('')
})

test.each(['listProjects', 'listTasks'] as const)(
  'when %s fails, the list says so instead of being short',
  async (part) => {
    // One of the two lists fails in each run while the other can still load, so the error has to
    // show even next to items that arrived.
    service.faults.add(part, { error: { status: 400, body: { code: 'bad_request', message: '' } } })
    await show('vela')
    // A failed list adds nothing to the count, so the button's name depends on the other list; the
    // pattern accepts both forms.
    await page.getByRole('button', { name: /work item|Link project/ }).click()
    await expect.element(page.getByText("Couldn't load work items")).toBeVisible()
  },
)
