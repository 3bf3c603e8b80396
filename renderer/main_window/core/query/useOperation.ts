import { useMemo } from 'react'
import {
  hashKey,
  useInfiniteQuery,
  useMutation,
  useQuery,
  useQueryClient,
  type InfiniteData,
  type UseInfiniteQueryOptions,
  type UseInfiniteQueryResult,
  type UseMutationOptions,
  type UseMutationResult,
  type UseQueryOptions,
  type UseQueryResult,
} from '@tanstack/react-query'
import { operations, type AnswerOf, type OperationId } from '~/api/index.ts'
import { operationCaches, type CacheUpdates, type OperationCaches } from '~/api/caches.ts'
import type { EndpointOptions, PartialOptions } from '~/api/endpoints.ts'
import {
  mutations,
  PAGED_QUERY_DEFAULTS,
  pagedQueries,
  queries,
  type ApiQueryKey,
  type MutationVariables,
} from '~/api/queries.ts'
import { useApiClient } from './ApiProvider.tsx'
import { findListedRecord } from './listedRecord.ts'
import type { PagedQuerySettings, QuerySettings } from './settings.ts'
import { useShowEarly } from './useShowEarly.ts'

/**
 * Reads and changes of the service, by the operation's id, with the page's client. An area's hooks are made of these:
 *
 *     export const useTask = (path: TaskPath, settings?: QuerySettings<'fetchTask'>) =>
 *       useApiQuery('fetchTask', { path }, settings)
 *
 *     export function useDeleteTask() {
 *       const caches = useOperationCaches()
 *       return useApiMutation('deleteTask', {
 *         onSuccess: (_, { path }) => caches.invalidate(['listTasks', 'searchTasks'], { path }),
 *       })
 *     }
 */

type Answer<Id extends OperationId> = AnswerOf<(typeof operations)[Id]>
type Request<Id extends OperationId> = Omit<EndpointOptions<Id>, 'client'>
type QueryId = keyof typeof queries
type PagedId = keyof typeof pagedQueries
type MutationId = keyof typeof mutations

/** The tables' functions, whose exact types the callers of the hooks have already met. */
type Build = (options: object) => { queryKey: ApiQueryKey }

export function useApiQuery<const Id extends QueryId>(
  id: Id,
  request: Request<Id>,
  settings?: QuerySettings<Id>,
): UseQueryResult<Answer<Id>> {
  const client = useApiClient()
  const cache = useQueryClient()
  const options = (queries[id] as Build)({ ...request, client })
  const listed = {
    initialData: () => findListedRecord(cache, client, id, request.path),
    initialDataUpdatedAt: 0,
  }
  return useQuery({ ...options, ...listed, ...settings } as UseQueryOptions<Answer<Id>>)
}

/** What a list holds, whatever its order. */
const contentOf = ([{ query, ...request }]: ApiQueryKey) =>
  hashKey([request, { ...query, sort_by: undefined, sort_direction: undefined }])

/**
 * A list, page by page. In another order the last one stays until the new one has arrived, and with it the header that
 * was pressed, where the keyboard is.
 */
export function useApiPages<const Id extends PagedId>(
  id: Id,
  request: Request<Id>,
  settings?: PagedQuerySettings<Id>,
): UseInfiniteQueryResult<InfiniteData<Answer<Id>, unknown>> {
  const client = useApiClient()
  const options = (pagedQueries[id] as Build)({ ...request, client })
  const placeholderData = (last: unknown, lastQuery?: { queryKey: ApiQueryKey }) =>
    lastQuery && contentOf(lastQuery.queryKey) === contentOf(options.queryKey) ? last : undefined
  return useInfiniteQuery({
    ...options,
    ...PAGED_QUERY_DEFAULTS,
    placeholderData,
    ...settings,
  } as UseInfiniteQueryOptions<Answer<Id>, Error, InfiniteData<Answer<Id>, unknown>>)
}

type ApiMutationSettings<Answer, Variables> = Omit<
  UseMutationOptions<Answer, Error, Variables>,
  'mutationKey' | 'mutationFn' | 'onMutate'
> & {
  /** Writes into the page's copies what the change will make of them, which shows until the service has answered. */
  showEarly?: (caches: CacheUpdates, variables: Variables) => void
}

/**
 * What must follow a success stands in these settings, which hold even when the component is gone by then; callbacks
 * given to `mutate` don't. Path and body come with the variables, unless `request` has them already.
 */
export function useApiMutation<const Id extends MutationId, const Given extends object = Record<never, never>>(
  id: Id,
  { showEarly, ...settings }: ApiMutationSettings<Answer<Id>, MutationVariables<Id, Given>> = {},
  request?: Given & Omit<PartialOptions<Id>, 'client'>,
): UseMutationResult<Answer<Id>, Error, MutationVariables<Id, Given>> {
  const client = useApiClient()
  const caches = useOperationCaches()
  const showWhile = useShowEarly()
  const { mutationKey, mutationFn: send } = (mutations[id] as (options: object) => object)({ ...request, client }) as {
    mutationKey: ApiQueryKey
    mutationFn: (variables: MutationVariables<Id, Given>) => Promise<Answer<Id>>
  }
  return useMutation({
    mutationKey,
    mutationFn: (variables) =>
      showEarly
        ? showWhile(
            (caches) => showEarly(caches, variables),
            () => send(variables),
          )
        : send(variables),
    ...settings,
    onSuccess(...answer) {
      if (operations[id].method === 'DELETE') caches.dropDeleted(id, { ...request?.path, ...answer[1]?.path })
      return settings.onSuccess?.(...answer)
    },
  })
}

/** Keeps the page's copies in step with a change; see `operationCaches`. */
export function useOperationCaches(): OperationCaches {
  const client = useApiClient()
  const cache = useQueryClient()
  return useMemo(() => operationCaches(client, cache), [client, cache])
}
