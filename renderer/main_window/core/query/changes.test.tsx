import { beforeEach, expect, test, vi } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import {
  api,
  type ApiClient,
  type Contact,
  type NotificationPreference,
  type OperationId,
  type Task,
  type TaskUpdate,
} from '~/api/index.ts'
import { runHook } from '../../testHook.tsx'
import { createDemoService } from '../../testService.ts'
import { createFakeDesktop } from '../testing/fakeDesktop.ts'
import { createFakeService, refusal, type ServiceRequest } from '../testing/fakeService.ts'
import { TestProviders } from '../testing/TestProviders.tsx'
import { useApiClient } from './ApiProvider.tsx'
import { useApiMutation, useApiQuery } from './useOperation.ts'

const preference = (topic: NotificationPreference['topic'], enabled: boolean): NotificationPreference => ({
  topic,
  channel: 'email',
  enabled,
})
/**
 * What `fetch` rejects with when no response comes. Being one shared object, it lets `toBe(LOST)`
 * show that the caller gets the very error of the first attempt.
 */
const LOST = new TypeError('Failed to fetch')
const senna = { workspace_id: 'senna' }
const pathOf = (task_id: string) => ({ workspace_id: 'w1', task_id })

// Two tests below replace the timers and don't put them back themselves.
beforeEach(() => vi.useRealTimers())

/** A service that answers each change when the test says so: `waiting` has what has reached it. */
async function openPage() {
  // In order of arrival, repeats included; entries stay after they are settled, so an index keeps
  // its meaning throughout a test.
  const waiting: { request: ServiceRequest; answer: (answer?: Response) => void; lose: () => void }[] = []
  // Without an argument `answer` gives an empty object, which counts as success; a refusal has to
  // be passed in as a response.
  const hold = (request: ServiceRequest) =>
    new Promise<unknown>((resolve, reject) =>
      waiting.push({ request, answer: (answer) => resolve(answer ?? {}), lose: () => reject(LOST) }),
    ) as never
  const service = createFakeService({
    updateTask: hold,
    reorderTask: hold,
    deleteTask: hold,
    fetchContact: {} as Contact,
  })
  const { result } = await renderHook(
    () => ({
      update: useApiMutation('updateTask').mutateAsync,
      move: useApiMutation('reorderTask').mutateAsync,
      remove: useApiMutation('deleteTask').mutateAsync,
      contact: useApiQuery('fetchContact', { path: { workspace_id: 'w1', contact_id: 'c1' } }),
    }),
    {
      wrapper: ({ children }) => (
        <TestProviders host={createFakeDesktop()} client={service.client}>
          {children}
        </TestProviders>
      ),
    },
  )
  // The contact has been read exactly once from here on, which is what the counts of `reads` start
  // from.
  await expect.poll(() => result.current.contact.isSuccess).toBe(true)
  // A failure becomes the value of the promise, so a test can compare it, and a rename that is
  // started with `void` leaves no unhandled rejection.
  const rename = (task_id: string, title: string) =>
    result.current.update({ path: pathOf(task_id), body: { title } }).catch((error: unknown) => error)
  const arrived = () => waiting.map(({ request: { path, body } }) => [path.task_id, (body as { title?: string }).title])
  const reads = () => service.requests.filter(({ id }) => id === 'fetchContact').length
  return { ...service, result, waiting, rename, arrived, reads }
}

test('changes of one record reach the service one after the other, and wait for no other record', async () => {
  const { result, waiting, rename, arrived } = await openPage()
  void rename('t1', 'a')
  void rename('t1', 'b')
  const body = { status_id: 's1', previous_task_id: null, next_task_id: null }
  // Moving has a longer address than updating, but both are cut after the task's id, so this waits
  // in the same queue as the two renames.
  void result.current.move({ path: pathOf('t1'), body })
  void rename('t2', 'c')
  await expect.poll(arrived).toEqual([
    ['t1', 'a'],
    ['t2', 'c'],
  ])
  // A refusal makes way just as a success does: the queue goes on when a request is over, whatever
  // its outcome. The rename to "b" then becomes `waiting[2]`, after "a" and "c".
  waiting[0]!.answer(refusal('forbidden_action', 403))
  await expect.poll(() => arrived().at(-1)).toEqual(['t1', 'b'])
  waiting[2]!.answer()
  await expect.poll(() => waiting.at(-1)!.request.id).toBe('reorderTask')
})

