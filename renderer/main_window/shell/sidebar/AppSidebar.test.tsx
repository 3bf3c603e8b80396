/*
 * Runs the sidebar inside the whole app against a fake service and, for updates, a fake desktop
 * host. The builders at the top make small records, and serviceOf turns them into the answers each
 * test starts from. The tests then look at the links and their marks, at the keyboard focus, and
 * at what is left when requests fail. Lists arrive after the first drawing, so a test first waits
 * for an entry and only then makes checks that don't wait.
 */
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import type { LibraryItem, PagedResponse, Project, Team } from '~/api/index.ts'
import { createFakeDesktop } from '../../core/testing/fakeDesktop.ts'
import { createFakeService, refusal, type ServiceRequest } from '../../core/testing/fakeService.ts'
import { session, user, workspace } from '../../core/testing/records.ts'
import { renderApp } from '../../testApp.tsx'

const sales = workspace('sales')
/**
 * The comma after Item is needed in a tsx file, where a bare type parameter would be read as the
 * start of an element. has_next is false, so one page is the whole list.
 */
const paged = <Item,>(items: Item[], total = items.length): PagedResponse<Item> => ({
  items,
  total,
  page: 1,
  page_size: 50,
  has_next: false,
})

/**
 * The two casts let a record carry only some of its fields: Partial still checks those that are
 * given, and the second cast passes over the rest.
 */
const project = (id: number, is_favorite = true) =>
  ({
    id: `p${id}`,
    name: `Project ${id}`,
    accessory: null,
    is_favorite,
    workspace: sales,
  }) as Partial<Project> as Project

/**
 * The id and the key differ, so a test can tell which of them an address uses: /teams/OPS leads on
 * to ?team=id-OPS.
 */
const team = (key: string, emoji: string) =>
  ({ id: `id-${key}`, key, name: `Team ${key}`, accessory: { type: 'emoji', emoji } }) as Team

const doc = (id: string, has_children = false) =>
  ({
    id,
    kind: 'doc',
    title: id && `Doc ${id}`,
    accessory: null,
    has_children,
    location: { type: 'workspace' },
    capabilities: { can_update: true, move_scope: 'any' } as LibraryItem['capabilities'],
    workspace: sales,
  }) as Partial<LibraryItem> as LibraryItem

/**
 * Answers by the section asked for. An empty section stays empty, since ?? replaces only a missing
 * one; a request that names none of the three, as for what lies inside Doc 1, gets Doc 1a.
 */
const level = ({ query }: ServiceRequest) => {
  const items = { workspace: [doc('1', true), doc('2')], personal: [], shared: [] }[query.section!] ?? [doc('1a')]
  return { ...paged(items), section: 'workspace' as const, breadcrumbs: [] }
}

/**
 * Project 3 is no favorite, yet the fake returns it whatever the query says, so its absence from
 * the page shows that the sidebar filters for itself.
 */
function serviceOf(teams: Team[] = []) {
  return createFakeService({
    listWorkspaces: [sales],
    getCurrentSession: { ...session(user('an'), sales), teams },
    listProjects: paged([project(1), project(2), project(3, false)]),
    listEntityTree: level,
  })
}

const sidebar = page.getByRole('navigation', { name: 'Workspace' })
/**
 * Without exact, 'Doc 1' would also match 'Doc 1a'.
 */
const link = (name: string) => sidebar.getByRole('link', { name, exact: true })
const marked = () => [...sidebar.element().querySelectorAll('[data-active]')].map(({ textContent }) => textContent)

beforeEach(() => page.viewport(1200, 900))

// Home is marked at the root alone, the other entries also for addresses below their own. A
// project's page marks two: the list of projects and the favorite itself.
test.each([
  ['/sales', ['Home']],
  ['/sales/', ['Home']],
  ['/sales/tasks/t1', ['Tasks']],
  ['/sales/projects/p2/tasks', ['Projects', 'Project 2']],
  ['/sales/search/tasks', ['Search']],
  ['/sales/files/2', ['Doc 2']],
  ['/sales/notifications', []],
])('%s marks %j', async (path, expected) => {
  await renderApp({ client: serviceOf().client, path })
  // Both lists must have arrived first, because marked() doesn't wait and would miss an entry that
  // is still loading.
  await expect.element(link('Project 2')).toBeVisible()
  await expect.element(link('Doc 2')).toBeVisible()
  expect(marked()).toEqual(expected)
})

