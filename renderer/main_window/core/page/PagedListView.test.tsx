/*
 * Draws `PagedListView` in a browser and checks what the user keeps while its data moves: the
 * loaded rows, the focus, and the place of a row whose menu is open. The first test goes the whole
 * way from a fake service through `useInfiniteQuery` and `usePagedList`, and can make answers fail
 * or wait. The second hands the view a finished list, so that it can change the order of the rows
 * at will.
 */
import { useInfiniteQuery } from '@tanstack/react-query'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { PAGED_QUERY_DEFAULTS, pagedQueries } from '~/api/queries.ts'
import type { Project } from '~/api/records.ts'
import { ActionContextMenu, ActionMenu, type RenderActions } from '~/ui/menu/ActionMenu.tsx'
import { useApiClient } from '../query/ApiProvider.tsx'
import { createFakeDesktop } from '../testing/fakeDesktop.ts'
import { createFakeService, refusal, type ServiceRequest } from '../testing/fakeService.ts'
import { TestProviders } from '../testing/TestProviders.tsx'
import { PagedListView } from './PagedListView.tsx'
import { usePagedList } from './usePagedList.ts'

function Projects() {
  const options = { client: useApiClient(), path: { workspace_id: 'w' } }
  const query = useInfiniteQuery({ ...pagedQueries.listProjects(options), ...PAGED_QUERY_DEFAULTS })
  const list = usePagedList("Couldn't load projects", query)
  return (
    <>
      <PagedListView
        list={list}
        loadingLabel="Loading projects"
        errorTitle="Couldn't load projects"
        empty="No projects"
      >
        {(projects) =>
          projects.map(({ id }) => (
            <a key={id} href={`#${id}`}>
              Project {id}
            </a>
          ))
        }
      </PagedListView>
      <button onClick={() => void query.refetch()}>Refresh</button>
    </>
  )
}

test('what is loaded stays when a refresh or the next page fails', async () => {
  // Both variables are read anew at each request, so the test changes how the service behaves by
  // setting them between clicks.
  let fails = false
  let refresh: Promise<void> | undefined
  const service = createFakeService({
    async listProjects({ query }: ServiceRequest) {
      // Passes at once while `refresh` is undefined; later it holds back the answer until the test
      // resolves the promise.
      await refresh
      if (fails) return refusal('not_found', 404)
      const number = Number(query.page)
      // The two pages overlap in `b`, as when a record moves down between two requests. Joined
      // they would be a, b, b, c, and the test expects `b` once.
      const items = number === 1 ? ['a', 'b'] : ['b', 'c']
      return {
        items: items.map((id) => ({ id }) as Project),
        page: number,
        page_size: 2,
        total: 4,
        has_next: number < 2,
      }
    },
  })
  await render(
    <TestProviders host={createFakeDesktop()} client={service.client}>
      <Projects />
    </TestProviders>,
  )
  const shown = () =>
    page
      .getByText(/^Project /)
      .elements()
      .map((each) => each.textContent)
  await expect.poll(shown).toEqual(['Project a', 'Project b'])
  fails = true
  await page.getByRole('button', { name: 'Load more' }).click()
  await expect.element(page.getByText("Couldn't load projects").first()).toBeVisible()
  // The rows look the same before and after a failed refresh, so the count of requests has to show
  // that one was sent at all.
  const asked = service.requests.length
  await page.getByRole('button', { name: 'Refresh' }).click()
  await expect.poll(() => service.requests.length).toBeGreaterThan(asked)
  expect(shown()).toEqual(['Project a', 'Project b'])
  fails = false
  // The next page waits for the refresh, and says so.
  const { promise, resolve } = Promise.withResolvers<void>()
  // Set before the click on Refresh, so that this refresh is still under way when Load more is
  // pressed.
  refresh = promise
  await page.getByRole('button', { name: 'Refresh' }).click()
  await page.getByRole('button', { name: 'Load more' }).click()
  await expect.element(page.getByRole('button', { name: 'Load more' })).toHaveAttribute('aria-disabled', 'true')
  resolve()
  // Once released, the refresh brings page 1 again, and the press made meanwhile still brings page
  // 2. That page has no next one, so the button goes.
  await expect.poll(shown).toEqual(['Project a', 'Project b', 'Project c'])
  await expect.element(page.getByRole('button', { name: 'Load more' })).not.toBeInTheDocument()
  // The button that was pressed is gone, so the focus moves to the first row that is new: `c`,
  // since `b` was there before.
  await expect.element(page.getByRole('link', { name: 'Project c' })).toHaveFocus()
})

const actions: RenderActions = (menu) => menu([{ key: 'rename', label: 'Rename', onClick: () => {} }])

test.each(['at its button', 'at the pointer'])('a row stays where it is while its menu is open %s', async (place) => {
  // Made once, outside `draw`, so that the second render differs from the first in nothing but the
  // order of the ids.
  const [host, { client }] = [createFakeDesktop(), createFakeService({})]
  const draw = (...ids: string[]) => (
    <TestProviders host={host} client={client}>
      <PagedListView
        list={{
          items: ids.map((id) => ({ id })),
          hasMore: false,
          loadingMore: false,
          loadMore() {},
          error: null,
          nextPageError: null,
        }}
        loadingLabel="Loading"
        errorTitle="Couldn't load"
        empty="None"
      >
        {(items) =>
          items.map(({ id }) => (
            <ActionContextMenu key={id} actions={actions}>
              <li>
                {id} <ActionMenu label={`Actions of ${id}`} actions={actions} />
              </li>
            </ActionContextMenu>
          ))
        }
      </PagedListView>
    </TestProviders>
  )
  // The id is the first character of a row's text, which is enough to read the order.
  const rows = () =>
    page
      .getByRole('listitem')
      .elements()
      .map((row) => row.textContent.trim()[0])
  const { rerender } = await render(draw('a', 'b'))
  if (place === 'at its button') await page.getByRole('button', { name: 'Actions of b' }).click()
  else await page.getByText('b').click({ button: 'right' })
  await expect.element(page.getByRole('menu')).toBeVisible()
  await rerender(draw('b', 'a'))
  // Read without waiting, right after the new order was passed in: the rows must be held back from
  // the start, not put back later.
  expect(rows()).toEqual(['a', 'b'])
  await userEvent.keyboard('{Escape}')
  // The order that was held back is taken over once the menu has closed, which may need a moment,
  // hence the poll.
  await expect.poll(rows).toEqual(['b', 'a'])
})
