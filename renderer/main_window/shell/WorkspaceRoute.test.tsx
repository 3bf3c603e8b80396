/*
 * Opens the whole app at addresses of a workspace and checks what surrounds the pages: the
 * settings command, unknown addresses, a lost membership, the help tours, the recorder card and
 * the suggestion to invite. A demo service answers the requests. Where the recorder or another
 * window matters, a fake desktop joins it, whose events the test emits and whose requests it
 * inspects. Each test makes its own, so what one changes in them doesn't reach the next.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import type { Recording } from '~/api/index.ts'
import type { CaptureInterruption, RecorderState } from '~/bridge/index.ts'
import { createFakeDesktop } from '../core/testing/fakeDesktop.ts'
import { renderApp } from '../testApp.tsx'
import { createDemoService } from '../testService.ts'

test('the settings command leaves the recording bar as it is, and opens another window', async () => {
  const host = createFakeDesktop({ recorder: true })
  const { router } = await renderApp({
    client: createDemoService().client,
    path: '/senna/recording-bar/all-hands',
    host,
  })
  await expect
    .poll(() => {
      // Sent again with each poll, because an event emitted before the app listens would be lost.
      // There may thus be several calls, and the last one is read.
      host.emit('app', 'onOpenSettings')
      return host.request('app', 'reveal').mock.lastCall
    })
    .toEqual(['/senna/settings/preferences'])
  // The settings were asked of the desktop, while this window keeps its address.
  await expect.poll(() => router.state.location.pathname).toBe('/senna/recording-bar/all-hands')
})

test('an unknown address loses neither the frame nor the settings around it', async () => {
  const { router } = await renderApp({ client: createDemoService().client, path: '/senna/nowhere' })
  await expect.element(page.getByRole('heading', { name: 'Page not found' })).toBeVisible()
  await expect.element(page.getByRole('button', { name: 'Account menu' })).toBeVisible()
  // The first address failed inside the frame, with the account menu still there; this one fails
  // inside the settings, which are known by their link back.
  await router.navigate({ href: '/senna/settings/nowhere/else' })
  await expect.element(page.getByRole('link', { name: 'Back to app' })).toBeVisible()
  await expect.element(page.getByRole('heading', { name: 'Page not found' })).toBeVisible()
})

test('who was removed from the workspace comes to another with the next page they open', async () => {
  const { client, data } = createDemoService()
  const { router } = await renderApp({ client, path: '/senna/notifications' })
  const tasks = page.getByRole('link', { name: 'Tasks', exact: true }).first()
  await expect.element(tasks).toBeVisible()
  // Removes only the membership in `senna`, so another workspace remains to go to. Nothing tells
  // the page of the change; it has to find out by itself.
  data.members = data.members.filter(({ user_id, workspace_id }) => user_id !== 'linh' || workspace_id !== 'senna')
  // Pointing at it is enough for the page to notice, and then the other workspace's would be pressed.
  ;(tasks.element() as HTMLElement).click()
  await expect.poll(() => router.state.location.pathname).toBe('/vuon_chung')
})

test('the help menu tells of the area in view, and has the focus again afterwards', async () => {
  await renderApp({ client: createDemoService().client, path: '/senna/notifications' })
  await expect.element(page.getByRole('button', { name: 'Help & resources' })).toBeVisible()
  // The entry in the help menu follows the page, so the test first moves from the notifications to
  // another area.
  await page.getByRole('link', { name: 'Projects', exact: true }).first().click()
  const help = page.getByRole('button', { name: 'Help & resources' })
  await help.click()
  await page.getByRole('menuitem', { name: 'About Projects' }).click()
  await expect.element(page.getByRole('dialog', { name: 'Timeline and roadmaps' })).toBeVisible()
  // Goes on to the next step of the tour, whose title becomes the name of the dialog.
  await userEvent.keyboard('{ArrowRight}')
  await expect.element(page.getByRole('dialog', { name: 'Project status tracking' })).toBeVisible()
  await userEvent.keyboard('{Escape}')
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  // The tour was opened from a menu item that is gone by now, so the focus returns to the button
  // of the menu.
  await expect.element(help).toHaveFocus()
})

test('a link in a tour leads to its page, and the tour stays closed', async () => {
  const { router } = await renderApp({ client: createDemoService().client, path: '/senna/bookings' })
  await page.getByRole('button', { name: 'Help & resources' }).click()
  await page.getByRole('menuitem', { name: 'About Scheduling' }).click()
  // Following the link has to close the tour too, or it would cover the page it led to.
  await page.getByRole('dialog').getByRole('link', { name: 'Booking pages' }).click()
  await expect.poll(() => router.state.location.pathname).toBe('/senna/booking-pages')
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
})

test('a recording that was cut short is told before one that is being saved, but not on its own page', async () => {
  const host = createFakeDesktop({ recorder: true })
  // The casts let these fakes leave out fields that the types ask for.
  const recording = { id: 'portal-kickoff', title: 'Kick-off', workspace_id: 'senna' } as Recording
  const interruption = { recordingId: 'all-hands', workspaceId: 'senna', title: 'All hands' } as CaptureInterruption
  // How things stand once the first interruption has been ended. The list begins with one from
  // `garden`, which the card in `senna` has to pass over to reach `all-hands`.
  const state: RecorderState = {
    capture: { status: 'idle' },
    saving: [{ recording, status: 'saving', progress: 0.999 }],
    interrupted: [{ ...interruption, recordingId: 'other', workspaceId: 'garden' }, interruption],
  }
  // Comes first in the list, so the first press of End is meant for it.
  const earlier = { ...interruption, recordingId: 'sync', title: 'Calendar sync' }
  const getState = host.request('recorder', 'getState')
  getState.mockResolvedValue({ ...state, interrupted: [earlier, interruption] })
  // `getState` gets its new answer before the event goes out, so the app finds `sync` gone whether
  // it takes the state from the event or asks again.
  host.request('recorder', 'endInterrupted').mockImplementation(async () => {
    getState.mockResolvedValue(state)
    host.emit('recorder', 'onChange', state)
    return { type: 'ended' }
  })
  await renderApp({ client: createDemoService().client, path: '/senna/tasks', host })
  const end = page.getByRole('button', { name: 'End', exact: true })
  await expect.element(end).toBeVisible()
  await end.click()
  const next = page.getByRole('link', { name: 'All hands', exact: true }).last()
  await expect.element(next).toBeVisible()
  // Another press of Enter would answer for the next one.
  await expect.element(page.getByRole('main')).toHaveFocus()
  // Leads to the page of the interrupted recording. The card doesn't repeat the interruption
  // there, which gives the recording that is being saved its turn.
  await next.click()
  // 0.999 is shown as 99%, since rounding up would claim 100% before the end.
  await expect.element(page.getByText('Saving recording 99%')).toBeVisible()
  const error = { type: 'failed' as const, error: { name: 'Error', message: 'No connection' } }
  host.emit('recorder', 'onChange', { ...state, saving: [{ recording, status: 'failed', error }] })
  await page.getByRole('button', { name: 'Retry' }).click()
  // Compares the whole list of calls, so a second retry would fail the test as well.
  expect(host.request('recorder', 'retryDelivery').mock.calls).toEqual([['portal-kickoff']])
})

test('who was invited is suggested no more, and a dismissal keeps those of other windows', async () => {
  // Valid JSON, but not the list that is stored later; the suggestion has to appear all the same.
  localStorage.setItem('workspace-membership-suggestion-dismissed', '{}')
  await renderApp({ client: createDemoService().client, path: '/senna/tasks' })
  const count = page.getByText(/^\d+ teammates? you can invite$/)
  await expect.element(count).toBeVisible()
  // `parseInt` stops at the first character that is no digit, so `5 teammates you can invite`
  // gives 5.
  const before = Number.parseInt(count.element().textContent)
  await page.getByRole('button', { name: 'Invite', exact: true }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Send invites' }).click()
  // The invitations go to three of the suggested teammates, so 5 would become 2.
  await expect.poll(() => Number.parseInt(count.element().textContent)).toBe(before - 3)
  // Plays another window that dismissed its own suggestion in the meantime. The dismissal here has
  // to start from what is stored now, or `garden` would be lost.
  localStorage.setItem('workspace-membership-suggestion-dismissed', '["garden"]')
  await page.getByRole('button', { name: 'Dismiss', exact: true }).click()
  await expect.element(count).not.toBeInTheDocument()
  expect(localStorage.getItem('workspace-membership-suggestion-dismissed')).toBe('["garden","senna"]')
})