test('a change that hangs holds the next one up for ten seconds, and not at all when the page goes', async () => {
  const { rename, arrived } = await openPage()
  // Faked before the changes are made, since each one starts its ten seconds with `setTimeout` at
  // the moment it is sent.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  for (const title of ['a', 'b', 'c', 'd']) void rename('t1', title)
  await vi.advanceTimersByTimeAsync(9_000)
  expect(arrived()).toEqual([['t1', 'a']])
  // Now at 10.5 s: "a" made way at 10 s and "b" went out. The patience for "b" began only then and
  // would last until 20 s, so "c" and "d" still wait.
  await vi.advanceTimersByTimeAsync(1_500)
  expect(arrived()).toHaveLength(2)
  // Releases all that wait at once. "e" is made while the page is going, so it doesn't wait for
  // "d" either, though none of the five has been answered.
  window.dispatchEvent(new Event('pagehide'))
  void rename('t1', 'e')
  await vi.advanceTimersByTimeAsync(0)
  // Ends the state in which changes skip the queue.
  window.dispatchEvent(new Event('pageshow'))
  expect(arrived().map(([, title]) => title)).toEqual(['a', 'b', 'c', 'd', 'e'])
})

test('a deletion without an answer is sent once more, and done when the record is gone then', async () => {
  const { result, waiting } = await openPage()
  const remove = (task_id: string) =>
    result.current.remove({ path: pathOf(task_id) }).then(
      () => 'done',
      (error) => error,
    )
  const gone = () => refusal('not_found', 404)
  // Two records, so both deletions are sent at once: `waiting[0]` is for t1 and `waiting[1]` for
  // t2.
  const [lost, other] = [remove('t1'), remove('t2')]
  await expect.poll(() => waiting).toHaveLength(2)
  waiting[0]!.lose()
  // Here "not found" answers the first attempt, so it is passed on as an error. Only after a lost
  // answer does it mean that the deletion had worked.
  waiting[1]!.answer(gone())
  expect(await other).toMatchObject({ code: 'not_found' })
  await expect.poll(() => waiting).toHaveLength(3)
  waiting[2]!.answer(gone())
  expect(await lost).toBe('done')
})

test('a change without an answer is sent once more while later ones wait for it, and never with files', async () => {
  const { result, waiting, rename, arrived } = await openPage()
  const update = (task_id: string, body: TaskUpdate) =>
    result.current.update({ path: pathOf(task_id), body }).catch((error: unknown) => error)
  const first = update('t1', { priority: 'high' })
  void rename('t1', 'a')
  await expect.poll(() => waiting).toHaveLength(1)
  waiting[0]!.lose()
  // The second request is the repeat, not the rename: the change keeps its place in the queue
  // until its fate is known, otherwise the repeat could overwrite a later value.
  await expect.poll(() => waiting).toHaveLength(2)
  expect(waiting[1]!.request.body).toEqual({ priority: 'high' })
  waiting[1]!.answer()
  expect(await first).toEqual({})
  await expect.poll(() => arrived().at(-1)).toEqual(['t1', 'a'])

  // The list is empty but still counts as sent, because the check is for `undefined`. That alone
  // rules out a repeat, although the priority by itself would allow one.
  const attached = update('t2', { priority: 'high', linking_attachments: [] })
  await expect.poll(() => waiting).toHaveLength(4)
  waiting[3]!.lose()
  expect(await attached).toBe(LOST)

  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const late = update('t3', { priority: 'high' })
  // Past ten seconds the change has made way, and later ones may have been sent since. A repeat
  // now could undo them, so the lost answer stays an error and no sixth request follows.
  await vi.advanceTimersByTimeAsync(10_500)
  waiting[4]!.lose()
  expect(await late).toBe(LOST)
  expect(waiting).toHaveLength(5)
})

