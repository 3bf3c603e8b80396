import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { renderApp } from '../../../testApp.tsx'
import { createDemoService } from '../../../testService.ts'

test('a refused deletion can be repeated, and the deleted team is gone before the list has been read again', async () => {
  await page.viewport(1280, 800)
  const { client, faults } = createDemoService()
  await renderApp({ client, path: '/senna/settings/teams' })
  const row = page.getByRole('row', { name: /^Mobile/ })
  await expect.element(row).toBeVisible()
  row.getByRole('button', { name: 'Team actions' }).element().focus()
  await userEvent.keyboard('{Enter}{ArrowDown}{Enter}')
  await expect.element(page.getByRole('button', { name: 'Cancel' })).toHaveFocus()
  faults.add('deleteTeam', { error: { status: 403, body: { code: 'forbidden_action', message: 'No' } } })
  const { release } = faults.hold('listWorkspaceTeams')
  await userEvent.keyboard('{Tab}{Enter}')
  await expect.element(page.getByText("Couldn't delete team").first()).toBeVisible()
  await userEvent.keyboard('{Enter}')
  await expect.element(row).not.toBeInTheDocument()
  const next = page.getByRole('row', { name: /^Data/ })
  await expect.element(next.getByRole('button', { name: 'Team actions' })).toHaveFocus()
  release()
})
