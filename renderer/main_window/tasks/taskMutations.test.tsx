/*
 * Runs the update mutation against a fake service and watches one task through two reads, its own
 * page and a list. The service holds back each answer until the test releases it, which makes the
 * time between a change and its answer visible. The tests cover what shows early, what happens
 * when two changes overlap, and how a refusal is undone.
 */
import { useQueryClient } from '@tanstack/react-query'
import { expect, test } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import type { Task, TaskUpdate } from '~/api/index.ts'
import { createFakeDesktop } from '../core/testing/fakeDesktop.ts'
import { createFakeService, refusal, type ServiceRequest } from '../core/testing/fakeService.ts'
import { user } from '../core/testing/records.ts'
import { TestProviders } from '../core/testing/TestProviders.tsx'
import { useUpdateTaskMutation } from './taskMutations.ts'
import { useTaskQuery, useTasksQuery } from './taskQueries.ts'

const path = { workspace_id: 'w1', task_id: 't1' }

/** One task as a page and a list show it, on a service that answers changes when the test says so. */
async function openTask() {
  const people = { ann: user('ann'), bao: user('bao') }
  let stored = { id: 't1', workspace_id: 'w1', title: 'Call', priority: 'none', assignee_id: 'ann' } as Task
  // The stored task has only the assignee's id; the person is looked up for each read, as a new
  // object.
  const view = () => ({ ...stored, assignee: people[stored.assignee_id as keyof typeof people] ?? null })
  // Each held answer leaves its `resolve` here, in the order of the requests, and calling it lets
  // that answer go.
  const waiting: (() => void)[] = []
  const service = createFakeService({
    fetchTask: () => view(),
    listTasks: () => ({ items: [view()], page: 1, page_size: 20, total: 1, has_next: false }),
    async updateTask({ body }: ServiceRequest) {
      // Saved before the wait, so a read in the meantime already gets the new values.
      stored = { ...stored, ...(body as Partial<Task>) }
      // Taken before the wait, so an answer shows the task as it was after its own change, without
      // a later one.
      const answer = view()
      await new Promise<void>((resolve) => waiting.push(resolve))
      return answer
    },
  })
  // Collects the title of every render, as polling could miss one that shows only briefly.
  const drawn: (string | undefined)[] = []
  const { result } = await renderHook(
    () => {
      const task = useTaskQuery('w1', 't1').data
      drawn.push(task?.title)
      return {
        task,
        listed: useTasksQuery('w1', { priority: 'none' }).data?.pages[0]!.items[0],
        update: useUpdateTaskMutation(),
        cache: useQueryClient(),
      }
    },
    {
      wrapper: ({ children }) => (
        <TestProviders host={createFakeDesktop()} client={service.client}>
          {children}
        </TestProviders>
      ),
    },
  )
  // Both reads must be cached before a test changes anything, because an early change only touches
  // what is there.
  await expect.poll(() => result.current.listed?.title).toBe('Call')
  await expect.poll(() => result.current.task?.title).toBe('Call')
  const change = (body: TaskUpdate) => result.current.update.mutateAsync({ path, body })
  return { ...service, result, waiting, change, drawn }
}

test('a change shows at once wherever the task stands, and who it went to with the answer', async () => {
  const { result, waiting, change } = await openTask()
  const saved = change({ title: '', priority: 'high', assignee_id: 'bao' })
  // The empty title is not shown early. The new assignee's record is not known yet, so there is
  // nobody rather than the former person. The fake list ignores its priority filter, so the task
  // stays in it.
  await expect.poll(() => result.current.listed).toMatchObject({ title: 'Call', priority: 'high', assignee: null })
  expect(result.current.task).toMatchObject({ priority: 'high', assignee_id: 'bao', assignee: null })
  // The change shows before the request has reached the service, so its `resolve` may not be there
  // yet.
  await expect.poll(() => waiting).toHaveLength(1)
  waiting[0]!()
  await saved
  await expect.poll(() => result.current.listed?.assignee?.id).toBe('bao')
})

test('the answer to one change leaves the next one in view', async () => {
  const { result, waiting, change, drawn } = await openTask()
  const first = change({ priority: 'high' })
  await expect.poll(() => waiting).toHaveLength(1)
  const second = change({ title: 'Write' })
  await expect.poll(() => result.current.task?.title).toBe('Write')
  // Forgets the renders with the old title, so that only those from the first answer on are
  // judged.
  drawn.length = 0
  waiting[0]!()
  await first
  await expect.poll(() => waiting).toHaveLength(2)
  waiting[1]!()
  await second
  // Waits for the reads that the answers set off, which could still change what is drawn.
  await expect.poll(() => result.current.cache.isFetching()).toBe(0)
  expect(result.current.task).toMatchObject({ title: 'Write', priority: 'high' })
  // The first answer was made while the title was still `Call`; drawing that title even once would
  // fail here.
  expect([...new Set(drawn)]).toEqual(['Write'])
})

test('a refused change is taken back', async () => {
  const { result, answers, change } = await openTask()
  // This replaces the handler that stores changes, so the service keeps the priority `none`.
  answers.updateTask = () => refusal('forbidden_action', 403)
  await expect(change({ priority: 'high' })).rejects.toMatchObject({ code: 'forbidden_action' })
  await expect.poll(() => [result.current.task?.priority, result.current.listed?.priority]).toEqual(['none', 'none'])
})
