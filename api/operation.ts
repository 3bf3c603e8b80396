import type { CursorPage, PagedResponse } from './records.ts'

export type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE'
export type OperationKind = 'query' | 'paged' | 'cursor' | 'mutation' | 'direct' | 'stream'
export type Json = Record<string, unknown>

/**
 * How a change goes on whose answer was lost, so that nobody knows whether it has arrived: it is sent once more, while the
 * next change of the same record waits.
 */
export interface Repeat<Field = PropertyKey> {
  /** Texts with which others may have gone on. They are looked for in the record instead, at the same address. */
  texts?: readonly Field[]
  /** With one of these it isn't sent again: that would add them twice, or take back what others have written since. */
  once?: readonly Field[]
  /** The refusal of the second that tells that the first has arrived. */
  doneBy?: string
}

/** Types that an operation carries without a value at run time. */
declare const types: unique symbol

export interface Operation<
  Kind extends OperationKind = OperationKind,
  Path extends string = string,
  Answer = unknown,
  Query = unknown,
  Body = unknown,
> {
  kind: Kind
  method: Method
  path: Path
  /** The request carries a JSON body. */
  json: boolean
  /** Only for changes. */
  repeat?: Repeat | null
  [types]?: { answer: Answer; query: Query; body: Body }
}

interface AnswerType<Answer, Query> {
  [types]?: [Answer, Query]
}
interface BodyType<Body> {
  json: true
  [types]?: Body
}

export const answer = <Answer, Query = Json>(): AnswerType<Answer, Query> => ({})
export const json = <Body>(): BodyType<Body> => ({ json: true })

export const query = <const Path extends string, Answer, Query>(
  path: Path,
  _: AnswerType<Answer, Query>,
): Operation<'query', Path, Answer, Query, undefined> => ({ kind: 'query', method: 'GET', path, json: false })

type PageOf<Answer> = [Answer] extends [PagedResponse<unknown>] ? Answer : PagedResponse<Answer>

/** A read of one page at a time; `answer` names the items, or the whole page where it holds more than they. */
export const paged = <const Path extends string, Item, Query>(
  path: Path,
  _: AnswerType<Item, Query>,
): Operation<'paged', Path, PageOf<Item>, Query & { page?: number; page_size?: number }, undefined> => ({
  kind: 'paged',
  method: 'GET',
  path,
  json: false,
})

export const cursor = <const Path extends string, Item, Query>(
  path: Path,
  _: AnswerType<Item, Query>,
): Operation<'cursor', Path, CursorPage<Item>, Query & { cursor?: string }, undefined> => ({
  kind: 'cursor',
  method: 'GET',
  path,
  json: false,
})

/** For a POST that leaves the same behind when it is done twice. */
export const repeatable: Repeat<never> = {}
/** For a change that doesn't wait for earlier ones, and isn't repeated. */
export const atOnce = null

const REPEATS: Record<Method, Repeat<never> | null> = {
  GET: null,
  POST: atOnce,
  PUT: repeatable,
  PATCH: repeatable,
  DELETE: { doneBy: 'not_found' },
}

const command =
  <Kind extends 'mutation' | 'direct'>(kind: Kind) =>
  <const Path extends string, Answer, Query, Body = undefined>(
    method: Method,
    path: Path,
    _: AnswerType<Answer, Query>,
    body?: BodyType<Body>,
    repeat: Repeat<keyof Body> | null = REPEATS[method],
  ): Operation<Kind, Path, Answer, Query, Body> => ({ kind, method, path, json: body?.json ?? false, repeat })

export const mutation = command('mutation')
/** An operation that callers call themselves, with no cache key. */
export const direct = command('direct')

/** An answer that is read as server-sent events. */
export const stream = <const Path extends string, Body = undefined>(
  method: Method,
  path: Path,
  body?: BodyType<Body>,
): Operation<'stream', Path, ReadableStream<Uint8Array>, Json, Body> => ({
  kind: 'stream',
  method,
  path,
  json: body?.json ?? false,
})

type PathParameter<Path extends string> = Path extends `${string}{${infer Name}}${infer Rest}`
  ? Name | PathParameter<Rest>
  : never

export type PathOf<O> = O extends Operation<OperationKind, infer Path> ? Record<PathParameter<Path>, string> : never
export type AnswerOf<O> = O extends Operation<OperationKind, string, infer Answer> ? Answer : never
export type QueryOf<O> = O extends Operation<OperationKind, string, unknown, infer Query> ? Query : never
export type BodyOf<O> = O extends Operation<OperationKind, string, unknown, unknown, infer Body> ? Body : never
