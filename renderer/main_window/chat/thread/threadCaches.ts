import type { QueryClient } from '@tanstack/react-query'
import type { OperationCaches } from '~/api/caches.ts'
import type { ApiClient, ChatMessage, ChatThread, Id } from '~/api/index.ts'
import { buildQueryKey, updateCachedQueries } from '~/api/queries.ts'
import { mergeMessages } from './threadTree.ts'

/** Keeps the page's copies of threads and their messages in step with what the chat does. */

export function updateThreadInCaches(caches: OperationCaches, thread: ChatThread): void {
  const { workspace_id, id } = thread
  caches.update('getThread', { path: { workspace_id, thread_id: id } }, (cached) => ({ ...cached, ...thread }))
  caches.updateItems('listThreads', { path: { workspace_id } }, (item) => (item.id === id ? thread : item))
}

export const invalidateThreadLists = (caches: OperationCaches, workspace_id: Id): void =>
  caches.invalidate(['listThreads'], { path: { workspace_id } })

interface ThreadPlace {
  workspaceId: Id
  threadId: Id
}

const pathOf = ({ workspaceId, threadId }: ThreadPlace) => ({ workspace_id: workspaceId, thread_id: threadId })

/**
 * Messages of an answer under way. A list that isn't there yet stays so, since these alone would look like all of it,
 * and a read under way isn't done again: its answer comes with the end of the exchange.
 */
export function mergeLiveMessages(
  client: ApiClient,
  cache: QueryClient,
  place: ThreadPlace,
  messages: ChatMessage[],
): void {
  const key = buildQueryKey('listThreadMessages', { client, path: pathOf(place) })
  updateCachedQueries<ChatMessage[]>(cache, key, (cached) => cached && mergeMessages(cached, messages))
}

/** The stored messages of an exchange that has ended. Reads that began before may still bring the unfinished ones. */
export const mergeStoredMessages = (caches: OperationCaches, place: ThreadPlace, messages: ChatMessage[]): void =>
  caches.update('listThreadMessages', { path: pathOf(place) }, (cached) => mergeMessages(cached, messages))
