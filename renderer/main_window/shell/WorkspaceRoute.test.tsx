import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { createFakeDesktop } from '../core/testing/fakeDesktop.ts'
import { renderApp } from '../testApp.tsx'
import { createDemoService } from '../testService.ts'

beforeEach(() => page.viewport(1280, 800))

test('the settings command leaves the recording bar as it is, and opens another window', async () => {
  const host = createFakeDesktop({ recorder: true })
  const { router } = await renderApp({
    client: createDemoService().client,
    path: '/senna/recording-bar/all-hands',
    host,
  })
  await expect
    .poll(() => {
      host.emit('app', 'onOpenSettings')
      return host.request('app', 'reveal').mock.lastCall
    })
    .toEqual(['/senna/settings/preferences'])
  expect(router.state.location.pathname).toBe('/senna/recording-bar/all-hands')
})

test('the help menu tells of the area in view, and has the focus again afterwards', async () => {
  await renderApp({ client: createDemoService().client, path: '/senna/notifications' })
  await expect.element(page.getByRole('button', { name: 'Help & resources' })).toBeVisible()
  await page.getByRole('link', { name: 'Projects', exact: true }).first().click()
  const help = page.getByRole('button', { name: 'Help & resources' })
  await help.click()
  await page.getByRole('menuitem', { name: 'About Projects' }).click()
  await expect.element(page.getByRole('dialog', { name: 'Timeline and roadmaps' })).toBeVisible()
  await userEvent.keyboard('{ArrowRight}')
  await expect.element(page.getByRole('dialog', { name: 'Project status tracking' })).toBeVisible()
  await userEvent.keyboard('{Escape}')
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  await expect.element(help).toHaveFocus()
})
