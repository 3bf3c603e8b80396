/*
 * Runs the teams settings page in a browser against a demo service, mostly by keyboard. The key
 * presses depend on where the focus is, so the order of the menu items, fields and buttons is part
 * of what is tested.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { renderApp } from '../../../testApp.tsx'
import { createDemoService } from '../../../testService.ts'

test('a refused deletion can be repeated, and the deleted team is gone before the list has been read again', async () => {
  const { client, faults } = createDemoService()
  await renderApp({ client, path: '/senna/settings/teams' })
  const row = page.getByRole('row', { name: /^Mobile/ })
  await expect.element(row).toBeVisible()
  row.getByRole('button', { name: 'Team actions' }).element().focus()
  await userEvent.keyboard('{Enter}{ArrowDown}{Enter}')
  // The focus starts on Cancel, so one Tab leads to the confirming button below.
  await expect.element(page.getByRole('button', { name: 'Cancel' })).toHaveFocus()
  faults.add('deleteTeam', { error: { status: 403, body: { code: 'forbidden_action', message: 'No' } } })
  // Holds back the next reading of the list, so the row has to vanish without a new answer from
  // the service.
  const { release } = faults.hold('listWorkspaceTeams')
  await userEvent.keyboard('{Tab}{Enter}')
  await expect.element(page.getByText("Couldn't delete team").first()).toBeVisible()
  // The focus is still on the confirming button after the refusal, so Enter alone sends the
  // deletion again.
  await userEvent.keyboard('{Enter}')
  await expect.element(row).not.toBeInTheDocument()
  // The focus moves on to another row instead of being lost with the deleted one.
  await expect.element(page.getByRole('row', { name: /^Data/ })).toHaveFocus()
  release()
})

test('a team and its icon are made by keyboard alone', async () => {
  const service = createDemoService()
  await renderApp({ client: service.client, path: '/senna/settings/teams' })
  await page.getByRole('button', { name: 'Create team' }).click()
  // The first Tab goes to the key, which the name has already filled with GAR, the second to the
  // icon.
  await userEvent.keyboard('Gardeners{Tab}{Tab}{Enter}')
  await expect.element(page.getByRole('searchbox', { name: 'Search emoji' })).toHaveFocus()
  await userEvent.keyboard('seedling{Enter}')
  await expect.element(page.getByRole('button', { name: 'Change icon' })).toHaveFocus()
  // Back from the icon to the key field, where Enter submits the form.
  await userEvent.keyboard('{Shift>}{Tab}{/Shift}{Enter}')
  await expect
    .poll(() => service.requestsOf('createTeam').map(({ body }) => body))
    .toMatchObject([{ name: 'Gardeners', accessory: { emoji: 'seedling' } }])
})
