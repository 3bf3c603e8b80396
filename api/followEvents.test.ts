/*
 * Drives the reconnect loop of `followEvents` with fake timers, and reads single requests through
 * `readEventStream`. One `listen` mock plays the different ends of a stream in turn. The stream
 * tests hand ready-made call results to `readAll`, which gathers the events or lets the error
 * through.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { CallResult } from './client.ts'
import { followEvents, readEventStream } from './followEvents.ts'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/**
 * `isRetryable` gives up only on an Error whose `retryable` is exactly false, so a plain TypeError
 * counts as worth another try.
 */
class StreamError extends Error {
  readonly retryable: boolean
  constructor(message: string, retryable: boolean) {
    super(message)
    this.retryable = retryable
  }
}

test('listens again after every end but a refusal, and never once it is stopped', async () => {
  const listen = vi.fn<(signal: AbortSignal) => Promise<'done' | void>>()
  const onRefused = vi.fn<(error: unknown) => void>()
  listen.mockResolvedValueOnce().mockRejectedValueOnce(new StreamError('busy', true))
  listen.mockRejectedValueOnce(new TypeError('Failed to fetch'))
  listen.mockRejectedValueOnce(new StreamError('gone', false))
  followEvents({ listen, onRefused })
  // With the default delay of 2000 ms the tries start at 0, 2000, 4000 and 6000, and the checks
  // fall at 1999, 3999, 5999, 7999 and 9999. The fourth try is refused, so the last check still
  // finds 4.
  for (const calls of [1, 2, 3, 4, 4]) {
    await vi.advanceTimersByTimeAsync(calls === 1 ? 1999 : 2000)
    expect(listen).toHaveBeenCalledTimes(calls)
  }
  expect(onRefused).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ message: 'gone' }))

  const stop = followEvents({ listen: listen.mockReset().mockResolvedValue() })
  // Lets the first `listen` settle, so that `stop` has a waiting timer to clear as well as a
  // signal to abort.
  await vi.advanceTimersByTimeAsync(0)
  stop()
  expect(listen.mock.lastCall![0].aborted).toBe(true)
  await vi.advanceTimersByTimeAsync(10_000)
  expect(listen).toHaveBeenCalledTimes(1)
})

async function readAll(result: CallResult<ReadableStream<Uint8Array>>, signal = new AbortController().signal) {
  // The status goes into the message, so a refusal inside the stream, which has none, reads
  // 'internal undefined'.
  const refusal = (error: { code: string }, status?: number) => new StreamError(`${error.code} ${status}`, false)
  const events: unknown[] = []
  const stream = readEventStream(Promise.resolve(result), { failure: 'No answer.', tag: 'type', refusal, signal })
  for await (const event of stream) events.push(event)
  return events
}

const answer = (text: string) => {
  const response = new Response(text)
  return { response, data: response.body! as ReadableStream<Uint8Array> }
}

test('an event stream tells events from refusals and from a missing answer', async () => {
  expect(await readAll(answer('event: ping\n\ndata: {"type":"a"}\n\n'))).toEqual([{ type: 'a' }])
  await expect(readAll(answer('data: {"code":"internal"}\n\n'))).rejects.toThrow('internal undefined')
  const refused = { error: { code: 'not_found' }, response: new Response(null, { status: 404 }) }
  await expect(readAll(refused)).rejects.toThrow('not_found 404')
  await expect(readAll({ error: new TypeError('offline') })).rejects.toThrow('No answer.')
  // Once aborted, a missing response ends the stream without events instead of throwing.
  expect(await readAll({ error: new TypeError('aborted') }, AbortSignal.abort())).toEqual([])
})
