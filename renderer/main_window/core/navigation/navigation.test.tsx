/*
 * Checks how app paths and query strings become places in the window. The first test asks the
 * app's real route tree which paths have a screen; the others draw a small tree of three routes
 * through `renderAt` in the browser's own history, with the app's `parseSearch` and
 * `stringifySearch`. Because that history is shared by the tests, each sets its address before it
 * draws.
 */
import { createMemoryHistory, createRootRoute, createRoute, createRouter, RouterProvider } from '@tanstack/react-router'
import { parseAsNativeArrayOf, parseAsString, useQueryStates } from 'nuqs'
import { NuqsAdapter } from 'nuqs/adapters/tanstack-router'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { createAppRouter } from '../../routes.tsx'
import { AppLink } from './AppLink.tsx'
import { isRouterPath, useNavigateToAppPath } from './appPaths.ts'
import { parseSearch, stringifySearch } from './searchString.ts'

// Query and hash are cut off before matching, so `/sales/tasks/t1?view=board#comments` counts as
// `/sales/tasks/t1`. `/share/…` is refused by name although it looks like a workspace's path, and
// `//elsewhere.test` because a second slash makes it another host.
test.each([
  ['/', true],
  ['/sales', true],
  ['/sales/tasks/t1?view=board#comments', true],
  ['/sales/settings/', true],
  ['/join/secret', true],
  ['/sales/settings/integrations', false],
  ['/sales/onboarding', false],
  ['/share/recordings/r1', false],
  ['//elsewhere.test/sales', false],
  ['https://elsewhere.test/sales', false],
])('the app has a screen at %s: %s', (href, expected) => {
  expect(isRouterPath(createAppRouter(createMemoryHistory()), href)).toBe(expected)
})

function renderAt(path: string, component: () => React.ReactNode) {
  const root = createRootRoute({ component })
  const routeTree = root.addChildren(
    ['/', '$workspace', '$workspace/tasks'].map((each) => createRoute({ getParentRoute: () => root, path: each })),
  )
  // Must come before `createRouter`, which without a history of its own takes the browser's and
  // reads its address at once.
  history.replaceState(null, '', path)
  const router = createRouter({ routeTree, parseSearch, stringifySearch })
  // Hands out the router instead of what was rendered, so that a test can wait for
  // `router.state.location`.
  return render(<RouterProvider router={router} />).then(() => router)
}

test('a link stays in the window when the app has its screen, else leads to the web app', async () => {
  const router = await renderAt('/', () => (
    <>
      <AppLink href="/sales/tasks?team=1#top">Tasks</AppLink>
      <AppLink href="/sales/billing/plan">Billing</AppLink>
      <AppLink href="https://example.com/a">Elsewhere</AppLink>
    </>
  ))
  const address = (name: string) => page.getByRole('link', { name }).element().getAttribute('href')
  // The base is joined as plain text, so this expects `WORKSPACE_APP_URL` to end without a slash.
  expect(address('Billing')).toBe(`${import.meta.env.WORKSPACE_APP_URL}/sales/billing/plan`)
  expect(address('Elsewhere')).toBe('https://example.com/a')
  await page.getByRole('link', { name: 'Tasks' }).click()
  await expect.poll(() => router.state.location.href).toBe('/sales/tasks?team=1#top')
})

test('a path that only the web app has leads to the screen above it', async () => {
  const router = await renderAt('/', () => {
    const navigateToAppPath = useNavigateToAppPath()
    // `/sales/onboarding` matches `$workspace` only with a rest left over, so its last part is cut
    // off, and `/sales` fits that route exactly.
    return <button onClick={() => navigateToAppPath('/sales/onboarding')}>Go</button>
  })
  await page.getByRole('button').click()
  await expect.poll(() => router.state.location.href).toBe('/sales')
})

test('a screen’s filters stand in the address as plain text, each written without the others', async () => {
  function Filters() {
    const [{ q, participants }, set] = useQueryStates({
      q: parseAsString.withDefault(''),
      participants: parseAsNativeArrayOf(parseAsString),
    })
    return (
      <>
        <output>{JSON.stringify({ q, participants })}</output>
        <button onClick={() => void set({ q: '456' })}>Search</button>
        <button onClick={() => void set({ q: null, participants: ['a@b.c', 'd@e.f'] })}>Filter</button>
      </>
    )
  }
  // Counted before the first change of a filter, to show at the end that the changes replaced the
  // entry and added none.
  const entries = history.length
  const router = await renderAt('/sales?q=123&keep=1', () => (
    <NuqsAdapter>
      <Filters />
    </NuqsAdapter>
  ))
  const state = page.getByRole('status')
  await expect.element(state).toHaveTextContent('{"q":"123","participants":[]}')
  await page.getByRole('button', { name: 'Search' }).click()
  await expect.element(state).toHaveTextContent('{"q":"456","participants":[]}')
  // `keep` is no key of `Filters` and has to survive its changes. `456` stands without quotes,
  // which the router's own form would put around a text that looks like a number.
  await expect.poll(() => router.state.location.searchStr).toBe('?q=456&keep=1')
  // Null takes `q` back to its default, the empty text, while the list becomes one `participants`
  // key per entry.
  await page.getByRole('button', { name: 'Filter' }).click()
  await expect.element(state).toHaveTextContent('{"q":"","participants":["a@b.c","d@e.f"]}')
  // The address follows a little later.
  await expect
    .poll(() => new URLSearchParams(router.state.location.searchStr).getAll('participants'))
    .toEqual(['a@b.c', 'd@e.f'])
  expect(history.length).toBe(entries)
})
