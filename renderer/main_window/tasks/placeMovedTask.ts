import { hashKey, type InfiniteData, type QueryClient, type QueryKey } from '@tanstack/react-query'
import type { ApiClient, BodyOf, operations, PagedResponse, Task, TaskListQuery } from '~/api/index.ts'
import { buildQueryKey } from '~/api/queries.ts'
import { statusLaneId } from './statusLanes.ts'

type Pages = InfiniteData<PagedResponse<Task>, unknown>
type Move = Pick<BodyOf<typeof operations.reorderTask>, 'previous_task_id' | 'next_task_id'>

interface Lane {
  queryKey: QueryKey
  id: string
  /** All that the lanes of one view have in common. */
  view: string
  data: Pages
  updatedAt: number
}

const holds = ({ pages }: Pages, { id }: Task) => pages.some(({ items }) => items.some((task) => task.id === id))

function changePages({ pages, ...data }: Pages, added: number, change: (items: Task[], page: number) => Task[]): Pages {
  const changed = pages.map((page, index) => ({
    ...page,
    items: change(page.items, index),
    total: page.total + added,
  }))
  return { ...data, pages: changed }
}

const without = (data: Pages, task: Task): Pages =>
  changePages(data, holds(data, task) ? -1 : 0, (items) => items.filter(({ id }) => id !== task.id))

/** Nothing when its place is on a page that hasn't been read. */
function insert(data: Pages, task: Task, { previous_task_id, next_task_id }: Move): Pages | undefined {
  const placeIn = (page: Task[]) => {
    const previous = page.findIndex(({ id }) => id === previous_task_id)
    return previous < 0 ? page.findIndex(({ id }) => id === next_task_id) : previous + 1
  }
  const places = data.pages.map(({ items }) => placeIn(items))
  const last = data.pages.at(-1)!
  if (!previous_task_id && !next_task_id && !last.has_next) places[places.length - 1] = last.items.length
  const target = places.findIndex((place) => place >= 0)
  if (target < 0) return undefined
  return changePages(data, 1, (items, page) => (page === target ? items.toSpliced(places[target]!, 0, task) : items))
}

/**
 * Shows a task that was moved where the service has put it, before all pages of its lanes have been read again. False if
 * only they can tell its place.
 */
export function placeMovedTask(cache: QueryClient, client: ApiClient, task: Task, move: Move): boolean {
  const queryKey = buildQueryKey('listTasks', { client, path: { workspace_id: task.workspace_id } })
  const lanes = cache
    .getQueryCache()
    .findAll({ queryKey, type: 'active' })
    .flatMap(({ queryKey: key, state }): Lane[] => {
      const [{ query = {} }] = key as [{ query?: TaskListQuery }]
      const { status_name: name, status_category: category, ...rest } = query
      if (!name || !category || rest.sort_by || !state.data) return []
      const lane = { id: statusLaneId({ name, category }), view: hashKey([rest]) }
      return [{ ...lane, queryKey: key, data: state.data as Pages, updatedAt: state.dataUpdatedAt }]
    })
  const views = new Set(lanes.filter(({ data }) => holds(data, task)).map(({ view }) => view))
  const changed = lanes
    .filter(({ view }) => views.has(view))
    .map(({ id, data, ...lane }) => {
      const others = without(data, task)
      return { ...lane, data: id === statusLaneId(task.status) ? insert(others, task, move) : others }
    })
  if (changed.length === 0 || changed.some(({ data }) => data === undefined)) return false
  for (const lane of changed) cache.setQueryData(lane.queryKey, lane.data, { updatedAt: lane.updatedAt })
  return true
}
