import type { AnswerOf, BodyOf, PathOf, QueryOf } from '~/api/operation.ts'
import type { OperationId, Operations } from '~/api/operations.ts'
import type { CursorPage, PagedResponse, User } from '~/api/records.ts'
import type { ServiceData, WorkspaceRow } from '../data.ts'

/** Values as they stand in the address, under the names that the operation knows. */
interface WireQuery<Name> {
  get(name: Name): string | null
  getAll(name: Name): string[]
}

export interface Call<Id extends OperationId> {
  data: ServiceData
  user: User
  /** The path's workspace, of which the user is a member. */
  workspace: 'workspace_id' extends keyof PathOf<Operations[Id]> ? WorkspaceRow : undefined
  path: PathOf<Operations[Id]>
  query: WireQuery<keyof QueryOf<Operations[Id]>>
  body: BodyOf<Operations[Id]>
}

/** A paged read answers its whole list, in a stable order; the page is cut from it. */
type Result<Answer> =
  Answer extends PagedResponse<infer Item> ? Item[] : Answer extends CursorPage<infer Item> ? Item[] : Answer

export type Handler<Id extends OperationId> = (
  call: Call<Id>,
) => Result<AnswerOf<Operations[Id]>> | Promise<Result<AnswerOf<Operations[Id]>>>

export type Handlers = { [Id in OperationId]?: Handler<Id> }
