import { defaultClient, type ApiClient, type CallOptions, type CallResult } from './client.ts'
import type { AnswerOf, BodyOf, Method, PathOf, QueryOf } from './operation.ts'
import { operations, type OperationId, type Operations } from './operations.ts'

type Body<O> = [BodyOf<O>] extends [undefined] ? { body?: undefined } : { body: BodyOf<O> }
type Path<O> = [keyof PathOf<O>] extends [never] ? { path?: undefined } : { path: PathOf<O> }

export type EndpointOptions<Id extends OperationId> = Omit<CallOptions, 'path' | 'query' | 'body'> &
  Path<Operations[Id]> &
  Body<Operations[Id]> & { client?: ApiClient; query?: QueryOf<Operations[Id]> }

/** Without the body, which a mutation may take from its variables instead. */
export type PartialOptions<Id extends OperationId> = Partial<EndpointOptions<Id>>

type Answer<Id extends OperationId, Options> = Options extends { throwOnError: true }
  ? { data: AnswerOf<Operations[Id]>; response: Response }
  : CallResult<AnswerOf<Operations[Id]>>

type Arguments<Id extends OperationId, Options> =
  Record<never, never> extends EndpointOptions<Id> ? [options?: Options] : [options: Options]

export type Endpoints = {
  [Id in OperationId]: <const Options extends EndpointOptions<Id>>(
    ...options: Arguments<Id, Options>
  ) => Promise<Answer<Id, Options>>
}

/** Calls an operation. Fields that aren't the client's own pass through to it unchanged. */
export function callOperation(
  id: OperationId,
  options: CallOptions & { client?: ApiClient } = {},
): Promise<CallResult> {
  const { method, path: url, json } = operations[id]
  const { client = defaultClient, ...call } = options
  const verb = method.toLowerCase() as Lowercase<Method>
  return client[verb]({
    url,
    ...call,
    ...(json && { headers: { 'Content-Type': 'application/json', ...call.headers } }),
  })
}

export const operationIds = Object.keys(operations) as OperationId[]

/** One function per operation, named by its id. */
export const api = Object.fromEntries(
  operationIds.map((id) => [id, (options?: CallOptions) => callOperation(id, options)]),
) as unknown as Endpoints
