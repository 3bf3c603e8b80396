import type { DataTag, InfiniteData, QueryClient, QueryKey, Updater } from '@tanstack/react-query'
import { defaultClient, type ApiClient, type CallOptions } from './client.ts'
import { callOperation, operationIds, type EndpointOptions, type PartialOptions } from './endpoints.ts'
import type { AnswerOf, PathOf, QueryOf } from './operation.ts'
import { operations, type OperationId, type Operations } from './operations.ts'
import type { PagedResponse } from './records.ts'

const REQUEST_PARTS = ['body', 'headers', 'path', 'query'] as const
type RequestParts = Partial<Record<(typeof REQUEST_PARTS)[number], object>>

interface KeyRecord extends RequestParts {
  _id: string
  baseUrl?: string
  _infinite?: true
}

/** Filters match partially: field by field, so one without `_infinite` reaches plain and paged reads alike. */
export type ApiQueryKey = readonly [KeyRecord]

type KeyOptions = { client?: ApiClient; baseUrl?: string } & RequestParts

type Answer<Id extends OperationId> = AnswerOf<Operations[Id]>

/** What the cache holds of an operation's answers: a list that is read page by page stands there with its pages. */
export type CachedOf<Id extends OperationId> = Operations[Id]['kind'] extends 'paged' | 'cursor'
  ? InfiniteData<Answer<Id>, unknown>
  : Answer<Id>

/** A key that knows what is cached under it. */
export type KeyOf<Id extends OperationId> = DataTag<ApiQueryKey, CachedOf<Id>>

/** The parts of its requests that a key or filter names, checked against the operation. */
export interface KeyParts<Id extends OperationId> {
  client?: ApiClient
  baseUrl?: string
  path?: Partial<PathOf<Operations[Id]>>
  query?: Partial<QueryOf<Operations[Id]>>
  body?: object
  headers?: object
}

/** The key refers to the caller's records: they are never changed once they went into a key. */
export function buildQueryKey<const Id extends OperationId>(
  id: Id,
  options: KeyParts<Id> = {},
  paged = false,
): KeyOf<Id> {
  return keyOf(id, options as KeyOptions, paged) as KeyOf<Id>
}

function keyOf(id: OperationId, options: KeyOptions, paged = false): ApiQueryKey {
  const record: KeyRecord = {
    _id: id,
    baseUrl: options.baseUrl || (options.client ?? defaultClient).getConfig().baseUrl,
    ...(paged && { _infinite: true }),
  }
  for (const part of REQUEST_PARTS) if (options[part]) record[part] = options[part]
  return [record]
}

export const buildMutationKey = (id: OperationId, options: KeyOptions = {}): ApiQueryKey => keyOf(id, options)

export const PAGED_QUERY_DEFAULTS = {
  initialPageParam: 1,
  getNextPageParam: (last: PagedResponse<unknown>) => (last.has_next ? last.page + 1 : undefined),
  getPreviousPageParam: (first: PagedResponse<unknown>) => (first.page > 1 ? first.page - 1 : undefined),
}

/** How often a page reads again what the service or others go on changing, and no stream tells of. */
export const POLL_INTERVAL_MS = 30_000

interface QueryContext {
  queryKey: QueryKey
  signal: AbortSignal
}
interface PageContext extends QueryContext {
  pageParam: unknown
}

type IdOfKind<Kind> = { [Id in OperationId]: Operations[Id]['kind'] extends Kind ? Id : never }[OperationId]
type Arguments<Options> = Record<never, never> extends Options ? [options?: Options] : [options: Options]

type Queries = {
  [Id in IdOfKind<'query'>]: (...options: Arguments<EndpointOptions<Id>>) => {
    queryKey: DataTag<ApiQueryKey, Answer<Id>>
    queryFn: (context: QueryContext) => Promise<Answer<Id>>
  }
}
type PagedQueries = {
  [Id in IdOfKind<'paged' | 'cursor'>]: (...options: Arguments<EndpointOptions<Id>>) => {
    queryKey: DataTag<ApiQueryKey, InfiniteData<Answer<Id>, unknown>>
    queryFn: (context: PageContext) => Promise<Answer<Id>>
  }
}
type RequiredKeys<Options> = {
  [Key in keyof Options]-?: Record<never, never> extends Pick<Options, Key> ? never : Key
}[keyof Options]

