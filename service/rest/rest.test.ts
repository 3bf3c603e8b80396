/*
 * Runs the HTTP service from end to end, through the typed `api` client or a bare fetch. One
 * service is started for the whole run and its data is shared, so a change made in one test is
 * still there for the next. A client belongs to a named user, and several tests compare what two
 * users get for the same thing. A refused call comes back with `error` set instead of throwing,
 * unless `throwOnError` is given.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { api } from '~/api/endpoints.ts'
import { startService, type Service } from '../index.ts'
import { clientOf, trustingFetch } from '../testing.ts'

let service: Service
beforeAll(async () => {
  service = await startService()
})
afterAll(() => service.close())

test('a session has the workspace of its key, and none for a key that the user can’t open', async () => {
  // A workspace that can't be opened is no error here: the session still answers, with `workspace`
  // null. That is why `data!` holds, and why a missing id becomes null for `toBeNull`.
  const open = async (user: string, workspace_key: string) => {
    const { data } = await api.getCurrentSession({ client: clientOf(service, user), query: { workspace_key } })
    return data!.workspace?.id ?? null
  }
  expect(await open('linh', 'vuon_chung')).toBe('garden')
  expect(await open('marcus', 'vuon_chung')).toBeNull()
  expect(await open('linh', 'nowhere')).toBeNull()
})

test('refusals are error records with fitting status', async () => {
  const client = clientOf(service, 'marcus')
  // The workspace exists, but someone outside it gets the same 404 as for an id that nobody has.
  const foreign = await api.fetchWorkspace({ client, path: { workspace_id: 'garden' } })
  expect(foreign).toMatchObject({ response: { status: 404 }, error: { code: 'not_found', resource: 'workspace' } })
  // The bare fetch gives no authorization header, which the client for a user would.
  const unknown = await trustingFetch(service)(`${service.url}/api/workspaces`)
  expect([unknown.status, await unknown.json()]).toMatchObject([401, { code: 'unauthenticated' }])
})

test('the pages’ origins may call with every method, others may not', async () => {
  // Gives false when the origin isn't echoed, else the allowed methods. So `toContain` checks both
  // headers at once, and fails on false.
  const preflight = async (origin: string, method: string) => {
    const { headers } = await trustingFetch(service)(`${service.url}/api/user`, {
      method: 'OPTIONS',
      headers: {
        Origin: origin,
        'Access-Control-Request-Method': method,
        'Access-Control-Request-Headers': 'authorization',
      },
    })
    return headers.get('access-control-allow-origin') === origin && headers.get('access-control-allow-methods')
  }
  for (const method of ['GET', 'POST', 'PUT', 'PATCH', 'DELETE']) {
    expect(await preflight('app://tavrin', method)).toContain(method)
    expect(await preflight('https://tavrin', method)).toContain(method)
  }
  expect(await preflight('https://elsewhere.example', 'GET')).toBeFalsy()
})

test('faults meet as many requests as ordered', async () => {
  const client = clientOf(service, 'linh')
  const pool = { code: 'pool', message: 'Busy' } as const
  // The closed connection is added second, yet expected first. Without `times` it meets one
  // request, the 503 then meets two, and the fourth call gets through.
  service.faults.add('listWorkspaces', { error: { status: 503, body: pool }, times: 2 })
  service.faults.add('/api/workspaces', { close: true })
  const errors = []
  // The calls run one after the other, since the order of the answers is what counts; sent
  // together, any of them could meet any fault.
  for (let call = 0; call < 4; call++) errors.push((await api.listWorkspaces({ client })).error)
  expect(errors).toEqual([expect.any(TypeError), pool, pool, undefined])
})

test('a held request waits for the test', async () => {
  // The hold has to stand before the request is sent, or the request could pass it.
  const { arrived, release } = service.faults.hold('listWorkspaces')
  let answered = false
  // Not awaited yet: the answer can't come before `release`, so waiting here would hang the test.
  const answer = api.listWorkspaces({ client: clientOf(service, 'linh') }).then(() => (answered = true))
  await arrived
  // Looked at only after `arrived`, so false means that the request is held and not that it is
  // still on its way.
  expect(answered).toBe(false)
  release()
  await answer
})

test('nobody reads or changes what isn’t theirs', async () => {
  // A `path` given in a call replaces this one whole, so the calls below spread it again to keep
  // `workspace_id`.
  const client = (user: string) => ({ client: clientOf(service, user), path: { workspace_id: 'senna' } })
  const marcus = client('marcus')
  const linh = client('linh')
  const refusals = await Promise.all([
    // Of a private team, of a private recording, of another workspace, and shared for reading alone.
    api.fetchTask({ ...marcus, path: { ...marcus.path, task_id: 'care-1' } }),
    api.fetchRecording({ ...marcus, path: { ...marcus.path, recording_id: 'renewal' } }),
    api.fetchTask({ ...linh, path: { ...linh.path, task_id: 'v-1' } }),
    api.renameFile({ ...linh, path: { ...linh.path, file_id: 'doc-audit' }, body: { title: 'Mine' } }),
    api.createDoc({ ...linh, body: { location: { type: 'parent', parent_id: 'doc-audit' } } }),
  ])
  // In the order of the calls above. What the user can't see is a 404, as if it didn't exist; what
  // they see but may not change is a 403 that names the action. Creating a document counts as an
  // update of its parent.
  expect(refusals.map(({ response, error }) => [response?.status, error])).toMatchObject([
    [404, { code: 'not_found', resource: 'task' }],
    [404, { code: 'not_found', resource: 'recording' }],
    [404, { code: 'not_found', resource: 'task' }],
    [403, { code: 'forbidden_action', action: 'update', resource: 'file' }],
    [403, { code: 'forbidden_action', action: 'update', resource: 'entity' }],
  ])
})

test('changes of role need a password that was entered lately', async () => {
  const path = { workspace_id: 'senna', user_id: 'marcus' }
  const promote = async (password_at: number | null) => {
    const client = clientOf(service, 'linh', { password_at })
    return (await api.setWorkspaceMemberAdmin({ client, path, body: { is_admin: true } })).error
  }
  const refused = { code: 'business', business_code: 'reauthentication_required' }
  expect(await promote(null)).toMatchObject(refused)
  // An hour is 3,600,000 ms, far over the 300,000 ms that `checkRecentPassword` allows.
  expect(await promote(Date.now() - 3_600_000)).toMatchObject(refused)
  expect(await promote(Date.now())).toBeUndefined()
})

test('every changed field is told in the history, newest first, and to each reader what they may see', async () => {
  const client = clientOf(service, 'linh')
  // Holds the parameters of several operations; each URL takes those that it names.
  const path = { workspace_id: 'senna', task_id: 'eng-3', project_id: 'sync', entity_id: 'praxis-nord' }
  await api.updateTask({ client, path, body: { title: 'Told by no one', priority: 'low', assignee_id: null } })
  // The priority is low already, so only the project may add an entry. A second one for the
  // priority would come among the first three and break the match below.
  await api.updateTask({ client, path, body: { priority: 'low', project_id: 'sync' } })
  const tasks = (await api.listTaskActivities({ client, path })).data!.items
  expect(tasks.slice(0, 3)).toMatchObject([
    { type: 'project_changed', from_project: { id: 'portal' }, to_project: { name: 'Calendar sync' } },
    { type: 'assignee_changed', from_assignee: { name: 'Tomás Herrera Villanueva' }, to_assignee: null },
    { type: 'priority_changed', from_priority: 'none', to_priority: 'low', user: { name: 'Nguyễn Thùy Linh' } },
  ])

  await api.updateProject({ client, path, body: { lead_id: 'nam' } })
  const [project] = (await api.listProjectActivities({ client, path })).data!.items
  expect(project).toMatchObject({ type: 'lead_changed', to_lead: { name: 'Đặng Hoàng Nam' } })

  // Has to come before the link is removed: `targetFor` reads the two newest entries by their
  // place, the link first and this change second.
  await api.updateCompany({ client, path: { ...path, company_id: 'praxis-nord' }, body: { domain: 'nord.example' } })
  // A recording that only Linh may see.
  await api.removeEntityLinks({ client, path, body: { entity_ids: ['renewal'] } })
  // Both users get the same two entries. Only the target of the removed link differs, as one of
  // them may not see the recording.
  const targetFor = async (user: string) => {
    const [link, change] = (await api.listEntityActivities({ client: clientOf(service, user), path })).data!.items
    expect(change).toMatchObject({ type: 'field_changed', change: { field: 'company_domain', to: 'nord.example' } })
    return link
  }
  expect(await targetFor('linh')).toMatchObject({ type: 'link_removed', target: { data: { id: 'renewal' } } })
  expect(await targetFor('marcus')).toMatchObject({ type: 'link_removed', target: { type: 'inaccessible' } })
})

test('a recording that holds documents isn’t deleted', async () => {
  const client = clientOf(service, 'linh')
  const path = { workspace_id: 'senna', recording_id: 'planning-day' }
  const location = { type: 'parent', parent_id: path.recording_id } as const
  // With `throwOnError` a failed creation stops the test here; otherwise the recording would be
  // empty and the deletion below would fail to be refused for another reason than the one tested.
  await api.createDoc({ client, path, body: { location }, throwOnError: true })
  expect((await api.deleteRecording({ client, path })).error).toMatchObject({ business_code: 'entity_not_empty' })
})
