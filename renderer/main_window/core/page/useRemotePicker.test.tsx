/*
 * Checks a searching picker against a fake service, from the first page through a failed second
 * one to a search that is held back, refused and retried. The picker under test joins
 * `usePickerSearch`, an infinite query and `useRemotePicker` as a screen would. Answers are
 * swapped on the service between steps, so each swap must precede the key or click that causes the
 * request.
 */
import { useInfiniteQuery } from '@tanstack/react-query'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { PAGED_QUERY_DEFAULTS, pagedQueries } from '~/api/queries.ts'
import type { Project } from '~/api/records.ts'
import { SearchPicker } from '~/ui/select/SearchPicker.tsx'
import { useApiClient } from '../query/ApiProvider.tsx'
import { createFakeDesktop } from '../testing/fakeDesktop.ts'
import { createFakeService, refusal, type ServiceRequest } from '../testing/fakeService.ts'
import { TestProviders } from '../testing/TestProviders.tsx'
import { usePickerSearch, useRemotePicker } from './useRemotePicker.ts'

function ProjectPicker() {
  const search = usePickerSearch()
  // An empty search sends no `q` at all, which the fake service answers with the unfiltered list.
  const query = search.query ? { q: search.query } : undefined
  const options = { client: useApiClient(), path: { workspace_id: 'w' }, query }
  const projects = useInfiniteQuery({ ...pagedQueries.searchProjects(options), ...PAGED_QUERY_DEFAULTS })
  const { items, isFirstLoad, picker } = useRemotePicker({
    search,
    query: projects,
    keyOf: ({ item }) => item.id,
    placeholder: 'Search projects',
    failureTitle: "Couldn't load projects",
  })
  return (
    <SearchPicker<string | null>
      {...picker}
      value={null}
      onValueChange={() => {}}
      options={items.map(({ item }) => ({ value: item.id, label: item.name }))}
      trigger={{ 'aria-label': 'Project', loading: isFirstLoad }}
    />
  )
}

/**
 * The id is the name, so two hits of one name are the same record to `keyOf`.
 */
const hit = (name: string) => ({ item: { id: name, name } as Project, highlights: [] })
const names = () =>
  page
    .getByRole('option')
    .elements()
    .map((option) => option.textContent)

test('a picker reads page by page, tells of a page that fails, and keeps its options while it searches', async () => {
  // Lets the latest held search go on; each new one replaces it.
  let answer = () => {}
  const service = createFakeService({
    async searchProjects({ query }: ServiceRequest) {
      if (query.q) await new Promise<void>((done) => (answer = done))
      if (query.page === '2') return refusal('not_found', 404)
      // "Portal" comes twice on purpose: three hits must give two options.
      const items = query.q ? [hit('Sync')] : [hit('Portal'), hit('Portal'), hit('Sync')]
      // Without a search there is a next page, and that page is the one refused above.
      return { items, page: 1, page_size: 3, total: 4, has_next: !query.q }
    },
  })
  await render(
    <TestProviders host={createFakeDesktop()} client={service.client}>
      <ProjectPicker />
    </TestProviders>,
  )
  const trigger = page.getByRole('combobox', { name: 'Project', exact: true })
  await expect.element(trigger).toBeEnabled()
  await trigger.click()
  await expect.poll(names).toEqual(['Portal', 'Sync'])
  await expect.element(page.getByText("Couldn't load projects").first()).toBeVisible()

  // The spaces must be trimmed before the text is asked for.
  await userEvent.keyboard(' sync ')
  await expect.poll(() => service.requests.at(-1)?.query.q).toBe('sync')
  // The search is still unanswered here, so the earlier options must remain and the trigger must
  // not fall back to its first loading.
  expect(names()).toEqual(['Portal', 'Sync'])
  await expect.element(trigger).toBeEnabled()
  answer()
  await expect.poll(names).toEqual(['Sync'])

  service.answers.searchProjects = () => refusal('not_found', 404)
  await userEvent.keyboard('x')
  // What was found before is no answer to this text.
  const retry = page.getByRole('button', { name: 'Retry' })
  await expect.element(retry).toBeVisible()
  expect(names()).toEqual([])
  // Set before the press, so that Retry asks again for the same text and now finds something.
  service.answers.searchProjects = () => ({ items: [hit('Syncx')], page: 1, page_size: 3, total: 1, has_next: false })
  await retry.click()
  await expect.poll(names).toEqual(['Syncx'])
  await expect.element(retry).not.toBeInTheDocument()
})
