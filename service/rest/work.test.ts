/*
 * Runs the REST operations for tasks, projects, contacts, documents and workspaces against a real
 * service, through the same typed client calls that an app would make. One service is started for
 * all tests and closed after the last, so whatever a test changes is still there for the ones
 * below it. Where that could blur a result, a test works on a record of its own or reads the
 * current state first. Most expectations look at responses, while notifications are read straight
 * from the service's data.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { api } from '~/api/endpoints.ts'
import type { TaskCreateBody } from '~/api/records.ts'
import { startService, type Service } from '../index.ts'
import { clientOf } from '../testing.ts'

let service: Service
beforeAll(async () => {
  service = await startService()
})
afterAll(() => service.close())

/**
 * Spread into a call's options, it makes that user the one who acts, so a single test can switch
 * between people.
 */
const as = (user: string) => ({ client: clientOf(service, user) })
/**
 * Only the part of a refusal that matters here. It is meant for toMatchObject, which ignores
 * further fields in the response.
 */
const refusedFor = (business_code: string) => ({ error: { code: 'business', business_code } })

test('a task stands right after the one it was dropped behind, also between those of another team', async () => {
  const path = { workspace_id: 'senna' }
  const order = async () => {
    const { data } = await api.listTasks({ ...as('linh'), path, query: { page_size: 500 } })
    return data!.items.map(({ id }) => id)
  }
  const { status_id } = (await api.fetchTask({ ...as('linh'), path: { ...path, task_id: 'eng-3' } })).data!
  // The last task in the list whose id doesn't begin with 'eng', so the neighbour is sure to lie
  // outside the moved task's own group of ids.
  const target = (await order()).findLast((id) => !id.startsWith('eng'))!
  // The task keeps its own status, so nothing but its place changes, and only the neighbour before
  // it is given.
  const body = { status_id, previous_task_id: target, next_task_id: null }
  await api.reorderTask({ ...as('linh'), path: { ...path, task_id: 'eng-3' }, body })
  const tasks = await order()
  // With the target at index 7, the moved task has to be at 8. Both are looked up in the new
  // order, since the move itself can shift the target.
  expect(tasks.indexOf('eng-3')).toBe(tasks.indexOf(target) + 1)
})

test('relations read from either side, and a duplicate is closed', async () => {
  const path = { workspace_id: 'senna', task_id: 'eng-1' }
  const relate = (related_task_id: string, relation_type: 'blocking' | 'duplicate') =>
    api.createTaskRelation({ ...as('linh'), path, body: { related_task_id, relation_type } })
  const { data } = await relate('eng-4', 'blocking')
  expect(data).toMatchObject({ task_id: 'eng-1', linked_task: { id: 'eng-4' } })
  const other = await api.listTaskRelations({ ...as('linh'), path: { ...path, task_id: 'eng-4' } })
  // The same relation, recognized by its id, must show up in the list of eng-4 with its type
  // turned round.
  expect(other.data).toContainEqual(
    expect.objectContaining({ id: data!.id, task_id: 'eng-1', relation_type: 'blocked_by' }),
  )
  expect(await relate('eng-1', 'blocking')).toMatchObject(refusedFor('task_relation_self_reference'))
  // The first call already made this relation, so repeating it is refused.
  expect(await relate('eng-4', 'blocking')).toMatchObject(refusedFor('task_relation_exists'))
  await relate('eng-5', 'duplicate')
  // It is eng-1, the task in the path, that gets closed, not eng-5, which it duplicates.
  expect((await api.fetchTask({ ...as('linh'), path })).data!.status.category).toBe('canceled')
})

test('only its team and the admins change a task', async () => {
  const { data, error } = await api.fetchTask({ ...as('han'), path: { workspace_id: 'senna', task_id: 'eng-2' } })
  // Reading works for someone who may not update. The capability says so in advance, and the call
  // below proves that the service enforces it too.
  expect(error).toBeUndefined()
  expect(data!.capabilities.can_update).toBe(false)
  const path = { workspace_id: 'senna', task_id: 'eng-2' }
  expect(await api.updateTask({ ...as('han'), path, body: { priority: 'low' } })).toMatchObject({
    error: { code: 'forbidden_action', action: 'update', resource: 'task' },
  })
})

