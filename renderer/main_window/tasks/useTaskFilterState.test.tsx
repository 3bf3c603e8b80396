/*
 * Tests in a browser how the task filters are read from the address and written back to it. `open`
 * renders the hook within a nuqs adapter that remembers updates, and collects each query string
 * written, so that a test can check the hook's result and the address.
 */
import { NuqsTestingAdapter } from 'nuqs/adapters/testing'
import { expect, test } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { useTaskFilterState } from './useTaskFilterState.ts'

async function open(search: string, ...settings: Parameters<typeof useTaskFilterState>) {
  const addresses: string[] = []
  const { result } = await renderHook(() => useTaskFilterState(...settings), {
    wrapper: ({ children }) => (
      <NuqsTestingAdapter
        searchParams={search}
        hasMemory
        onUrlUpdate={({ queryString }) => addresses.push(queryString)}
      >
        {children}
      </NuqsTestingAdapter>
    ),
  })
  return { result, addresses }
}

// `soon` is no date and `name` no sort key, so both read as null. The count of 3 is made up of the
// assignee, the project and `due_to`: an assignee of '' counts, as it asks for tasks without one.
test('reads what the address says, and nothing from what makes no sense', async () => {
  const { result } = await open('?assignee=none&project=p1&due_from=soon&due_to=2026-03-01T10:00:00Z&sort=name', 'all')
  expect(result.current.filters).toMatchObject({
    assigneeId: '',
    projectId: 'p1',
    dueFrom: null,
    dueTo: '2026-03-01T10:00:00.000Z',
  })
  expect(result.current.sort).toEqual({ sort_by: null, sort_direction: null })
  expect(result.current.activeFilterCount).toBe(3)
})

test('a status outside the preset is shown among all, and dropped when the preset comes back', async () => {
  const { result, addresses } = await open('?project=p2', 'active', 'p1')
  expect(result.current.filters.projectId).toBeNull()
  result.current.updateFilters({ statusGroupId: 'backlog:Later', assigneeId: '' })
  await expect.poll(() => result.current.filter).toBe('all')
  expect(Object.fromEntries(new URLSearchParams(addresses.at(-1)))).toEqual({
    project: 'p2',
    task_status: 'backlog:Later',
    assignee: 'none',
    status: 'all',
  })
  result.current.setFilter('active')
  await expect.poll(() => result.current.filters.statusGroupId).toBeNull()
  // 'active' is the default here, so `status` leaves the address instead of being written.
  expect(addresses.at(-1)).toBe('?project=p2&assignee=none')
  result.current.clearFilters()
  await expect.poll(() => addresses.at(-1)).toBe('')
})
