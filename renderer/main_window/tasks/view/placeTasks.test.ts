/*
 * Checks which lane shows a task when two lanes were read at different times. Each case gives both
 * copies and the ids expected in each, and placeTasks runs once from either side with the other
 * lane as its only rival.
 */
import { expect, test } from 'vitest'
import type { Task } from '~/api/index.ts'
import { placeTasks, type LaneCopy } from './placeTasks.ts'

/** "call:Done" is the task "call", as a copy that has it in "Done". */
const lane = (name: string, readAt: number, ...tasks: string[]): LaneCopy => ({
  laneId: `started:${name}`,
  readAt,
  tasks: tasks.map((text) => {
    // Without a colon the status is the lane's own name: in lane A, "x" has status A, while "x:B"
    // is still listed in A but already says B.
    const [id, status = name] = text.split(':')
    return { id, status: { name: status, category: 'started' } } as Task
  }),
})

test.each<[name: string, from: LaneCopy, to: LaneCopy, from: string[], to: string[]]>([
  ['moved by a colleague, and its new lane is read first', lane('A', 1, 'x', 'y'), lane('B', 2, 'x'), ['y'], ['x']],
  ['moved back by a colleague', lane('A', 2, 'x', 'y'), lane('B', 1, 'x'), ['x', 'y'], []],
  ['moved by the user, and no lane has been read', lane('A', 1, 'x:B', 'y'), lane('B', 1), ['x', 'y'], []],
  ['moved by the user, and its old lane is read first', lane('A', 2, 'y'), lane('B', 1), ['x', 'y'], []],
  ['moved by the user, and its new lane is read first', lane('A', 1, 'x:B', 'y'), lane('B', 2, 'x'), ['y'], ['x']],
  ['put into its new lane with the answer', lane('A', 1, 'x:B', 'y'), lane('B', 1, 'x'), ['y'], ['x']],
  ['moved to where its new lane isn’t read so far', lane('A', 2, 'y'), lane('B', 3), ['y'], []],
  ['deleted', lane('A', 2, 'y'), lane('C', 1), ['y'], []],
])('a task stands in one lane: %s', (_, from, to, inOld, inNew) => {
  // What the old lane showed before, handed to that lane alone. With A read at 2 as [y] and B at 1
  // without x, x goes back in at index 0, giving [x, y].
  const shown = lane('A', 1, 'x:B', 'y').tasks
  const idsOf = (tasks: readonly Task[]) => tasks.map(({ id }) => id)
  expect(idsOf(placeTasks(from, [to], shown))).toEqual(inOld)
  expect(idsOf(placeTasks(to, [from], []))).toEqual(inNew)
})
