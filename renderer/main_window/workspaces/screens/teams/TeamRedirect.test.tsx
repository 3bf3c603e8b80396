/*
 * Opens team addresses in the running app and checks where they lead.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { renderApp } from '../../../testApp.tsx'
import { createDemoService } from '../../../testService.ts'

test('a team’s address leads to its tasks, and one of no team says so within the frame', async () => {
  const { router } = await renderApp({ client: createDemoService().client, path: '/senna/teams/PD' })
  await expect.poll(() => router.state.location.href).toBe('/senna/tasks?team=pd')
  // The lower-case pd is the team's id, not its key PD, and keys are compared exactly, so no team
  // is found.
  await router.navigate({ href: '/senna/teams/pd' })
  await expect.element(page.getByRole('heading', { name: 'Page not found' })).toBeVisible()
  await expect.element(page.getByRole('button', { name: 'Account menu' })).toBeVisible()
})
