/*
 * Checks what the workspace mutations leave in the query cache and which reads they cause. Each
 * test renders one hook beside the reads it should affect, against a fake service whose answers it
 * sets and whose request log it compares. The last test fills the cache by hand instead, to look
 * at pages that no rendered hook has read.
 */
import { useQueryClient } from '@tanstack/react-query'
import { expect, test } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import type { Workspace } from '~/api/index.ts'
import { buildQueryKey, setCachedQuery } from '~/api/queries.ts'
import { useOperationCaches } from '../core/query/useOperation.ts'
import { useCurrentSession } from '../core/session/currentUser.ts'
import { createFakeDesktop } from '../core/testing/fakeDesktop.ts'
import { createFakeService, refusal } from '../core/testing/fakeService.ts'
import { session, user, workspace } from '../core/testing/records.ts'
import { TestProviders } from '../core/testing/TestProviders.tsx'
import { setMemberInPages } from './workspaceCaches.ts'
import {
  useJoinWorkspaceMutation,
  useLeaveWorkspaceMutation,
  useUpdateWorkspaceMutation,
} from './workspaceMutations.ts'
import { useWorkspaces } from './workspaceQueries.ts'

/**
 * The tests change only the first; the second shows that other workspaces stay as they were.
 */
const [sales, design] = [workspace('sales'), workspace('design')]

async function renderWith<Result>(hook: () => Result) {
  const service = createFakeService({
    listWorkspaces: [sales, design],
    getCurrentSession: session(user('an'), sales),
    listDiscoverableWorkspaces: [],
  })
  // The list and the session are two separate cached reads that both hold the sales workspace, so
  // a change has to reach both.
  const { result } = await renderHook(
    () => ({
      hook: hook(),
      list: useWorkspaces().data,
      shown: useCurrentSession({ workspace_key: 'sales' }).data?.workspace,
      cache: useQueryClient(),
    }),
    {
      wrapper: ({ children }) => (
        <TestProviders host={createFakeDesktop()} client={service.client}>
          {children}
        </TestProviders>
      ),
    },
  )
  // Without this wait, the first reads could still be under way and would land in the log of the
  // test.
  await expect.poll(() => result.current.list && result.current.shown).toBeTruthy()
  // Emptied in place, because the returned object shares this very array with the fake service.
  service.requests.length = 0
  return { result, ...service }
}

test('a change of a workspace shows at once wherever it stands; a refused one is undone', async () => {
  const { result, answers } = await renderWith(() => useUpdateWorkspaceMutation(sales))
  // Held open so that the early change can be seen before the service has answered.
  const answer = Promise.withResolvers<unknown>()
  answers.updateWorkspace = () => answer.promise
  const body = { name: '', auto_apply_suggestions: true, project_update_reminder_interval_weeks: 0 }
  // Not awaited yet: it can't settle until the answer is given below.
  const outcome = result.current.hook.mutateAsync({ body })
  const changed = { ...sales, auto_apply_suggestions: true, project_update_reminder_interval_weeks: 0 }
  await expect.poll(() => result.current.shown).toEqual(changed)
  expect(result.current.list).toEqual([changed, design])

  answer.resolve(refusal('forbidden_action', 403))
  await expect(outcome).rejects.toMatchObject({ code: 'forbidden_action' })
  // Both reads must return to the old record, not just the one that is looked at first.
  await expect.poll(() => result.current.shown).toEqual(sales)
  await expect.poll(() => result.current.list).toEqual([sales, design])
})

test('a workspace that was left is gone from the list at once', async () => {
  const { result, answers, requests } = await renderWith(useLeaveWorkspaceMutation)
  answers.leaveWorkspace = () => new Response(null, { status: 204 })
  await result.current.hook.mutateAsync({ path: { workspace_id: sales.id }, body: {} })
  await expect.poll(() => result.current.list).toEqual([design])
  // The list was edited in the cache, so it isn't requested. The discoverable workspaces are
  // invalidated too, but nothing rendered here reads them.
  expect(requests.map(({ id }) => id)).toEqual(['leaveWorkspace', 'getCurrentSession'])
})

test.each([
  ['joined', ['joinWorkspace', 'listWorkspaces', 'getCurrentSession']],
  ['requested', ['joinWorkspace']],
] as const)('what is read again after joining ended with "%s"', async (outcome, expected) => {
  const { result, answers, requests } = await renderWith(useJoinWorkspaceMutation)
  answers.joinWorkspace = { outcome, workspace: sales }
  await result.current.hook.mutateAsync({ path: { workspace_id: sales.id } })
  await expect.poll(() => requests.map(({ id }) => id)).toEqual(expected)
})

test('a changed member is replaced on every page of every search, and nowhere else', async () => {
  const { result, client } = await renderWith(useOperationCaches)
  const { cache } = result.current
  const member = (id: string, is_admin = false) => ({
    id,
    user_id: id,
    workspace_id: sales.id,
    is_admin,
    user: user(id),
  })
  // The member m2 stands on the second page, so a replacement that stopped after the first would
  // fail.
  const pages = (admin: boolean) => ({
    pages: [{ items: [member('m1')] }, { items: [member('m2', admin), member('m3')] }],
    pageParams: [1, 2],
  })
  const key = (of: Workspace, q?: string) =>
    buildQueryKey('listWorkspaceMembers', { client, path: { workspace_id: of.id }, query: q ? { q } : undefined }, true)
  // Two searches in one workspace, and another workspace whose pages hold the same ids. The
  // changed member carries the id of sales, so the pages of design must keep the old m2.
  const keys = [key(sales), key(sales, 'a'), key(design)]
  for (const each of keys) setCachedQuery(cache, each, pages(false))
  setMemberInPages(result.current.hook, member('m2', true))
  expect(keys.map((each) => cache.getQueryData(each))).toEqual([pages(true), pages(true), pages(false)])
})