test('a text without an answer is saved when the record has it, and else left to its field', async () => {
  const { waiting, rename, answers } = await openPage()
  // A lost title is compared with the stored record instead of being sent again. Both tasks get
  // this same answer: "a" matches the first rename, while "b" doesn't match the second, which
  // therefore keeps its error.
  answers.fetchTask = { id: 't1', title: 'a' } as Task
  const [done, failed] = [rename('t1', 'a'), rename('t2', 'b')]
  await expect.poll(() => waiting).toHaveLength(2)
  for (const { lose } of waiting) lose()
  expect(await done).toMatchObject({ title: 'a' })
  expect(await failed).toBe(LOST)
})

test.each<[string, (client: ApiClient) => Promise<unknown>, OperationId]>([
  [
    'a role',
    (client) => api.setWorkspaceMemberAdmin({ client, path: { ...senna, user_id: 'priya' }, body: { is_admin: true } }),
    'setWorkspaceMemberAdmin',
  ],
  ['a request to join', (client) => api.joinWorkspace({ client, path: { workspace_id: 'labs' } }), 'joinWorkspace'],
  [
    'an answer to a request',
    (client) =>
      api.resolveWorkspaceJoinRequest({
        client,
        path: { ...senna, request_id: 'join-thu' },
        body: { action: 'approve' },
      }),
    'resolveWorkspaceJoinRequest',
  ],
  [
    'subscribers',
    (client) =>
      api.updateTaskSubscribers({ client, path: { ...senna, task_id: 'eng-1' }, body: { user_ids: ['bao'] } }),
    'updateTaskSubscribers',
  ],
])('%s that is stored without an answer counts as changed', async (_, change, operation) => {
  const service = createDemoService()
  service.enterPassword()
  const { result } = await runHook(service, useApiClient)
  service.faults.add(operation, { loseAnswer: true })
  // The client is called directly and without `throwOnError`, so a failure would come back as an
  // `error` property rather than be thrown.
  expect(await change(result.current)).not.toHaveProperty('error')
  // Twice, for the change and for its repeat: when both fail, the error has to reach the caller.
  service.faults.add(operation, { close: true, times: 2 })
  expect(await change(result.current)).toHaveProperty('error')
})

test('after a lost answer the screen is read again, once no other change is on its way, until that is answered', async () => {
  const { result, waiting, rename, reads, answers } = await openPage()
  const [lost, other] = [rename('t1', 'a'), rename('t2', 'b')]
  await expect.poll(() => waiting).toHaveLength(2)
  waiting[0]!.lose()
  await lost
  // The lost change is over, but the one for t2 is still on its way and holds the reading back.
  expect(reads()).toBe(1)
  // Set before the last change is answered, so that the read it sets off fails and has to be tried
  // again.
  answers.fetchContact = () => Promise.reject(LOST)
  waiting[1]!.answer()
  await other
  await expect.poll(reads).toBe(2)
  answers.fetchContact = { name: 'Greta' } as Contact
  await expect.poll(() => result.current.contact.data?.name).toBe('Greta')

  // Nor is a change lost from view whose own answer came, but not that of the read after it.
  answers.fetchContact = () => Promise.reject(LOST)
  await result.current.contact.refetch()
  answers.fetchContact = { name: 'Ana' } as Contact
  await expect.poll(() => result.current.contact.data?.name).toBe('Ana')

  // What somebody else has deleted doesn't stay either.
  const before = reads()
  const refused = rename('t3', 'c')
  await expect.poll(() => waiting).toHaveLength(3)
  waiting[2]!.answer(refusal('not_found', 404))
  await refused
  await expect.poll(reads).toBe(before + 1)
})

