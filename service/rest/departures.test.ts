/*
 * Tests how users leave a workspace, are removed from it or delete their account, using the API
 * client against one service started for all tests. The data is shared, so a departure carried out
 * in one test still holds in the next. Previews and refused calls change nothing, which is why
 * they can come before the real departure.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { api } from '~/api/index.ts'
import { startService, type Service } from '../index.ts'
import { clientOf } from '../testing.ts'

let service: Service
beforeAll(async () => void (service = await startService()))
afterAll(() => service.close())

const senna = { workspace_id: 'senna' }
/**
 * The password counts as entered just now unless a time is given, which is enough for the handlers
 * that ask for a recent one.
 */
const as = (id: string, password_at = Date.now()) => clientOf(service, id, { password_at })

test('who leaves hands shared items over, and takes the private ones along', async () => {
  const { data, error } = await api.previewWorkspaceDeparture({ client: as('marcus'), path: senna })
  expect(error).toBeUndefined()
  // A function, so that the list is read afresh after the departure.
  const owned = () =>
    service.data.files.filter(({ owner_id, workspace_id }) => workspace_id === 'senna' && owner_id === 'marcus')
  expect(data?.outcome).toBe('leave_workspace')
  expect(data!.resources.shared_resource_count).toBeGreaterThan(0)
  const leave = (successor_user_id?: string) =>
    api.leaveWorkspace({ client: as('marcus'), path: senna, body: { successor_user_id } })
  expect(await leave()).toMatchObject({ error: { business_code: 'workspace_successor_required' } })
  expect(await leave('marcus')).toMatchObject({ error: { business_code: 'workspace_successor_invalid' } })
  // minh is no member of senna, so he can't take anything over; marcus is one, but is himself
  // leaving.
  expect(await leave('minh')).toMatchObject({ error: { business_code: 'workspace_successor_invalid' } })
  // Collected before the departure. These are the stored rows themselves, so their new owner can
  // be read from them afterwards.
  const shared = owned().filter(({ permissions }) => permissions.length > 0)
  expect((await leave('linh')).response?.status).toBe(204)
  expect(shared.every(({ owner_id }) => owner_id === 'linh')).toBe(true)
  // The shared files went to linh and the private ones were removed, so nothing is left under the
  // old owner.
  expect(owned()).toEqual([])
})

test.each([
  ['an only admin stays', 'minh', 'garden', 'admin_transfer_required'],
  ['the last member takes the workspace along', 'wilhelmina', 'labs', 'delete_workspace'],
])('%s', async (_, user, workspace_id, outcome) => {
  const { data } = await api.previewWorkspaceDeparture({ client: as(user), path: { workspace_id } })
  expect(data?.outcome).toBe(outcome)
})

test('leaving needs a recent sign-in, removing others the right to', async () => {
  // Made without password_at, unlike the clients from as.
  const stale = clientOf(service, 'bao')
  expect(await api.leaveWorkspace({ client: stale, path: senna, body: {} })).toMatchObject({
    error: { business_code: 'reauthentication_required' },
  })
  expect(
    await api.removeWorkspaceMembers({ client: as('bao'), path: senna, body: { user_ids: ['ed'] } }),
  ).toMatchObject({ error: { code: 'forbidden_action' } })
})

test('whoever deletes the account stays named in what they wrote', async () => {
  const path = { ...senna, file_id: 'doc-portal-research' }
  const read = async () => (await api.listFileRevisions({ client: as('linh'), path })).data?.items
  const before = await read()
  expect(before?.[0]?.authors).toMatchObject([{ user: { name: 'Aisha Okafor' } }])
  // Successors are given for each workspace by its id.
  const body = { successors: { senna: 'linh' } }
  expect((await api.deleteCurrentUser({ client: as('aisha'), body })).error).toBeUndefined()
  // Revisions hold user ids, and names are looked up when they are viewed. This stays equal only
  // while the user's row and its name are kept.
  expect(await read()).toEqual(before)
})
