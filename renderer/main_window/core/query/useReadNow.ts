import { useQueryClient, type FetchQueryOptions } from '@tanstack/react-query'
import type { AnswerOf, operations } from '~/api/index.ts'
import type { EndpointOptions } from '~/api/endpoints.ts'
import { queries } from '~/api/queries.ts'
import { useApiClient } from './ApiProvider.tsx'

type QueryId = keyof typeof queries

/**
 * Reads a record as the service has it by now, whatever the page's copy says: for a change that must not undo what others
 * have changed since. It fails at once, since the change waits for it.
 */
export function useReadNow() {
  const client = useApiClient()
  const cache = useQueryClient()
  return async <const Id extends QueryId>(
    id: Id,
    request: Omit<EndpointOptions<Id>, 'client'>,
  ): Promise<AnswerOf<(typeof operations)[Id]>> => {
    const build = queries[id] as (options: object) => FetchQueryOptions<AnswerOf<(typeof operations)[Id]>>
    const options = build({ ...request, client })
    // A read that is under way would be joined, and may be older than the last change.
    await cache.cancelQueries({ queryKey: options.queryKey, exact: true })
    return cache.fetchQuery({ ...options, staleTime: 0, retry: false, networkMode: 'always' })
  }
}
