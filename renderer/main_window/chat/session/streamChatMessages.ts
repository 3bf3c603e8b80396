import { api, type ApiClient, type ApiError, type ChatSendBody, type ChatStreamEvent, type Id } from '~/api/index.ts'
import { parseAnswer } from '~/api/fileNames.ts'
import { readServerSentEvents } from '~/api/serverSentEvents.ts'
import { SilenceWatch } from '~/api/silence.ts'

/** A refusal, in place of the answer or in the middle of it. */
export class ChatStreamError extends Error {
  override readonly name = 'ChatStreamError'
  readonly apiError: ApiError

  constructor(apiError: ApiError) {
    super(apiError.message)
    this.apiError = apiError
  }
}

/** Long enough for a step that takes its time and says nothing of it. */
const SILENCE_MS = 60_000

/** Sends a message and gives what the service tells of it and of the answer, until both are complete. */
export async function* streamChatMessages(
  client: ApiClient,
  workspaceId: Id,
  threadId: Id,
  body: ChatSendBody,
): AsyncGenerator<Exclude<ChatStreamEvent, { type: 'error' }>, void, undefined> {
  const watch = new SilenceWatch(SILENCE_MS)
  try {
    const { data, error, response } = await api.createThreadMessage({
      client,
      path: { workspace_id: workspaceId, thread_id: threadId },
      body,
      parseAs: 'stream',
      signal: watch.signal,
    })
    if (!response) throw new Error('Chat stream did not return a response.', { cause: error })
    if (!response.ok) throw new ChatStreamError(error as ApiError)
    for await (const event of readServerSentEvents(data && watch.listen(data))) {
      if (!event.data) continue
      const record = parseAnswer(event.data) as ChatStreamEvent
      if (record.type === 'error') throw new ChatStreamError(record)
      yield record
    }
  } finally {
    watch.end()
  }
}