test('lists the user’s favorites and teams, and no group for who has none', async () => {
  const { client, requests } = serviceOf([team('OPS', 'gear'), team('A', 'no_such_emoji')])
  const { router } = await renderApp({ client, path: '/sales' })
  await expect.element(link('Project 1')).toBeVisible()
  expect(sidebar.getByRole('link', { name: 'Project 3' }).elements()).toEqual([])
  // The fake sees the query as it stands in an address, so numbers and booleans are strings.
  expect(requests.find(({ id }) => id === 'listProjects')?.query).toEqual({
    is_favorite: 'true',
    page_size: '50',
    page: '1',
  })
  await expect.element(sidebar.getByRole('link', { name: 'Team OPS' })).toHaveTextContent('⚙️Team OPS')
  // An emoji that this version doesn't know leaves the icon of a team.
  await expect.element(link('Team A')).toHaveTextContent(/^Team A$/)
  await sidebar.getByRole('link', { name: 'Team OPS' }).click()
  // A team's address leads on to its tasks.
  await expect.poll(() => router.state.location.href).toBe('/sales/tasks?team=id-OPS')
  await expect.element(page.getByRole('main')).toHaveFocus()

  await sidebar.getByRole('button', { name: 'Toggle favorite projects' }).click()
  await expect.element(link('Project 1')).not.toBeInTheDocument()
})

test('stays of use when the service fails, and tries the library again on request', async () => {
  const { client, answers } = serviceOf()
  Object.assign(answers, { listProjects: () => refusal('bad_request'), listEntityTree: () => refusal('bad_request') })
  await renderApp({ client, path: '/sales' })
  const retry = sidebar.getByRole('button', { name: 'Retry loading items' })
  // One button for each section of the library: workspace, personal and shared. The projects fail
  // too but add none.
  await expect.poll(() => retry.elements().length).toBe(3)
  await expect.element(link('Projects')).toBeVisible()
  // Failed favorites are treated like an empty list: the link to all projects stays and the toggle
  // goes.
  expect(sidebar.getByRole('button', { name: 'Toggle favorite projects' }).elements()).toEqual([])
  expect(sidebar.getByRole('button', { name: 'Teams', exact: true }).elements()).toEqual([])

  // The fake looks up its answers on each request, so the replacement holds from the next retry
  // on.
  answers.listEntityTree = level
  await retry.first().click()
  await expect.element(link('Doc 1')).toBeVisible()
  // A retry loads only its own section; the other two still show their buttons.
  expect(retry.elements()).toHaveLength(2)
})

test('the arrow keys go through the library', async () => {
  await renderApp({ client: serviceOf().client, path: '/sales' })
  await expect.element(link('Doc 1')).toBeVisible()
  link('Doc 1').element().focus()
  // Keys go to whatever has the focus, so each press waits until the focus is where the next one
  // has to start.
  const press = async (key: string, focused: string) => {
    await userEvent.keyboard(`{${key}}`)
    await expect.element(link(focused)).toHaveFocus()
  }
  // The first press opens Doc 1 and leaves the focus there. Its content is loaded only then, so
  // Doc 1a has to appear before ArrowDown can reach it.
  await press('ArrowRight', 'Doc 1')
  await expect.element(link('Doc 1a')).toBeVisible()
  await press('ArrowDown', 'Doc 1a')
  await press('ArrowDown', 'Doc 2')
  await press('ArrowUp', 'Doc 1a')
  // From a child the key goes to its parent; pressed again on the open parent, it closes the level
  // and the focus stays.
  await press('ArrowLeft', 'Doc 1')
  await press('ArrowLeft', 'Doc 1')
  await expect.element(link('Doc 1a')).not.toBeInTheDocument()
})

test('an update takes the footer while there is something to say about it', async () => {
  const host = createFakeDesktop()
  // Set before the app is rendered, since the current state is asked for at the start. Later
  // states come as announcements.
  host.request('updates', 'getState').mockResolvedValue('checking')
  await renderApp({ client: serviceOf().client, path: '/sales', host })
  await expect.element(link('Home')).toBeVisible()
  // Emitted only once the sidebar is in view, as an earlier event could find nobody listening.
  host.emit('updates', 'onChange', 'downloading')
  await expect.element(sidebar.getByRole('progressbar', { name: 'Downloading update' })).toBeVisible()
  host.emit('updates', 'onChange', 'ready')
  await sidebar.getByRole('button', { name: 'Restart to update' }).click()
  expect(host.request('updates', 'restart')).toHaveBeenCalledOnce()
  host.emit('updates', 'onChange', 'error')
  await sidebar.getByRole('button', { name: 'Retry update' }).click()
  expect(host.request('updates', 'check')).toHaveBeenCalledOnce()
  host.emit('updates', 'onChange', 'idle')
  await expect.element(sidebar.getByText("Couldn't update Tavrin")).not.toBeInTheDocument()
})