test('a change stays in view until its answer, whatever is read or answered meanwhile', async () => {
  const topics = ['task_activity', 'task_reminders', 'project_activity'] as const
  const stored = new Map<string, NotificationPreference>(topics.map((topic) => [topic, preference(topic, false)]))
  const waiting: ((refuse?: boolean) => void)[] = []
  const { client } = createFakeService({
    listNotificationPreferences: () => [...stored.values()],
    setNotificationPreference: async ({ body }: ServiceRequest) => {
      // Nothing is stored until the test answers, so a read in the meantime returns the old
      // values.
      const isRefused = await new Promise<boolean | undefined>((resolve) => waiting.push(resolve))
      if (isRefused) return refusal('forbidden_action', 403)
      const changed = body as NotificationPreference
      stored.set(changed.topic, changed)
      return {}
    },
  })
  const path = { workspace_id: 'w1' }
  const { result } = await renderHook(
    () => ({
      list: useApiQuery('listNotificationPreferences', { path }),
      set: useApiMutation('setNotificationPreference', {
        // Replaces just the preference of its own topic, so that several early changes can lie
        // over one list without hiding each other.
        showEarly: (early, { body }) =>
          early.update('listNotificationPreferences', { path }, (list) =>
            list.map((each) => (each.topic === body.topic ? body : each)),
          ),
      }).mutateAsync,
    }),
    {
      wrapper: ({ children }) => (
        <TestProviders host={createFakeDesktop()} client={client}>
          {children}
        </TestProviders>
      ),
    },
  )
  const shown = () => result.current.list.data?.map(({ enabled }) => enabled)
  await expect.poll(shown).toEqual([false, false, false])
  const changes = topics.map((topic) =>
    result.current.set({ path, body: preference(topic, true) }).catch(() => 'refused'),
  )
  // All three show at once although just one has been sent: they share an address and go one after
  // the other, which is why `waiting` grows by one with each answer.
  await expect.poll(shown).toEqual([true, true, true])
  // The service still returns three times `false`; the early changes are laid over that answer as
  // well.
  await result.current.list.refetch()
  expect(shown()).toEqual([true, true, true])
  waiting[0]!()
  await changes[0]
  await expect.poll(() => waiting).toHaveLength(2)
  waiting[1]!(true)
  expect(await changes[1]).toBe('refused')
  // The first is stored by now, the second is undone by its refusal, and the third still shows
  // early.
  await expect.poll(shown).toEqual([true, false, true])
  await expect.poll(() => waiting).toHaveLength(3)
  waiting[2]!(true)
  await expect.poll(shown).toEqual([true, false, false])
})

test('without a line what was changed shows again as it is stored', async () => {
  const stored = { id: 't1', title: 'Stored', estimate: 1 } as Task
  const { client, answers } = createFakeService({ fetchTask: stored })
  const path = pathOf('t1')
  const { result } = await runHook({ client }, () => ({
    task: useApiQuery('fetchTask', { path }),
    update: useApiMutation('updateTask', {
      showEarly: (early, { body }) => early.update('fetchTask', { path }, (task) => ({ ...task, ...body }) as Task),
    }).mutateAsync,
  }))
  // An early change is laid only over a copy that has data, so the task must have been read first.
  await expect.poll(() => result.current.task.data?.title).toBe('Stored')
  const lost = Promise.withResolvers<Task>()
  // Both changes, and any repeat, get this one promise, so once it is rejected every attempt
  // fails.
  answers.updateTask = () => lost.promise
  // Reading again can't bring the stored task back now; it has to come from what the cache kept
  // under the early changes.
  answers.fetchTask = () => Promise.reject(LOST)
  const changes = [{ title: 'Mine' }, { estimate: 2 }].map((body) =>
    result.current.update({ path, body }).catch(() => 'lost'),
  )
  await expect.poll(() => result.current.task.data).toMatchObject({ title: 'Mine', estimate: 2 })
  lost.reject(LOST)
  expect(await Promise.all(changes)).toEqual(['lost', 'lost'])
  // Each loss takes away its own change: without the title the task is "Stored" with estimate 2,
  // and without the estimate it is back at 1.
  await expect.poll(() => result.current.task.data).toEqual(stored)
})
