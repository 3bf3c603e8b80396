import { answer, json, mutation, paged, query, stream, type Json } from '../operation.ts'
import type { ChatThread, Id } from '../records.ts'
import { workspace } from './workspace.ts'

export const chatOperations = {
  listThreads: paged(
    `${workspace}/chat/threads`,
    answer<ChatThread, { task_id?: Id; project_id?: Id; entity_id?: Id }>(),
  ),
  createThread: mutation(
    'POST',
    `${workspace}/chat/threads`,
    answer<ChatThread>(),
    json<{ title: string; task_id?: Id; project_id?: Id; entity_id?: Id }>(),
  ),
  deleteThread: mutation('DELETE', `${workspace}/chat/threads/{thread_id}`, answer<void>()),
  getThread: query(`${workspace}/chat/threads/{thread_id}`, answer<ChatThread>()),
  updateThread: mutation(
    'PATCH',
    `${workspace}/chat/threads/{thread_id}`,
    answer<ChatThread>(),
    json<{ title: string }>(),
  ),
  listThreadMessages: query(`${workspace}/chat/threads/{thread_id}/messages`, answer<unknown>()),
  createThreadMessage: stream('POST', `${workspace}/chat/threads/{thread_id}/messages`, json<Json>()),
  stopMessage: mutation('POST', `${workspace}/chat/threads/{thread_id}/messages/{message_id}/stop`, answer<unknown>()),
} as const
