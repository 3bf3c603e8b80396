/*
 * Turns the operation tables into typed functions, one per operation id. The types derive from
 * each table entry which options a call must have and what it resolves to, while at run time every
 * function ends in the same `call`, which picks the client's method by verb and hands the options
 * on.
 */
import { defaultClient, type ApiClient, type CallOptions, type CallResult } from './client.ts'
import { hostOperations } from './hostOperations.ts'
import type { AnswerOf, BodyOf, Method, Operation, PathOf, QueryOf } from './operation.ts'
import { operations, type OperationId, type Operations } from './operations.ts'

type Body<O> = [BodyOf<O>] extends [undefined] ? { body?: undefined } : { body: BodyOf<O> }
type Path<O> = [keyof PathOf<O>] extends [never] ? { path?: undefined } : { path: PathOf<O> }

type OptionsOf<O> = Omit<CallOptions, 'path' | 'query' | 'body'> &
  Path<O> &
  Body<O> & { client?: ApiClient; query?: QueryOf<O> }

export type EndpointOptions<Id extends OperationId> = OptionsOf<Operations[Id]>

/** Without the body, which a mutation may take from its variables instead. */
export type PartialOptions<Id extends OperationId> = Partial<EndpointOptions<Id>>

/**
 * With `throwOnError: true` a failure rejects, so `data` is certain to be typed as present;
 * otherwise the caller has to look at `error`.
 */
type Answer<O, Options> = Options extends { throwOnError: true }
  ? { data: AnswerOf<O>; response: Response }
  : CallResult<AnswerOf<O>>

/**
 * The argument may be left out when no option is required, as in `api.listWorkspaces()`.
 */
type Arguments<O, Options> = Record<never, never> extends OptionsOf<O> ? [options?: Options] : [options: Options]

export type Endpoints<Table> = {
  /**
   * `const` keeps `throwOnError: true` as the literal that `Answer` tests for, not a plain
   * boolean.
   */
  [Id in keyof Table]: <const Options extends OptionsOf<Table[Id]>>(
    ...options: Arguments<Table[Id], Options>
  ) => Promise<Answer<Table[Id], Options>>
}

type AnyCall = CallOptions & { client?: ApiClient }

/**
 * `client` is taken out here, and the default one serves calls that name none.
 */
function call({ method, path: url, json }: Operation, options: AnyCall = {}): Promise<CallResult> {
  const { client = defaultClient, ...request } = options
  const verb = method.toLowerCase() as Lowercase<Method>
  return client[verb]({
    url,
    ...request,
    ...(json && { headers: { 'Content-Type': 'application/json', ...request.headers } }),
  })
}

/** Calls an operation. Fields that aren't the client's own pass through to it unchanged. */
export const callOperation = (id: OperationId, options?: AnyCall) => call(operations[id], options)

export const operationIds = Object.keys(operations) as OperationId[]

const endpointsOf = <Table extends Record<string, Operation>>(table: Table) =>
  Object.fromEntries(
    Object.entries(table).map(([id, operation]) => [id, (options?: AnyCall) => call(operation, options)]),
  ) as unknown as Endpoints<Table>

/** One function per operation, named by its id. */
export const api = endpointsOf(operations)

/** The same for the operations that only the host calls. */
export const hostApi = endpointsOf(hostOperations)
