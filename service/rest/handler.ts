import type { AnswerOf, BodyOf, PathOf, QueryOf } from '~/api/operation.ts'
import { hostOperations } from '~/api/hostOperations.ts'
import { operations } from '~/api/operations.ts'
import type { CursorPage, Id, InAppNotificationData, PagedResponse } from '~/api/records.ts'
import type { WorkspaceRow } from '../data.ts'
import type { EventChannels, ServerEvent } from '../events.ts'
import type { Viewer } from '../views/viewer.ts'

/** The pages' operations and the host's. */
export const served = { ...operations, ...hostOperations }
export type ServedOperations = typeof served
export type ServedId = keyof ServedOperations

/** Values as they stand in the address, under the names that the operation knows. */
interface WireQuery<Name> {
  get(name: Name): string | null
  getAll(name: Name): string[]
}

/** What a handler can reach besides the data. */
export interface Surroundings {
  events: EventChannels
  /** Does something after a while, such as the end of a job, and stores what it changed. */
  later(milliseconds: number, run: () => void | Promise<void>): void
  /** Tells a user in every open client. */
  notify(workspaceId: Id, userId: Id, notification: InAppNotificationData): void
  /** Turns one of the service's own addresses into one that is its own permission for some hours. */
  signAddress(path: string): Promise<string>
  endSignInsOf(userId: Id): void
}

export interface Call<Id extends ServedId> extends Viewer, Surroundings {
  /** When the user last entered the password in this sign-in, if they did. */
  passwordAt: number | null
  /** The path's workspace, of which the user is a member. */
  workspace: 'workspace_id' extends keyof PathOf<ServedOperations[Id]> ? WorkspaceRow : undefined
  path: PathOf<ServedOperations[Id]>
  query: WireQuery<keyof QueryOf<ServedOperations[Id]>>
  body: BodyOf<ServedOperations[Id]>
}

/** Any call whose path names a record by this parameter. */
export type CallAt<Parameter extends string> = Viewer & { path: Record<Parameter | 'workspace_id', string> }

type PageFields = 'items' | 'page' | 'page_size' | 'total' | 'has_next'

/** An item, or what makes it: of a long list only the items of the page are made. */
export type Listed<Item> = Item | (() => Item)

/**
 * A paged read answers its whole list in a stable order, from which the page is cut, and what else a page holds; a
 * stream answers its events, which may come over time.
 */
type Result<Answer> = [Answer] extends [ReadableStream]
  ? AsyncIterable<ServerEvent>
  : Answer extends PagedResponse<infer Item>
    ? [Exclude<keyof Answer, PageFields>] extends [never]
      ? Listed<Item>[]
      : { items: Listed<Item>[] } & Omit<Answer, PageFields>
    : Answer extends CursorPage<infer Item>
      ? Listed<Item>[]
      : Answer

export type Handler<Id extends ServedId> = (
  call: Call<Id>,
) => Result<AnswerOf<ServedOperations[Id]>> | Promise<Result<AnswerOf<ServedOperations[Id]>>>

export type Handlers = { [Id in ServedId]?: Handler<Id> }
