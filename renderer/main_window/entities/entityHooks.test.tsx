/*
 * Runs the entity hooks against a demo service and checks what they show and which requests they
 * cause. Tests create their own service, mount hooks through runHook, and then hold or break an
 * operation with service.faults to look at the state between request and answer. Results are
 * polled because cache changes reach the hooks only with a later render. The counts from
 * requestsOf tell a value written straight into the cache from one that was read again.
 */
import { expect, test } from 'vitest'
import { api, type EntitySummary } from '~/api/index.ts'
import { runHook } from '../testHook.tsx'
import { createDemoService } from '../testService.ts'
import { useReplaceEntityPermissionsMutation } from './entityMutations.ts'
import { useEntityPermissions, useEntitySuggestions } from './entityQueries.ts'
import { useDismissEntitySuggestionMutation } from './entitySuggestions.ts'
import { useEntitySummary, useGenerateEntitySummary } from './entitySummary.ts'
import { useEntityTreeAncestorPrefetch, useEntityTreeChildren } from './entityTree.ts'

const entity = { workspace_id: 'senna', entity_id: 'portal-kickoff' }
/**
 * Stands in for the summary only while nothing is cached. Both summary tests wait for the first
 * read, so they start from the cached one.
 */
const pending: EntitySummary = { summary_status: 'pending', summary: null, summary_template: null }

const useSummary = () => ({
  summary: useEntitySummary(entity.workspace_id, entity.entity_id).data,
  generation: useGenerateEntitySummary(entity.workspace_id, entity.entity_id, pending),
})

test('a summary shows while it is written, and nothing else is read meanwhile', async () => {
  const service = createDemoService()
  const { result } = await runHook(service, useSummary)
  await expect.poll(() => result.current.summary?.summary?.summary_sections[0]?.title).toBe('Overview')
  // Set before the generation starts, so that the sections stream in while the final response is
  // kept back.
  const { arrived, release } = service.faults.hold('generateEntitySummary', 'response')
  const done = result.current.generation.mutateAsync({})
  await arrived
  await expect.poll(() => result.current.summary?.summary?.summary_sections.length).toBeGreaterThan(1)
  // The empty generation_id marks the text as put together from the stream, since the real one
  // comes with the response.
  expect(result.current.summary).toMatchObject({ summary_status: 'processing', summary: { generation_id: '' } })
  // This is the read on mounting. While the generation runs, useEntitySummary is disabled and
  // doesn't poll, although the status is 'processing'.
  expect(service.requestsOf('fetchEntitySummary')).toHaveLength(1)
  release()
  const response = await done
  await expect.poll(() => result.current.summary).toEqual(response)
  expect(response.summary!.generation_id).toBe('portal-kickoff-summary-2')
})

test.each([
  ['ends early', { end: true }, 'Entity summary stream ended before its response.'],
  ['tells of an error', { send: { data: { type: 'error', message: 'Too long' } }, end: true }, 'Too long'],
])('a generation that %s leaves the summary as it was', async (_, fault, message) => {
  const service = createDemoService()
  const { result } = await runHook(service, useSummary)
  await expect.poll(() => result.current.summary?.summary).toBeTruthy()
  const before = result.current.summary
  service.faults.add('generateEntitySummary', { at: 'section', ...fault })
  await expect(result.current.generation.mutateAsync({})).rejects.toThrow(message)
  await expect.poll(() => result.current.summary).toEqual(before)
  // The first read, and one after the failure: onError marks the query stale, and it is read once
  // the mutation has ended and the hook is enabled again.
  await expect.poll(() => service.requestsOf('fetchEntitySummary')).toHaveLength(2)
})

test('a dismissed suggestion is gone at once, and back when the service refuses', async () => {
  const service = createDemoService()
  const { result } = await runHook(service, () => ({
    suggestions: useEntitySuggestions(entity.workspace_id, entity.entity_id).data,
    dismiss: useDismissEntitySuggestionMutation(),
  }))
  await expect.poll(() => result.current.suggestions).toBeTruthy()
  const { open_total, task_suggestions } = result.current.suggestions!
  const body = { suggestion_id: task_suggestions[0]!.id, suggestion_type: 'task' } as const
  const { arrived, release } = service.faults.hold('dismissEntitySuggestion')
  const refused = result.current.dismiss.mutateAsync({ path: entity, body })
  await arrived
  // The total is counted anew from the lists, so a fall by one also shows that the suggestion was
  // open before.
  await expect.poll(() => result.current.suggestions!.open_total).toBe(open_total - 1)
  expect(result.current.suggestions!.task_suggestions[0]!.state).toBe('dismissed')
  // Changed behind the client's back while the dismissal waits, so that the service meets a state
  // that it must refuse.
  service.data.suggestions[0]!.state = 'accepted'
  release()
  await expect(refused).rejects.toMatchObject({ business_code: 'suggestion_state_conflict' })
  // Putting the old cache back would give 'open'. Only a new read can bring 'accepted'.
  await expect.poll(() => result.current.suggestions!.task_suggestions[0]!.state).toBe('accepted')
})

test('new rights are read again everywhere but where they were just written', async () => {
  const service = createDemoService()
  // Has just the fields that useEntityPermissions takes. Without can_manage_access the query would
  // stay disabled and the poll below would never pass.
  const record = (id: string) => ({ id, workspace: { id: 'senna' }, capabilities: { can_manage_access: true } })
  const { result } = await runHook(service, () => ({
    changed: useEntityPermissions(record('doc-handbook')),
    other: useEntityPermissions(record('doc-portal-brief')),
    replace: useReplaceEntityPermissionsMutation(),
  }))
  await expect.poll(() => result.current.other.data && result.current.changed.data).toBeTruthy()
  const path = { workspace_id: 'senna', entity_id: 'doc-handbook' }
  await result.current.replace.mutateAsync({ path, body: { permissions: [] } })
  await expect.poll(() => result.current.changed.data!.permissions).toEqual([])
  // Two first reads and one more for the other document. The changed one got its list from the
  // answer of the mutation.
  await expect.poll(() => service.requestsOf('listEntityPermissions')).toHaveLength(3)
  expect(service.requestsOf('listEntityPermissions').at(-1)!.path.entity_id).toBe('doc-portal-brief')
})

test('one request opens the tree deep inside', async () => {
  const service = createDemoService()
  const path = { workspace_id: 'senna', file_id: 'doc-on-call-vn' }
  const { data: doc } = await api.getDoc({ client: service.clientOf('linh'), path, throwOnError: true })
  // Both levels are disabled, so they can show only what the prefetch has put into the cache.
  const { result } = await runHook(service, () => ({
    prefetch: useEntityTreeAncestorPrefetch('senna', doc.tree_path),
    top: useEntityTreeChildren('senna', { parent_id: 'doc-handbook' }, { enabled: false }).data,
    deep: useEntityTreeChildren('senna', { parent_id: 'doc-on-call' }, { enabled: false }).data,
  }))
  expect(result.current.prefetch).toBeTruthy()
  await expect.poll(() => result.current.prefetch).toBeUndefined()
  expect(result.current.deep!.pages[0]!.items.map(({ id }) => id)).toEqual(['doc-on-call-vn'])
  // This level came along as an ancestor page, and its breadcrumbs are cut after its own: at index
  // 0 that leaves one.
  expect(result.current.top!.pages[0]).toMatchObject({ section: 'workspace', breadcrumbs: [{ id: 'doc-handbook' }] })
  expect(service.requestsOf('listEntityTree')).toHaveLength(1)
})
