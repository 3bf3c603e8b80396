/*
 * Seeds a query cache with four entries, applies one changed recording through
 * `updateRecordingInCache` and compares each entry with what it should now hold. Three entries
 * hold the recording itself, as a detail, a list row and a search hit. The fourth is the detail of
 * another recording that merely has it as an ancestor.
 */
import { QueryClient } from '@tanstack/react-query'
import { expect, test } from 'vitest'
import { operationCaches } from '~/api/caches.ts'
import { createApiClient, type OperationId, type Recording } from '~/api/index.ts'
import { buildQueryKey } from '~/api/queries.ts'
import { updateRecordingInCache } from './recordingCaches.ts'

test('a changed recording shows wherever it is cached, whatever the query was', () => {
  const client = createApiClient('https://api.test')
  const cache = new QueryClient()
  // The last argument is true for the list and search keys, which are seeded with pages below, and
  // false for the details.
  const key = (id: OperationId, path: object = {}, query?: object) =>
    buildQueryKey(id, { client, path: { workspace_id: 'w1', ...path }, query }, id !== 'fetchRecording')
  const pages = (...items: unknown[]) => ({ pages: [{ items }], pageParams: [1] })
  const node = (id: string, title: string) => ({ id, title, has_children: true })
  const recording = (id: string, title: string, ...ancestors: object[]) => ({
    id,
    workspace_id: 'w1',
    title,
    is_live: true,
    tree_path: { section: 'workspace', item: node(id, title), ancestors },
  })
  const live = recording('r1', 'Talk')
  const other = recording('r2', 'Notes')
  // Both ancestors are titled 'Talk' so that only the id tells them apart: r1 must become 'Plan'
  // while r0 keeps its title.
  const nested = recording('r3', 'Part', node('r0', 'Talk'), node('r1', 'Talk'))
  const detail = key('fetchRecording', { recording_id: 'r1' })
  const nestedDetail = key('fetchRecording', { recording_id: 'r3' })
  const list = key('listRecordings', {}, { scope: 'my' })
  const search = key('searchRecordings', {}, { q: 'talk' })
  // `kept` is absent from the update, so its survival shows that the detail is merged and not
  // replaced.
  cache.setQueryData(detail, { ...live, kept: true })
  cache.setQueryData(nestedDetail, nested)
  cache.setQueryData(list, pages(live, other))
  cache.setQueryData(search, pages({ item: live, highlights: ['talk'] }))

  const ended = { ...recording('r1', 'Plan'), is_live: false } as unknown as Recording
  updateRecordingInCache(operationCaches(client, cache), ended)
  expect(cache.getQueryData(detail)).toEqual({ ...ended, kept: true })
  expect(cache.getQueryData(list)).toEqual(pages(ended, other))
  expect(cache.getQueryData(search)).toEqual(pages({ item: ended, highlights: ['talk'] }))
  // What is nested in it names it among its ancestors.
  expect(cache.getQueryData(nestedDetail)).toEqual({
    ...nested,
    tree_path: { ...nested.tree_path, ancestors: [node('r0', 'Talk'), node('r1', 'Plan')] },
  })
})
