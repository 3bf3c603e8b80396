/*
 * Draws the hook in a bare router and checks both directions: what it reads from an address, and
 * what its setters and clearing methods leave there.
 */
import { createRootRoute, createRouter, RouterProvider } from '@tanstack/react-router'
import { NuqsAdapter } from 'nuqs/adapters/tanstack-router'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { parseSearch, stringifySearch } from '../core/navigation/searchString.ts'
import { useSearchFilterState, type SearchFilterState } from './useSearchFilterState.ts'

test('the filters of a search stand in its address, where each scope clears its own', async () => {
  // Replaced at each render, so the calls below use the latest one.
  let filters = {} as SearchFilterState
  function Filters() {
    filters = useSearchFilterState()
    return null
  }
  const root = createRootRoute({
    component: () => (
      <NuqsAdapter>
        <Filters />
      </NuqsAdapter>
    ),
  })
  // `ages` is no known duration and 30 February is no day, so both read as absent, while the valid
  // `to` is kept.
  history.replaceState(null, '', '/?q=+an+&assignee=&duration=ages&from=2026-02-30&to=2026-03-01&team=t')
  const router = createRouter({ routeTree: root, parseSearch, stringifySearch })
  await render(<RouterProvider router={router} />)
  await expect.poll(() => filters.query).toBe('an')
  // Months count from 0, so `new Date(2026, 2, 1)` is 1 March.
  expect(filters).toMatchObject({
    assigneeId: '',
    teamId: 't',
    duration: null,
    range: { from: undefined, to: new Date(2026, 2, 1) },
  })

  const address = () => router.state.location.searchStr
  filters.setParticipantEmails(['a@b.c', 'd@e.f'])
  filters.setRange({ from: new Date(2026, 2, 5), to: new Date(2026, 2, 9) })
  await expect.poll(address).toContain('from=2026-03-05')
  expect(new URLSearchParams(address()).getAll('participants')).toEqual(['a@b.c', 'd@e.f'])
  filters.clearRecordingFilters()
  await expect.poll(address).not.toContain('participants')
  // `team` isn't among the recording filters, so it goes only now.
  filters.clearTaskFilters()
  await expect.poll(address).not.toContain('team')
  filters.setQuery('')
  await expect.poll(address).not.toContain('q=')
})
