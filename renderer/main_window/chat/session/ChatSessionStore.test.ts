/*
 * Tests the chat session store against the real API client, whose `fetch` is replaced by streams
 * that each test writes by hand. A test sends messages, feeds events into the stream of a request
 * and then looks at the exchanges, the followed leaf and the callbacks. Covered are the queueing
 * of messages, failure before an answer, growing and interrupted answers, silence, and deletion.
 * Ids and the order of the requests are predictable, so whole chains of messages can be compared.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { createApiClient, type ChatMessage, type ChatStreamEvent } from '~/api/index.ts'
import { createChatSessionStore, type ChatDispatchCallbacks } from './ChatSessionStore.ts'
import type { ChatOperation } from './chatOperations.ts'

const message = (id: string, fields: Partial<ChatMessage> = {}): ChatMessage => ({
  id,
  thread_id: 't',
  parent_id: null,
  author_role: 'user',
  status: 'completed',
  content: [],
  actions: [],
  attachments: [],
  files: [],
  created_at: '2026-01-01T00:00:00.000Z',
  generation_id: null,
  feedback: null,
  ...fields,
})
const reply = (id: string, parent_id: string, status: ChatMessage['status'] = 'running') =>
  message(id, { parent_id, author_role: 'assistant', status })

/** A store whose streams are written by the test, in the order of their requests. */
function createStore() {
  // One entry for each request, so the length also tells how many messages have really gone out.
  const streams: { body: Record<string, unknown>; tell: (event: object) => Promise<void>; end: () => void }[] = []
  const client = createApiClient('https://service.test', {
    fetch: async (_, init) => {
      let stream!: ReadableStreamDefaultController<Uint8Array>
      const answer = new ReadableStream<Uint8Array>({ start: (controller) => void (stream = controller) })
      // The replaced `fetch` has to heed the signal itself: without this an aborted request would
      // leave its reader waiting.
      init?.signal?.addEventListener('abort', () => stream.error(init.signal!.reason))
      streams.push({
        body: JSON.parse(String(init?.body)) as Record<string, unknown>,
        async tell(event) {
          // One server-sent event: a `data:` line closed by an empty one.
          stream.enqueue(new TextEncoder().encode(`data: ${JSON.stringify(event)}\n\n`))
          // Gives the store time to read the event before the test goes on to its expectations.
          await new Promise((resolve) => setTimeout(resolve, 5))
        },
        end: () => stream.close(),
      })
      return new Response(answer)
    },
  })
  const callbacks = {
    client,
    updateMessages: vi.fn(),
    onResponse: vi.fn(async () => {}),
    invalidateThread: vi.fn(),
    invalidateMessages: vi.fn(),
    onFileWritten: vi.fn(),
    onToolSettled: vi.fn(),
    onUnanswered: vi.fn<ChatDispatchCallbacks['onUnanswered']>(async () => []),
    onError: vi.fn(),
  } satisfies ChatDispatchCallbacks
  let count = 0
  // Messages shown before the service has named them get `new-1`, `new-2` and so on.
  const store = createChatSessionStore(() => `new-${++count}`)
  const send = (text: string) => {
    const operation: ChatOperation = {
      type: 'send',
      workspaceId: 'w',
      threadId: 't',
      input: { text, actions: [] },
      currentMessageId: 'before',
      webSearch: true,
      attachments: [],
    }
    return store.dispatch(callbacks, operation)
  }
  // Writes each message as `parent>id`, in the order shown, so one list proves both the order and
  // the links.
  const parents = () =>
    store.getState('t').exchanges.flatMap(({ messages }) => messages.map(({ id, parent_id }) => `${parent_id}>${id}`))
  return { store, send, streams, callbacks, parents }
}

/**
 * Ends an answer. The cast allows an empty thread, as these tests don't look at it.
 */
const response = (...new_messages: ChatMessage[]) =>
  ({ type: 'response', new_messages, thread: {} }) as unknown as ChatStreamEvent

test('a second message waits for the first answer to begin, and follows it all the while', async () => {
  const { store, send, streams, parents } = createStore()
  void send('One')
  void send('Two')
  await expect.poll(() => streams).toHaveLength(1)
  // Both messages show at once, the second below the temporary id of the first, though only one
  // request is out.
  expect(parents()).toEqual(['before>new-1', 'new-1>new-2'])
  await streams[0]!.tell({ type: 'message', message: message('q1', { parent_id: 'before' }) })
  // The service's own message takes the place of `new-1`, and the waiting one is hung below its
  // new id.
  expect(parents()).toEqual(['before>q1', 'q1>new-2'])
  await streams[0]!.tell({ type: 'message', message: reply('a1', 'q1') })
  await expect.poll(() => streams).toHaveLength(2)
  // The id is settled when the request goes out, not when the message was written: by now the
  // first answer is the one to follow.
  expect(streams[1]!.body.current_message_id).toBe('a1')
  expect(parents()).toEqual(['before>q1', 'q1>a1', 'a1>new-2'])
  // The branch that is followed is that of the last message.
  expect(store.getState('t').leafId).toBeNull()

  await streams[0]!.tell(response(reply('a1', 'q1', 'completed')))
  // The first answer is complete, but the second request is still open, and the thread streams as
  // long as one of them does.
  expect(store.isStreaming('t')).toBe(true)
  await streams[1]!.tell({ type: 'message', message: reply('a2', 'q2') })
  expect(store.getState('t')).toMatchObject({ leafId: 'a2', dispatch: { assistantMessageId: 'a2' } })
  await streams[1]!.tell(response())
  expect(store.hasStreaming()).toBe(false)
})