test('who gets a task, a comment or a document hears of it, and nobody of their own doings', async () => {
  const path = { workspace_id: 'senna', task_id: 'eng-4' }
  await api.updateTask({ ...as('linh'), path, body: { assignee_id: 'tomas' } })
  // Names the same assignee again along with another change. This must not count as a second
  // assignment.
  await api.updateTask({ ...as('linh'), path, body: { assignee_id: 'tomas', priority: 'low' } })
  await api.createTaskComment({
    ...as('tomas'),
    path,
    body: { body: 'On it.', parent_comment_id: null, attachments: [] },
  })
  const heard = (user: string) =>
    service.data.notifications.filter(({ user_id }) => user_id === user).map(({ data }) => data)
  // toEqual with a single element checks three things at once: the first assignment was told, the
  // repeated one wasn't, and the comment by tomas brought him no notification.
  expect(heard('tomas')).toEqual([expect.objectContaining({ type: 'task_assigned', task_id: 'eng-4' })])
  const { permissions } = service.data.files.find(({ id }) => id === 'doc-handbook')!
  // The call replaces the whole list, so the present permissions go along with the new one for ed.
  const body = {
    permissions: [...permissions, { role: 'viewer' as const, grantee: { type: 'user' as const, user_id: 'ed' } }],
  }
  // Read from the data so that the test acts as the owner, whoever that is.
  const owner = service.data.files.find(({ id }) => id === 'doc-handbook')!.owner_id
  await api.replaceEntityPermissions({ ...as(owner), path: { workspace_id: 'senna', entity_id: 'doc-handbook' }, body })
  expect(heard('ed')).toEqual([expect.objectContaining({ type: 'entity_shared', entity_title: 'Handbook' })])
})

test('work can begin in a new workspace at once', async () => {
  const body = { name: 'Night shift', url_key: 'night_shift', language: 'en' as const }
  const path = { workspace_id: (await api.createWorkspace({ ...as('felix'), body })).data!.id }
  const { data: projectStatuses } = await api.listProjectStatuses({ ...as('felix'), path })
  const { data: taskStatuses } = await api.listTaskStatuses({ ...as('felix'), path })
  // Compared as sets: a workspace may start with several statuses of one category and in any
  // order, but none of the five may be missing.
  const categories = ['backlog', 'unstarted', 'started', 'completed', 'canceled']
  for (const statuses of [projectStatuses!, taskStatuses!.items])
    expect(new Set(statuses.map(({ category }) => category))).toEqual(new Set(categories))
})

test('a status in use stays, and so does the last of its category', async () => {
  const { data } = await api.listTaskStatuses({ ...as('linh'), path: { workspace_id: 'senna' } })
  const used = (await api.fetchTask({ ...as('linh'), path: { workspace_id: 'senna', task_id: 'eng-2' } })).data!
  const remove = (task_status_id: string) =>
    api.deleteTaskStatus({ ...as('linh'), path: { workspace_id: 'senna', task_status_id } })
  expect(await remove(used.status_id)).toMatchObject(refusedFor('status_in_use'))
  // Team and name come from the same status, so creating that name again in that team has to
  // clash.
  const { team_id, name } = data!.items.find(({ id }) => id === used.status_id)!
  const path = { workspace_id: 'senna', team_id }
  const create = (text: string) =>
    api.createTeamTaskStatus({ ...as('linh'), path, body: { name: text, category: 'started', description: null } })
  expect(await create(name)).toMatchObject(refusedFor('status_name_taken'))
  // A status that no task uses can be deleted, which shows that the refusal above came from its
  // use.
  expect((await remove((await create('On hold')).data!.id)).error).toBeUndefined()
})

test('a project’s update tells what changed since the one before, which comes back when it is deleted', async () => {
  const path = { workspace_id: 'senna', project_id: 'portal' }
  // Kept for both ends of the test: the new update starts from its scope, and it has to be the
  // latest again after the deletion.
  const before = (await api.fetchProject({ ...as('linh'), path })).data!.latest_update
  const body = { content: { body: 'On our way', attachments: [] }, health: 'at_risk' as const }
  const { data: update } = await api.createProjectUpdate({ ...as('linh'), path, body })
  expect(update).toMatchObject({ from_scope: before!.to_scope, comment: { body: 'On our way' } })
  expect((await api.fetchProject({ ...as('linh'), path })).data!.latest_update!.id).toBe(update!.id)
  const updatePath = { workspace_id: 'senna', project_update_id: update!.id }
  const { data: project } = await api.deleteProjectUpdate({ ...as('linh'), path: updatePath })
  expect(project!.latest_update).toEqual(before)
})

