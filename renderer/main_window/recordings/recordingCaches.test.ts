import { QueryClient } from '@tanstack/react-query'
import { expect, test } from 'vitest'
import { createApiClient, type OperationId, type Recording } from '~/api/index.ts'
import { buildQueryKey } from '~/api/queries.ts'
import { recordingCaches } from './recordingCaches.ts'

test('a finished recording shows wherever it is cached, whatever the query was', () => {
  const client = createApiClient('https://api.test')
  const cache = new QueryClient()
  const key = (id: OperationId, path: object = {}, query?: object) =>
    buildQueryKey(id, { client, path: { workspace_id: 'w1', ...path }, query }, id !== 'fetchRecording')
  const pages = (...items: unknown[]) => ({ pages: [{ items }], pageParams: [1] })
  const [live, other] = [
    { id: 'r1', is_live: true },
    { id: 'r2', is_live: true },
  ]
  const detail = key('fetchRecording', { recording_id: 'r1' })
  const list = key('listRecordings', {}, { scope: 'my' })
  const search = key('searchRecordings', {}, { q: 'talk' })
  cache.setQueryData(detail, { ...live, kept: true })
  cache.setQueryData(list, pages(live, other))
  cache.setQueryData(search, pages({ item: live, highlights: ['talk'] }))

  const ended = { id: 'r1', workspace_id: 'w1', is_live: false } as Recording
  recordingCaches(client, cache).updateRecordingInCache(ended)
  expect(cache.getQueryData(detail)).toEqual({ ...ended, kept: true })
  expect(cache.getQueryData(list)).toEqual(pages(ended, other))
  expect(cache.getQueryData(search)).toEqual(pages({ item: ended, highlights: ['talk'] }))
})
