/*
 * Moves a task within the cached pages of the lanes on screen, without a request. It first works
 * out new pages for each lane, by taking the task out and inserting it where it now belongs, and
 * writes them only if the place is certain. The helpers return new objects and leave the cached
 * ones as they are.
 */
import type { InfiniteData, QueryClient } from '@tanstack/react-query'
import type { ApiClient, BodyOf, operations, PagedResponse, Task, TaskListQuery } from '~/api/index.ts'
import { buildQueryKey } from '~/api/queries.ts'
import { statusLaneId } from './statusLanes.ts'

export type TaskPages = InfiniteData<PagedResponse<Task>, unknown>
type Move = Pick<BodyOf<typeof operations.reorderTask>, 'previous_task_id' | 'next_task_id'>

function changePages({ pages, ...data }: TaskPages, added: number, change: (items: Task[], page: number) => Task[]) {
  // Each page carries the total of the whole list, so it changes on all of them: with one task
  // gone, 12 becomes 11 on both of two pages.
  const changed = pages.map((page, index) => ({
    ...page,
    items: change(page.items, index),
    total: page.total + added,
  }))
  return { ...data, pages: changed }
}

/** The same pages when they have none of the tasks. */
export function takeOut(data: TaskPages, isGone: (task: Task) => boolean): TaskPages {
  // The caller compares the result with what it passed in to learn whether the lane had the task,
  // so unchanged data must come back as the same object.
  const gone = data.pages.flatMap(({ items }) => items).filter(isGone).length
  return gone === 0 ? data : changePages(data, -gone, (items) => items.filter((task) => !isGone(task)))
}

/** Nothing when its place is on a page that hasn't been read. */
function insert(data: TaskPages, task: Task, { previous_task_id, next_task_id }: Move): TaskPages | undefined {
  const placeIn = (page: Task[]) => {
    const previous = page.findIndex(({ id }) => id === previous_task_id)
    // The place is right after the previous task, or else that of the next one, or -1 if neither
    // is on this page.
    return previous < 0 ? page.findIndex(({ id }) => id === next_task_id) : previous + 1
  }
  const places = data.pages.map(({ items }) => placeIn(items))
  const last = data.pages.at(-1)!
  // With no neighbours given, the end of the last page is the place, but only if no further page
  // follows.
  if (!previous_task_id && !next_task_id && !last.has_next) places[places.length - 1] = last.items.length
  // If the neighbours are split between two pages, both offer a place; the first one wins, so the
  // task isn't inserted twice.
  const target = places.findIndex((place) => place >= 0)
  if (target < 0) return undefined
  return changePages(data, 1, (items, page) => (page === target ? items.toSpliced(places[target]!, 0, task) : items))
}

/**
 * Shows a task that was moved where the service has put it, before all pages of the lanes on screen have been read again.
 * False if only they can tell its place.
 */
export function placeMovedTask(cache: QueryClient, client: ApiClient, task: Task, move: Move): boolean {
  const queryKey = buildQueryKey('listTasks', { client, path: { workspace_id: task.workspace_id } })
  const lanes = cache
    .getQueryCache()
    .findAll({ queryKey, type: 'active' })
    .flatMap(({ queryKey: key, state }) => {
      const [{ query = {} }] = key as [{ query?: TaskListQuery }]
      const { status_name: name, status_category: category, sort_by } = query
      const data = state.data as TaskPages | undefined
      // Skips queries that aren't a single lane, have no data yet or sort by a field, where
      // neighbours don't decide the order.
      if (!name || !category || sort_by || !data) return []
      const others = takeOut(data, ({ id }) => id === task.id)
      const isNew = statusLaneId({ name, category }) === statusLaneId(task.status)
      const next = isNew ? insert(others, task, move) : others
      return [{ key, next, updatedAt: state.dataUpdatedAt, hadTask: others !== data }]
    })
  // Checked before anything is written, so a false result leaves the cache untouched.
  if (!lanes.some(({ hadTask }) => hadTask) || lanes.some(({ next }) => next === undefined)) return false
  // Keeps the old time of reading, so that the moved data doesn't pass for freshly read.
  for (const { key, next, updatedAt } of lanes) cache.setQueryData(key, next, { updatedAt })
  return true
}
