/*
 * Checks that an edit made during a running save survives it: the text typed meanwhile stays in
 * the field, and a second save sends it to the service.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { renderApp } from '../../testApp.tsx'
import { createDemoService } from '../../testService.ts'

test('letters typed while the name is being saved stay, and are saved next', async () => {
  const service = createDemoService()
  await renderApp({ client: service.client, path: '/senna/settings/workspace' })
  const name = page.getByLabelText('Name')
  await name.fill('Senna Care')
  // The held request keeps the first save open, so the letters typed after it has arrived are sure
  // to fall between sending and answer.
  const { arrived, release } = service.faults.hold('updateWorkspace')
  await userEvent.keyboard('{Enter}')
  await arrived
  await userEvent.keyboard(' Group')
  release()
  await expect.element(page.getByText('Workspace updated').first()).toBeVisible()
  await expect.element(name).toHaveValue('Senna Care Group')
  await page.getByRole('button', { name: 'Save changes' }).click()
  await expect.poll(() => service.data.workspaces.find(({ id }) => id === 'senna')!.name).toBe('Senna Care Group')
  await expect.element(page.getByRole('button', { name: 'Save changes' })).toBeDisabled()
})
