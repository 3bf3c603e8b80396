/*
 * Runs the join pages in a browser against a demo service, signed in as a user whose situation
 * fits the case: invited, without any choice, or waiting for approval. The tests steer the service
 * by losing, failing or holding single requests, then check what the user sees and where the
 * router ends up. Each test creates its own service, so no answer carries over to the next.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { api } from '~/api/index.ts'
import { renderApp } from '../../../testApp.tsx'
import { createDemoService } from '../../../testService.ts'

beforeEach(() => page.viewport(1280, 1000))

test('an invite comes before the discovery of the same workspace, and opens it though the answer is lost', async () => {
  const service = createDemoService({ user: 'marcus' })
  const { router, events } = await renderApp({ client: service.client, path: '/join' })
  await expect.element(page.getByRole('heading', { name: 'Join your team' })).toBeVisible()
  // The workspace is open to discovery as well, so a second card here would mean that the filter
  // had failed.
  expect(page.getByRole('listitem').elements()).toHaveLength(1)
  expect(events.filter(([, name]) => name === 'workspace:join_discovery_view')).toEqual([
    ['capture', 'workspace:join_discovery_view', { workspace_count: 0, invite_count: 1, has_pending_request: false }],
  ])
  // The service takes the answer, but the reply is lost. The window must reach the workspace all
  // the same.
  service.faults.add('respondToWorkspaceInvite', { loseAnswer: true })
  await page.getByRole('button', { name: 'Accept' }).click()
  await expect.poll(() => router.state.location.pathname).toBe('/senna_labs')
})

test('an invite opens once the network is back, and a double click answers it once', async () => {
  const service = createDemoService({ user: 'marcus' })
  // The high count keeps the fetch failing through automatic retries until mend lifts the fault.
  const mend = service.faults.add('fetchWorkspaceInvite', { close: true, times: 99 })
  const { router } = await renderApp({ client: service.client, path: '/join/labs-welcomes-marcus' })
  await expect.element(page.getByText("Couldn't load invite")).toBeVisible()
  mend()
  // No retry button is clicked: the online event alone has to bring the invite back.
  window.dispatchEvent(new Event('online'))
  await page.getByRole('button', { name: 'Accept invite' }).dblClick()
  await expect.poll(() => router.state.location.pathname).toBe('/senna_labs')
  // Arriving in the workspace wouldn't reveal a second request, so the requests are counted.
  expect(service.requestsOf('respondToWorkspaceInvite')).toHaveLength(1)
  await expect.element(page.getByRole('main').getByText('Home', { exact: true })).toBeVisible()
  // The same link again, now with the invite used up: the page offers the way home.
  await router.navigate({ href: '/join/labs-welcomes-marcus' })
  await expect.element(page.getByText('This invite may have expired or already been used.')).toBeVisible()
  await expect.element(page.getByRole('link', { name: 'Back to home' })).toBeVisible()
})

test('the address of a new workspace follows its name until it is typed by hand, and both stay while they are sent', async () => {
  const service = createDemoService({ user: 'minh' })
  const { router } = await renderApp({ client: service.client, path: '/join' })
  const name = page.getByRole('textbox', { name: 'Workspace name' })
  const key = page.getByRole('textbox', { name: 'Workspace URL' })
  // This user has nothing to choose from, so the form takes the focus at once.
  await expect.element(name).toHaveFocus()
  // The leading space checks that the address doesn't begin with an underscore, and the length
  // that it is cut at 20 characters.
  await userEvent.keyboard(' My Team of the Northern Clinics')
  await expect.element(key).toHaveValue('my_team_of_the_north')
  await userEvent.clear(key)
  // The input cleans up typed text too: capitals become small, and the hyphen and the space become
  // underscores.
  await userEvent.type(key, 'Team-A b')
  await expect.element(key).toHaveValue('team_a_b')
  // A change to the name must now leave the address alone.
  await userEvent.type(name, '!')
  await expect.element(key).toHaveValue('team_a_b')
  const create = page.getByRole('button', { name: 'Create workspace' })
  // Name and address are filled in, but no language is chosen yet.
  await expect.element(create).toBeDisabled()
  await page.getByRole('combobox', { name: 'Language' }).click()
  await page.getByRole('option', { name: 'Vietnamese' }).click()
  const { arrived, release } = service.faults.hold('createWorkspace')
  // Choosing the language moved the focus away; Enter has to be pressed in a text field to submit
  // the form.
  await name.click()
  await userEvent.keyboard('{Enter}')
  await arrived
  // Typed while the request is held, this mark must be ignored: the name keeps the single one from
  // before. The field must also keep its focus, which a disabled input would not.
  await userEvent.keyboard('!')
  await expect.element(name).toHaveFocus()
  await expect.element(name).toHaveValue(' My Team of the Northern Clinics!')
  release()
  await expect.poll(() => router.state.location.pathname).toBe('/team_a_b')
})

test('who is let in while waiting is told, and opens the workspace', async () => {
  // Only intervals are faked, since the polling runs on them. Timeouts stay real, so the waiting
  // expectations still work.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  // Registered before anything can fail, so the real timers return even after a failed test.
  onTestFinished(() => void vi.useRealTimers())
  const service = createDemoService({ user: 'thu' })
  const { router } = await renderApp({ client: service.client, path: '/join' })
  await expect.element(page.getByText('Pending approval')).toBeVisible()
  // The approval comes from another user's client on the same service, so the page learns of it
  // only by polling. An error here throws at once instead of showing up later as a missing text.
  await api.resolveWorkspaceJoinRequest({
    client: service.clientOf('linh'),
    path: { workspace_id: 'senna', request_id: 'join-thu' },
    body: { action: 'approve' },
    throwOnError: true,
  })
  // The step must cover at least one polling interval, or the page would never ask again.
  vi.advanceTimersByTime(30_000)
  await expect.element(page.getByText('Your request was approved.')).toBeVisible()
  await page.getByRole('link', { name: 'Open' }).click()
  await expect.poll(() => router.state.location.pathname).toBe('/senna')
})