test('when the first fails before any answer, the second takes its place', async () => {
  const { send, streams, callbacks, parents } = createStore()
  void send('One')
  void send('Two')
  await expect.poll(() => streams).toHaveLength(1)
  await streams[0]!.tell({ type: 'error', code: 'internal', message: 'No' })
  await expect.poll(() => streams).toHaveLength(2)
  // The failed message leaves the chain, so the second follows what the first was to follow.
  expect(streams[1]!.body.current_message_id).toBe('before')
  expect(parents()).toEqual(['before>new-2'])
  expect(callbacks.onUnanswered).toHaveBeenCalledOnce()
  expect(callbacks.onError).toHaveBeenCalledOnce()
  expect(callbacks.invalidateMessages).toHaveBeenCalledOnce()
})

test('an answer grows from deltas and steps, starts anew with its message, and settles each step once', async () => {
  const { store, send, streams, callbacks } = createStore()
  const done = send('One')
  await expect.poll(() => streams).toHaveLength(1)
  const { tell, end } = streams[0]!
  const content = () => store.getState('t').exchanges[0]?.messages.at(-1)?.content
  await tell({ type: 'message', message: reply('a1', 'q1', 'pending') })
  // The same id again, now running: the message replaces the earlier one and the parts are
  // gathered afresh.
  await tell({ type: 'message', message: reply('a1', 'q1') })
  const call = { type: 'function', name: 'create_task', args: {} }
  await tell({ type: 'tool', tool_call_id: 's', call, label: 'Creating' })
  // A call without a result is still under way and doesn't count as settled.
  expect(callbacks.onToolSettled).not.toHaveBeenCalled()
  const result = { status: 'completed' }
  await tell({ type: 'tool', tool_call_id: 's', label: 'Created', result })
  // The repeated result must not report the step a second time.
  await tell({ type: 'tool', tool_call_id: 's', label: 'Created', result })
  await tell({ type: 'delta', index: 1, part: { type: 'text', text: 'Do' } })
  // Index 1 is the place after the step at index 0. Deltas for the same index are joined: `Do` and
  // `ne` make `Done`.
  await tell({ type: 'delta', index: 1, part: { type: 'text', text: 'ne' } })
  expect(content()).toMatchObject([{ label: 'Created', result }, { text: 'Done' }])
  expect(callbacks.onToolSettled).toHaveBeenCalledExactlyOnceWith('w', expect.objectContaining({ tool_call_id: 's' }))

  // Cut in the middle: what was typed has arrived, and the rest is read from the service.
  end()
  await done
  // An answer had begun, so the message doesn't count as unanswered, although the stream closed
  // without a response event and an error is reported.
  expect(callbacks.onUnanswered).not.toHaveBeenCalled()
  expect(callbacks.onError).toHaveBeenCalledOnce()
  // The exchange is gone from the store, while the followed leaf still points to the answer.
  expect(store.getState('t')).toMatchObject({ exchanges: [], leafId: 'a1' })
})

test('on a line that has gone silent the answer is let go, with what has arrived of it', async () => {
  // The clock also runs on by itself, since the pause in `tell` and the polling need timers that
  // fire.
  vi.useFakeTimers({ shouldAdvanceTime: true })
  onTestFinished(() => void vi.useRealTimers())
  const { store, send, streams, callbacks } = createStore()
  void send('One')
  await expect.poll(() => streams).toHaveLength(1)
  await streams[0]!.tell({ type: 'message', message: reply('a1', 'q1') })
  await streams[0]!.tell({ type: 'delta', index: 0, part: { type: 'text', text: 'Half' } })
  await vi.advanceTimersByTimeAsync(50_000)
  // Whatever the service sends is a sign of life.
  await streams[0]!.tell({ type: 'tool', tool_call_id: 'unknown' })
  // 100 seconds in all, but only about 50 since the last event, so the answer is still held. Ten
  // more bring the silence to about 60, and it is let go.
  await vi.advanceTimersByTimeAsync(50_000)
  expect(store.isStreaming('t')).toBe(true)
  await vi.advanceTimersByTimeAsync(10_000)
  expect(store.isStreaming('t')).toBe(false)
  // The event for an unknown step kept the line alive but left no trace in the content.
  expect(callbacks.updateMessages).toHaveBeenLastCalledWith([
    { ...reply('a1', 'q1'), content: [{ type: 'text', text: 'Half' }] },
  ])
  expect(callbacks.invalidateMessages).toHaveBeenCalledOnce()
  // It was sent, and goes on.
  expect(callbacks.onError).not.toHaveBeenCalled()
})

test('a thread that was deleted hears no more of its answer', async () => {
  const { store, send, streams, callbacks } = createStore()
  // Both promises have to settle, including that of the message still waiting for its turn.
  const done = Promise.all([send('One'), send('Two')])
  await expect.poll(() => streams).toHaveLength(1)
  store.remove('t')
  await streams[0]!.tell({ type: 'message', message: reply('a1', 'q1') })
  await done
  expect(store.isStreaming('t')).toBe(false)
  // The second message was never requested: removing the thread drops what is queued as well.
  expect(streams).toHaveLength(1)
  expect(callbacks.onError).not.toHaveBeenCalled()
})
