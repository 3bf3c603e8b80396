/*
 * Declares the requests for chat threads and their messages. Paths are built on `workspace` and
 * stay literal types, so `PathOf` can demand each parameter, such as `workspace_id`, `thread_id`
 * and `message_id` for `stopMessage`.
 */
import { answer, json, mutation, paged, query, repeatable, stream } from '../operation.ts'
import type { ChatMessage, ChatSendBody, ChatThread, ThreadScope } from '../records.ts'
import { workspace } from './workspace.ts'

/**
 * `stopMessage` passes `repeatable` because a POST isn't repeated by default; the `undefined`
 * before it keeps the request without a JSON body.
 */
export const chatOperations = {
  listThreads: paged(`${workspace}/chat/threads`, answer<ChatThread, ThreadScope>()),
  createThread: mutation(
    'POST',
    `${workspace}/chat/threads`,
    answer<ChatThread>(),
    json<{ title: string } & ThreadScope>(),
  ),
  deleteThread: mutation('DELETE', `${workspace}/chat/threads/{thread_id}`, answer<void>()),
  getThread: query(`${workspace}/chat/threads/{thread_id}`, answer<ChatThread>()),
  updateThread: mutation(
    'PATCH',
    `${workspace}/chat/threads/{thread_id}`,
    answer<ChatThread>(),
    json<{ title: string }>(),
  ),
  listThreadMessages: query(`${workspace}/chat/threads/{thread_id}/messages`, answer<ChatMessage[]>()),
  createThreadMessage: stream('POST', `${workspace}/chat/threads/{thread_id}/messages`, json<ChatSendBody>()),
  stopMessage: mutation(
    'POST',
    `${workspace}/chat/threads/{thread_id}/messages/{message_id}/stop`,
    answer<void>(),
    undefined,
    repeatable,
  ),
} as const
