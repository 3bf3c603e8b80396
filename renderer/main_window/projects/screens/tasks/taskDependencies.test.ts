/*
 * Checks how relations become drawn lines and a set of wrongly dated tasks, and how the sides of a
 * line decide which task blocks. Each row of the table gives the start of A, an optional task B
 * and changes to one relation, then the expected lines as "source target" and whether A is
 * invalid.
 */
import { expect, test } from 'vitest'
import type { Task, TaskRelation } from '~/api/index.ts'
import { buildTaskDependencies, dependencyEndpoints } from './taskDependencies.ts'
import { toTaskTimelineItem } from './taskTimelineItem.ts'

/**
 * The cast hides that the other fields are absent: code under test that reads one of them gets
 * undefined.
 */
const task = (id: string, start_date: string | null, due_at: string | null) =>
  ({ id, title: id, start_date, due_at }) as Task
const relation = (fields: Partial<TaskRelation>): TaskRelation => ({
  id: 'relation',
  task_id: 'A',
  related_task_id: 'B',
  relation_type: 'blocked_by',
  linked_task: null,
  ...fields,
})
const TENTH = '2026-03-10T00:00:00.000Z'
const ELEVENTH = '2026-03-11T00:00:00.000Z'
/**
 * The last millisecond of the day in UTC: a start at TENTH lies before it and is invalid, one at
 * ELEVENTH comes a millisecond after it and is fine.
 */
const END_OF_TENTH = '2026-03-10T23:59:59.999Z'

test.each<
  [name: string, a: string | null, b: Task | null, relation: Partial<TaskRelation>, drawn: string[], invalid: boolean]
>([
  ['it starts on the last day of the other', TENTH, task('B', null, END_OF_TENTH), {}, ['B A'], true],
  ['it starts the day after', ELEVENTH, task('B', null, END_OF_TENTH), {}, ['B A'], false],
  ['the other has only a start', TENTH, task('B', ELEVENTH, null), {}, ['B A'], true],
  ['the other has no dates', TENTH, task('B', null, null), {}, ['B A'], false],
  ['it has no start', null, task('B', null, END_OF_TENTH), {}, ['B A'], false],
  ['the other isn’t loaded', TENTH, null, { linked_task: task('B', null, END_OF_TENTH) }, [], true],
  [
    'the relation belongs to the other',
    TENTH,
    task('B', null, TENTH),
    { task_id: 'B', related_task_id: 'A' },
    ['B A'],
    false,
  ],
  ['the relation is of another kind', TENTH, task('B', null, END_OF_TENTH), { relation_type: 'blocking' }, [], false],
])('a task that waits for another: %s', (_, start, blocker, fields, drawn, invalid) => {
  // Without B among the items no line can be drawn, yet A can still be invalid by the dates of
  // linked_task.
  const items = [task('A', start, null), ...(blocker ? [blocker] : [])].map(toTaskTimelineItem)
  const { relations, invalidItemIds } = buildTaskDependencies(items, [{ taskId: 'A', relations: [relation(fields)] }])
  expect(relations.map(({ sourceItemId, targetItemId }) => `${sourceItemId} ${targetItemId}`)).toEqual(drawn)
  expect(invalidItemIds.has('A')).toBe(invalid)
})

test('whichever end a line is begun at, the task at the end of which it stands comes first', () => {
  // Typed as never, the items fit whatever item type the candidate asks for.
  const [sourceItem, targetItem] = [task('A', null, null), task('B', null, null)].map(toTaskTimelineItem) as [
    never,
    never,
  ]
  const of = (sourceSide: 'start' | 'end', targetSide: 'start' | 'end') =>
    dependencyEndpoints({ sourceItem, sourceSide, targetItem, targetSide })
  expect(of('end', 'start')).toEqual({ blocker: sourceItem, blocked: targetItem })
  expect(of('start', 'end')).toEqual({ blocker: targetItem, blocked: sourceItem })
  expect(of('start', 'start')).toBeNull()
})
