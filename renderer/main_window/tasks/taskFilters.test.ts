/*
 * Checks how statuses become lanes, how a preset and a chosen lane narrow them, and how filters
 * turn into a list query, a count and a link. The lane tests share one set of statuses from two
 * teams; the others start from the empty filters or a plain object. Nothing is rendered and no
 * service is asked.
 */
import { expect, test } from 'vitest'
import type { StatusCategory, TaskStatus } from '~/api/index.ts'
import { buildStatusLanes, filterLanesByPreset, presetForLane } from './statusLanes.ts'
import { buildTaskListQuery, buildTasksUrl, countActiveFilters, EMPTY_TASK_FILTERS } from './taskFilters.ts'

/**
 * Holds just the fields that lanes are built from, hence the cast.
 */
const status = (team: string, category: StatusCategory, name: string, position: number) =>
  ({ id: `${team}-${name}-${category}`, team_id: team, category, name, position }) as TaskStatus

/**
 * Review stands in both teams at positions 3 and 1, and Done in two categories.
 */
const STATUSES = [
  status('a', 'completed', 'Done', 5),
  status('a', 'started', 'Review', 3),
  status('b', 'started', 'Review', 1),
  status('b', 'started', 'Doing', 1),
  status('b', 'canceled', 'Done', 6),
  status('a', 'backlog', 'Later', 0),
]

test('statuses of one name and category are one lane, in the order of the lists', () => {
  // The Review lane takes the lower position, 1, and so ties with Doing; the names then decide.
  const lanes = buildStatusLanes(STATUSES)
  expect(lanes.map(({ id, sharesName }) => [id, sharesName])).toEqual([
    ['started:Doing', false],
    ['started:Review', false],
    ['backlog:Later', false],
    ['completed:Done', true],
    ['canceled:Done', true],
  ])
  expect(filterLanesByPreset(lanes, 'active', null).map(({ name }) => name)).toEqual(['Doing', 'Review'])
  // A chosen lane wins over the preset, even one that the preset leaves out.
  expect(filterLanesByPreset(lanes, 'active', 'backlog:Later').map(({ name }) => name)).toEqual(['Later'])
  // A name that another team uses in another category stays ambiguous.
  expect(buildStatusLanes(STATUSES, 'a').map(({ id, sharesName }) => [id, sharesName])).toEqual([
    ['started:Review', false],
    ['backlog:Later', false],
    ['completed:Done', true],
  ])
})

test('a lane outside the preset is shown among all', () => {
  expect(presetForLane('active', 'backlog:Later')).toBe('all')
  expect(presetForLane('active', 'started:Review')).toBe('active')
  expect(presetForLane('backlog', null)).toBe('backlog')
})

test('asks for what is set, also for what nobody has', () => {
  // The name has a colon of its own: cutting off `started:`, 8 characters, leaves `In: review`.
  const filters = { ...EMPTY_TASK_FILTERS, assigneeId: '', statusGroupId: 'started:In: review', projectId: 'other' }
  const query = { assignee_id: '', status_category: 'started', status_name: 'In: review' }
  expect(buildTaskListQuery(filters)).toStrictEqual({ ...query, project_id: 'other' })
  // The fixed project replaces the one in the filters.
  expect(buildTaskListQuery(filters, 'p1')).toStrictEqual({ ...query, project_id: 'p1' })
  expect(buildTaskListQuery(EMPTY_TASK_FILTERS)).toStrictEqual({})
  const due = { ...EMPTY_TASK_FILTERS, dueFrom: 'monday', dueTo: 'friday' }
  expect(buildTaskListQuery(due)).toStrictEqual({ due_at_after: 'monday', due_at_before: 'friday' })
  // Assignee, lane and project make 3, as an empty text counts as set; the two due dates add 1.
  expect(countActiveFilters({ ...filters, dueFrom: 'a', dueTo: 'b' })).toBe(4)
})

test.each([
  [{}, '/senna/tasks'],
  [{ filter: 'all', assigneeId: null }, '/senna/tasks'],
  [{ filter: 'active', assigneeId: 'linh', teamId: 't1' }, '/senna/tasks?status=active&assignee=linh&team=t1'],
  [{ assigneeId: '' }, '/senna/tasks?assignee=none'],
] as const)('links to the tasks page with %o', (filters, url) => {
  // The preset `all` and a null assignee add nothing to the address, while an empty assignee
  // becomes `none`.
  expect(buildTasksUrl('/senna', filters)).toBe(url)
})
