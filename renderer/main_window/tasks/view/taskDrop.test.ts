/*
 * Feeds drops into readTaskDrop with demo tasks and statuses, and compares the whole answer: a
 * move, a reason why it can't be, or null. The same task, eng-1, is dropped each time, so the
 * cases differ only in the lane, the neighbours and whether the list is sorted.
 */
import { expect, test } from 'vitest'
import { createDemoData } from '~/service/demo/index.ts'
import { viewTask, viewTaskStatus } from '~/service/views/tasks.ts'
import { byId } from '~/service/views/viewer.ts'
import { readTaskDrop } from './taskDrop.ts'

const data = createDemoData()
const viewer = { data, user: byId(data.users, 'linh')!, origin: '' }
const taskAt = (id: string) => viewTask(viewer, byId(data.tasks, id)!)
const statuses = data.taskStatuses.map((status) => viewTaskStatus(viewer, status))

const task = taskAt('eng-1')
/**
 * The task stands in the middle, so pd-1 before it and eng-4 after it describe the place it
 * already has.
 */
const lane = [taskAt('pd-1'), task, taskAt('eng-4')]
const HERE = 'started:In progress'
const move = (status_id: string, previous_task_id: string | null, next_task_id: string | null) => ({
  status_id,
  previous_task_id,
  next_task_id,
})

// Neighbours may belong to another team: next to pd-3 the task still gets eng-to-do, the status of
// its own team in that lane.
test.each([
  ['between the same neighbours', HERE, ['pd-1', 'eng-4'], null],
  ['onto its own edge', HERE, ['eng-1', 'eng-4'], null],
  ['first in its lane', HERE, [null, 'pd-1'], move('eng-in-progress', null, 'pd-1')],
  ['on the free area of its lane', HERE, [null, null], move('eng-in-progress', null, null)],
  ['into a lane that its team has too', 'unstarted:To do', ['pd-3', null], move('eng-to-do', 'pd-3', null)],
  ['into a lane of other teams alone', 'started:Waiting for the clinic', [null, null], 'no-status'],
] as const)('a task is dropped %s', (_, targetGroupId, [previousItemId, nextItemId], expected) => {
  // Another lane's items can stay empty, since a change of status is a move whatever the place.
  const targetItems = targetGroupId === HERE ? lane : []
  const drop = { item: task, targetGroupId, previousItemId, nextItemId, targetItems }
  expect(readTaskDrop(drop, { statuses, sortActive: false })).toEqual(expected)
})

test('in a sorted list a task changes its lane, but has no place there', () => {
  const drop = { item: task, previousItemId: null, nextItemId: null, targetItems: lane }
  const rules = { statuses, sortActive: true }
  // Sorting is checked before the place, so a drop within the lane gives 'sorted' even though its
  // neighbours differ.
  expect(readTaskDrop({ ...drop, targetGroupId: HERE }, rules)).toBe('sorted')
  expect(readTaskDrop({ ...drop, targetGroupId: 'completed:Done' }, rules)).toEqual(move('eng-done', null, null))
})

test('the only task of a lane stays where it is', () => {
  // At index 0 of a list of one, both neighbours are null, just as the drop says.
  const drop = {
    item: task,
    targetGroupId: HERE,
    previousItemId: null,
    nextItemId: null,
    targetItems: [task],
  }
  expect(readTaskDrop(drop, { statuses, sortActive: false })).toBeNull()
})