test('a contact belongs to the company that it is linked with', async () => {
  // Shared by calls that name the same record differently, hence both ids.
  const path = { workspace_id: 'senna', contact_id: 'thu', entity_id: 'thu' }
  const companyOf = async () => (await api.fetchContact({ ...as('linh'), path })).data!.company?.id
  expect(await companyOf()).toBe('an-binh')
  await api.removeEntityLinks({ ...as('linh'), path, body: { entity_ids: ['an-binh'] } })
  expect(await companyOf()).toBeUndefined()
  const { data } = await api.listContacts({ ...as('linh'), path, query: { company_id: 'an-binh' } })
  // The other contact of the company is still listed, so removing one link left the rest alone.
  expect(data!.items.map(({ id }) => id)).toEqual(['an'])
})

test('the reports agree with what happened to the tasks', async () => {
  const workspace = { workspace_id: 'senna' }
  // A project of its own keeps the tasks of other tests out of the counts, as each query filters
  // by its id.
  const { data: project } = await api.createProject({
    ...as('linh'),
    path: workspace,
    body: { name: 'Counted', status_id: service.data.projectStatuses[0]!.id, team_ids: ['eng'] },
  })
  const project_id = project!.id
  const add = async (fields: Partial<TaskCreateBody>, status?: string) => {
    const body = { title: 'Count me', team_id: 'eng', status_id: 'eng-to-do', project_id, ...fields }
    const { data } = await api.createTask({ ...as('linh'), path: workspace, body })
    const path = { ...workspace, task_id: data!.id }
    // The status is set by a second call, so the task really moves out of 'eng-to-do' instead of
    // being created as done.
    if (status) await api.updateTask({ ...as('linh'), path, body: { status_id: status } })
  }
  // 86,400,000 ms make a day, so day(-1) is this time yesterday.
  const day = (offset: number) => new Date(Date.now() + offset * 86_400_000).toISOString()
  await add({ due_at: day(1), estimate: 3 }, 'eng-done')
  await add({ due_at: day(-1) }, 'eng-done')
  await add({ due_at: day(-2) })
  await add({ due_at: day(2) })
  await add({ priority: 'high' }, 'eng-in-progress')

  const call = { ...as('linh'), path: workspace }
  const [from, to] = [day(-10), day(10)]
  const due = await api.queryTaskDuePerformance({
    ...call,
    query: { project_id, granularity: 'month', due_from: from, due_to: to },
  })
  // Done before its date, done after it, still open past it, and without a date make one each. The
  // fifth task, open and due in two days, appears in none of these counts.
  expect(due.data!.summary).toEqual({ on_time: 1, late: 1, overdue: 1, no_date: 1 })

  const flow = await api.queryTaskTimeSeries({ ...call, query: { project_id, metric: 'count', from, to } })
  // Takes the last and the first point of each series. The tasks were created just now, so the
  // values ten days ago are 0, and today's 2, 1 and 2 add up to all five.
  const today = flow.data!.data.map(({ id, points }) => [id, points.at(-1)!.value, points[0]!.value])
  expect(today).toEqual([
    ['completed', 2, 0],
    ['started', 1, 0],
    ['unstarted', 2, 0],
  ])

  const breakdown = await api.queryTaskBreakdown({
    ...call,
    query: {
      project_id,
      group_by: 'status_category',
      segment_by: 'priority',
      metric: 'estimate',
      created_from: from,
      created_to: to,
    },
  })
  // Two tasks are completed, but only one has an estimate, so the sum is 3. Neither was given a
  // priority, which puts both in the segment 'none'.
  expect(breakdown.data!.data[0]).toMatchObject({ id: 'completed', segments: [{ id: 'none', value: 3 }] })

  const cycle = await api.queryTaskLifecycleMetrics({
    ...call,
    query: { project_id, completed_from: from, completed_to: to },
  })
  expect(cycle.data!.data).toHaveLength(2)
})
