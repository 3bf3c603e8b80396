/*
 * Runs the whole app in a browser through `renderApp`, with a fake service behind the API client
 * and a fake desktop as the host. `serviceWith` builds the service for one user's workspaces, and
 * a test changes its answers midway to play a refusal, a lost membership or another user. What
 * comes from outside the page arrives through `host.emit` or a window event. The outcome is then
 * read from the router's location, the visible elements and the calls the host received, mostly by
 * polling, since the app reacts asynchronously.
 */
import { describe, expect, onTestFinished, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { cleanup } from 'vitest-browser-react'
import type { SignInResult } from '~/bridge/index.ts'
import { createFakeDesktop, type FakeHost } from './core/testing/fakeDesktop.ts'
import { createFakeService, refusal, type ServiceRequest } from './core/testing/fakeService.ts'
import { session, user, workspace } from './core/testing/records.ts'
import { openedWorkspace } from './core/session/openedWorkspace.ts'
import { renderApp } from './testApp.tsx'

const [sales, design] = [workspace('sales'), workspace('design')]
const an = user('an')

/** A service where `an` belongs to these workspaces. */
function serviceWith(...workspaces: (typeof sales)[]) {
  // Both answers read this one array at each call. A test that shifts a workspace out of `belongs`
  // therefore takes the user out of it for the list and the session alike.
  const belongs = [...workspaces]
  const service = createFakeService({
    listWorkspaces: () => belongs,
    // A key that is absent or not among the workspaces gives a session whose workspace is null,
    // not a refusal.
    getCurrentSession: ({ query }: ServiceRequest) =>
      session(an, belongs.find(({ url_key }) => url_key === query.workspace_key) ?? null),
  })
  return { ...service, belongs }
}

const homePage = page.getByLabelText('Breadcrumb').getByText('Home')
const signInButton = page.getByRole('button', { name: 'Continue with Google' })

describe('the start screen', () => {
  // In the second row `id-gone` matches neither workspace, so the first in the list wins and the
  // path is `/sales`. With `design.id` the stored choice wins over that order, and an empty list
  // ends at `/join`.
  test.each([
    ['the workspace used last', [sales, design], design.id, '/design'],
    ['the first when the last is gone', [sales, design], 'id-gone', '/sales'],
    ['joining for who has none', [], null, '/join'],
  ])('opens %s', async (_, workspaces, lastWorkspaceId, path) => {
    const host = createFakeDesktop({ preferences: { lastWorkspaceId } })
    // Taken before the render, so the comparison at the end catches a redirect that adds a history
    // entry instead of replacing the current one. With an added entry, going back would only lead
    // to the redirect again.
    const entries = history.length
    const { router } = await renderApp({ client: serviceWith(...workspaces).client, host })
    await expect.poll(() => router.state.location.pathname).toBe(path)
    expect(history.length).toBe(entries)
  })

  test.each([
    ['by itself', false],
    ['at a press', true],
  ])('says why the workspaces are missing, and goes on %s once they come', async (_, isPressed) => {
    // Else the page may be quicker than the press.
    if (isPressed) vi.useFakeTimers({ toFake: ['setInterval'] })
    // Registered for both rows, and run even when the test fails, so that a faked interval can't
    // leak into later tests. Only `setInterval` is faked and nothing advances it; other timers
    // keep running.
    onTestFinished(() => void vi.useRealTimers())
    const { client, answers } = serviceWith(sales)
    // The working answer is kept so that it can be put back later. The refusal is in place before
    // the render, which makes the very first read fail.
    const list = answers.listWorkspaces
    answers.listWorkspaces = () => refusal('bad_request')
    const { router } = await renderApp({ client })
    await expect.element(page.getByRole('alert')).toHaveTextContent("Couldn't load workspacesRefused: bad_request")
    answers.listWorkspaces = list
    if (isPressed) await page.getByRole('button', { name: 'Try again' }).click()
    await expect.poll(() => router.state.location.pathname).toBe('/sales')
  })
})

describe('signing in', () => {
  test('a path that came while signed out shows after the sign-in', async () => {
    const { host, router } = await renderApp({ client: serviceWith(sales).client, status: 'signedOut' })
    await expect.element(signInButton).toBeVisible()
    // The order matters: the path arrives while nobody is signed in, so the app has to keep it
    // until the status changes. `/sales/nowhere` has no page of its own, which tells it apart from
    // `/sales`, where a plain start would end.
    host.emit('app', 'onNavigate', '/sales/nowhere')
    host.emit('auth', 'onStatusChange', 'signedIn')
    await expect.element(page.getByRole('heading', { name: 'Page not found' })).toBeVisible()
    await expect.poll(() => router.state.location.pathname).toBe('/sales/nowhere')
  })

  test('one at a time; a cancelled one is silent, a refused one says why', async () => {
    const { host } = await renderApp({ client: serviceWith().client, status: 'signedOut' })
    // The sign-in stays pending until the test resolves this promise, which gives it time to look
    // at the disabled button and the hint.
    const end = Promise.withResolvers<SignInResult>()
    host.request('auth', 'signIn').mockReturnValueOnce(end.promise)
    await signInButton.click()
    await expect.element(page.getByRole('button', { name: 'Continue with email' })).toBeDisabled()
    await expect.element(page.getByText('Finish signing in from your browser.')).toBeVisible()
    await page.getByRole('button', { name: 'Cancel sign-in' }).click()
    expect(host.request('auth', 'cancelSignIn')).toHaveBeenCalledOnce()
    // Cancelling only sends a request to the host. The attempt is over once its own promise
    // settles, here as `canceled`.
    end.resolve({ type: 'canceled' })

    await expect.element(page.getByText('New here? Signing in creates your account.')).toBeVisible()
    await expect.element(signInButton).toHaveFocus()
    // `elements()` looks once and doesn't wait. It proves something only because the lines before
    // have already waited for the screen to return to its resting state.
    expect(page.getByText("Couldn't sign in").elements()).toEqual([])
    host.request('auth', 'signIn').mockResolvedValueOnce({ type: 'error', code: 'access_denied', message: 'no' })
    await signInButton.click()
    await expect.element(page.getByText('Access was declined.').first()).toBeVisible()
    expect(host.request('auth', 'signIn')).toHaveBeenLastCalledWith({ provider: 'google', language: 'en' })
  })

  test('the next user sees nothing of the one before', async () => {
    const service = serviceWith(sales)
    const { host, router } = await renderApp({ client: service.client, path: '/sales' })
    await expect.element(homePage).toBeVisible()
    host.emit('auth', 'onStatusChange', 'signedOut')
    await expect.element(signInButton).toBeVisible()

    const answer = Promise.withResolvers<unknown>()
    // Swapped after the sign-out and before the sign-in, so the next user's session hangs and the
    // loading state can be examined. Workspace content seen during that time could only come from
    // the user before.
    service.answers.getCurrentSession = () => answer.promise
    host.emit('auth', 'onStatusChange', 'signedIn')
    await expect.element(page.getByRole('status').getByText('Loading workspace')).toBeVisible()
    expect(homePage.elements()).toEqual([])
    // An answer may be a plain value as well as a function. The new list and sessions are set
    // before the held answer is released, so whatever is asked next already belongs to the new
    // user.
    service.answers.listWorkspaces = [design]
    service.answers.getCurrentSession = ({ query }) =>
      session(user('binh'), query.workspace_key === 'design' ? design : null)
    // The first answer has no workspace: `binh` isn't in `sales`, whose path is still open. The
    // app must go on to `/design`, the one workspace in the new list.
    answer.resolve(session(user('binh'), null))
    await expect.poll(() => router.state.location.pathname).toBe('/design')
  })
})

describe('a workspace', () => {
  test('another one takes its place whole, and is opened next time', async () => {
    const { host, router, events } = await renderApp({
      client: serviceWith(sales, design).client,
      path: '/sales/nowhere',
    })
    await expect.element(page.getByRole('heading', { name: 'Page not found' })).toBeVisible()
    // Both workspaces show the same heading, so its text can't tell whether the screen was
    // replaced. The element itself is kept, and must be detached from the document at the end.
    const screen = page.getByRole('heading', { name: 'Page not found' }).element()
    await router.navigate({ href: '/design/nowhere' })
    const remember = host.request('preferences', 'setLastWorkspaceId')
    // The mock also holds the calls made before this point, so the list starts with `sales` from
    // the first render. Each workspace is remembered once, in the order of opening.
    await expect.poll(() => remember.mock.calls).toEqual([[sales.id], [design.id]])
    expect(events.filter(([name]) => name === 'group').map(([, , id]) => id)).toEqual([sales.id, design.id])
    await expect.element(page.getByRole('heading', { name: 'Page not found' })).toBeVisible()
    expect(screen.isConnected).toBe(false)
  })

  test('opened last is asked for while the workspaces are still being read, until the user signs out', async () => {
    const service = serviceWith(sales)
    await renderApp({ client: service.client, path: '/sales' })
    await expect.element(homePage).toBeVisible()
    // Only the rendered app goes away. What was noted about the opened workspace outlives it, and
    // the second render starts from that.
    await cleanup()

    // The list is held back, so a session request for `sales` during this time can't have been
    // derived from it.
    const workspaces = Promise.withResolvers<unknown>()
    service.answers.listWorkspaces = () => workspaces.promise
    const sessions = () => service.requests.filter(({ id }) => id === 'getCurrentSession')
    const { host } = await renderApp({ client: service.client })
    // `requests` goes on counting across both renders: one session request from the first, one
    // from the second.
    await expect.poll(sessions).toHaveLength(2)
    expect(sessions()[1]!.query).toEqual({ workspace_key: 'sales' })
    workspaces.resolve([sales])
    await expect.element(homePage).toBeVisible()
    host.emit('auth', 'onStatusChange', 'signedOut')
    await expect.element(signInButton).toBeVisible()
    expect(openedWorkspace.get()).toBeNull()
  })

  test('that the user has left leads to the next, without going back and forth', async () => {
    const service = serviceWith(sales, design)
    const host = createFakeDesktop({ preferences: { lastWorkspaceId: sales.id } })
    const { router } = await renderApp({ client: service.client, host })
    await expect.poll(() => router.state.location.pathname).toBe('/sales')
    service.belongs.shift()
    // Subscribed after the arrival at `/sales`, so that visit isn't counted. One more is
    // tolerated, as the remembered workspace may be tried before the app learns that it is gone; a
    // second would mean bouncing between paths.
    const visited: string[] = []
    router.subscribe('onBeforeLoad', ({ toLocation }) => void visited.push(toLocation.pathname))
    await router.navigate({ href: '/' })
    await expect.poll(() => router.state.location.pathname).toBe('/design')
    await expect.element(homePage).toBeVisible()
    expect(visited.filter((path) => path === '/sales').length).toBeLessThanOrEqual(1)
  })

  test('from which the user has been removed says so, and leads to the next', async () => {
    const service = serviceWith(sales, design)
    const { router } = await renderApp({ client: service.client, path: '/sales' })
    await expect.element(homePage).toBeVisible()
    service.belongs.shift()
    // Nothing has told the page about the removal so far. Coming to the front is what makes it ask
    // again.
    window.dispatchEvent(new Event('focus'))
    await expect.poll(() => router.state.location.pathname).toBe('/design')
    await expect.element(page.getByText(`You no longer have access to ${sales.name}`)).toBeVisible()
  })

  test.each([
    ['while it is in sight', ({ emit }: FakeHost) => emit('auth', 'onStatusChange', 'signedIn')],
    ['once it comes to the front', () => window.dispatchEvent(new Event('focus'))],
  ])('of another user, who signed in elsewhere, starts afresh %s', async (_, notice) => {
    const service = serviceWith(sales)
    const { host } = await renderApp({ client: service.client, path: '/sales/nowhere' })
    await expect.element(page.getByRole('heading', { name: 'Page not found' })).toBeVisible()
    // The path, the workspace and the heading stay the same for the other user, so only the loss
    // of this element shows a fresh start. Its loss is awaited before the heading is looked for,
    // or the old heading would satisfy that check.
    const screen = page.getByRole('heading', { name: 'Page not found' }).element()
    service.answers.getCurrentSession = session(user('binh'), sales)
    notice(host)
    await expect.poll(() => screen.isConnected).toBe(false)
    await expect.element(page.getByRole('heading', { name: 'Page not found' })).toBeVisible()
  })

  test('opens its own settings from the menu', async () => {
    const { host, router } = await renderApp({ client: serviceWith(sales).client, path: '/sales' })
    await expect.element(homePage).toBeVisible()
    host.emit('app', 'onOpenSettings')
    await expect.poll(() => router.state.location.pathname).toBe('/sales/settings/preferences')
  })
})

test.each([
  ['/sales/settings', '/sales/settings/preferences'],
  ['/sales/settings/', '/sales/settings/preferences'],
  ['/sales/projects/p1/activity', '/sales/projects/p1?section=activity#activity'],
  ['/sales/projects/p1/timeline', '/sales/projects/p1/tasks?view=timeline'],
])('%s leads to %s', async (path, target) => {
  // As on the start screen, a redirect must not lengthen the history. The target is compared with
  // `href`, which holds the query and the hash too, such as `?section=activity#activity`.
  const entries = history.length
  const { router } = await renderApp({ client: serviceWith(sales).client, path })
  await expect.poll(() => router.state.location.href).toBe(target)
  expect(history.length).toBe(entries)
})

test('the language follows the preferences at once', async () => {
  const host = createFakeDesktop()
  await renderApp({ client: serviceWith().client, status: 'signedOut', host })
  await expect.element(signInButton).toBeVisible()
  // The event carries the complete preferences, so the initial ones are spread and only the
  // language differs.
  host.emit('preferences', 'onChange', { ...host.desktop.preferences.initial, language: 'vi' })
  await expect.element(page.getByRole('button', { name: 'Tiếp tục với Google' })).toBeVisible()
  expect(document.documentElement.lang).toBe('vi')
})

test('F6 leads from one part of the window to the next', async () => {
  await renderApp({ client: serviceWith(sales).client, path: '/sales/tasks' })
  await expect.element(page.getByRole('main')).toBeVisible()
  const visited: (string | undefined)[] = []
  // Two parts take turns here: the first press lands in the navigation, the second in the main
  // part, the third wraps round to the navigation. With Shift the order is reversed, so the last
  // press wraps back to the main part.
  for (const key of ['{F6}', '{F6}', '{F6}', '{Shift>}{F6}{/Shift}']) {
    await userEvent.keyboard(key)
    visited.push(document.activeElement?.tagName)
  }
  expect(visited).toEqual(['NAV', 'MAIN', 'NAV', 'MAIN'])

  // Where a press beside everything has led, a ring around all of the page would say nothing.
  const main = page.getByRole('main')
  // Reads the style afresh at each call, since the same element has a ring after F6 and none after
  // the press.
  const ring = () => getComputedStyle(main.element()).outlineStyle
  expect(ring()).toBe('solid')
  // The position counts from the element's top left corner, so this press lands at its very edge.
  // The key typed afterwards checks that using the keyboard again doesn't bring the ring back.
  await main.click({ position: { x: 3, y: 300 } })
  await userEvent.keyboard('x')
  await expect.element(main).toHaveFocus()
  expect(ring()).toBe('none')
})

test('a name that is cut shows whole in a tooltip', async () => {
  const name = 'The department of everything that has no department of its own yet'
  const long = workspace('long', { name })
  await renderApp({ client: serviceWith(long).client, path: '/long/tasks' })
  await page.getByText(name).first().hover()
  // Two matches are the cut text and its tooltip. Escape closes the tooltip and leaves one.
  await expect.poll(() => page.getByText(name).elements().length).toBe(2)
  await userEvent.keyboard('{Escape}')
  await expect.poll(() => page.getByText(name).elements().length).toBe(1)
})