/** What a mutation's variables must bring, since its options don't, and what they may bring instead. */
export type MutationVariables<Id extends OperationId, Given = Record<never, never>> = [
  Exclude<RequiredKeys<EndpointOptions<Id>>, keyof Given>,
] extends [never]
  ? PartialOptions<Id> | void
  : PartialOptions<Id> & Pick<EndpointOptions<Id>, Exclude<RequiredKeys<EndpointOptions<Id>>, keyof Given>>

type Mutations = {
  [Id in IdOfKind<'mutation'>]: <const Given extends PartialOptions<Id> = Record<never, never>>(
    options?: Given,
  ) => {
    mutationKey: ApiQueryKey
    /** The merge is shallow: a `path` in the variables replaces the options' whole `path`. */
    mutationFn: (variables: MutationVariables<Id, Given>) => Promise<Answer<Id>>
  }
}

const read = async (id: OperationId, options: CallOptions) =>
  (await callOperation(id, { ...options, throwOnError: true })).data

/** `undefined` is no answer to the cache, but some operations answer with an empty body. */
const readQuery = async (id: OperationId, options: CallOptions) => (await read(id, options)) ?? null

function pageRequest(id: OperationId, key: KeyRecord, parameter: unknown): KeyRecord {
  const name = operations[id].kind === 'cursor' ? 'cursor' : 'page'
  const parts = (
    typeof parameter === 'object' && parameter !== null ? parameter : { query: { [name]: parameter } }
  ) as RequestParts
  const merged = { ...key }
  for (const part of REQUEST_PARTS) if (parts[part]) merged[part] = { ...key[part], ...parts[part] }
  return merged
}

const ofKinds = <Table>(kinds: string[], build: (id: OperationId) => unknown) =>
  Object.fromEntries(
    operationIds.filter((id) => kinds.includes(operations[id].kind)).map((id) => [id, build(id)]),
  ) as Table

export const queries = ofKinds<Queries>(['query'], (id) => (options: CallOptions & KeyOptions = {}) => ({
  queryKey: keyOf(id, options),
  queryFn: ({ queryKey, signal }: QueryContext) =>
    readQuery(id, { ...options, ...(queryKey[0] as CallOptions), signal }),
}))

export const pagedQueries = ofKinds<PagedQueries>(
  ['paged', 'cursor'],
  (id) =>
    (options: CallOptions & KeyOptions = {}) => ({
      queryKey: keyOf(id, options, true),
      queryFn: ({ queryKey, signal, pageParam }: PageContext) =>
        readQuery(id, { ...options, ...(pageRequest(id, queryKey[0] as KeyRecord, pageParam) as CallOptions), signal }),
    }),
)

/** How long a change waits for its answer, in ms. The next one of the same record waits behind it. */
export const ANSWER_TIMEOUT_MS = 30_000

export const mutations = ofKinds<Mutations>(['mutation'], (id) => (options: CallOptions & KeyOptions = {}) => ({
  mutationKey: buildMutationKey(id, options),
  mutationFn: (variables: CallOptions = {}) => {
    // What is made anew may take the service longer.
    const signal = operations[id].method === 'POST' ? undefined : AbortSignal.timeout(ANSWER_TIMEOUT_MS)
    return read(id, { signal, ...options, ...variables })
  },
}))

type DataUpdate<Data> = Updater<Data | undefined, Data | undefined>

/** Writes the query with exactly this key. */
export function setCachedQuery<Data>(cache: QueryClient, key: QueryKey, data: DataUpdate<Data>): void {
  cache.setQueryData<Data>(key, data)
}

/** An updater that returns nothing leaves its query as it was. */
export function updateCachedQueries<Data>(
  cache: QueryClient,
  key: QueryKey,
  updater: DataUpdate<Data>,
): [QueryKey, Data | undefined][] {
  return cache.setQueriesData<Data>({ queryKey: key }, updater)
}

/** The same for cached paged reads, whose updater maps the pages and their items. */
export const updateCachedPages = updateCachedQueries

export function getCachedQueries<Data>(cache: QueryClient, key: QueryKey): [QueryKey, Data | undefined][] {
  return cache.getQueriesData<Data>({ queryKey: key })
}

export function removeCachedQuery(cache: QueryClient, key: QueryKey): void {
  cache.removeQueries({ queryKey: key, exact: true })
}
