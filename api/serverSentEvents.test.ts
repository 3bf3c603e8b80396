/*
 * Feeds `readServerSentEvents` hand-cut streams and compares the events it yields. The helpers
 * wrap chunks in a response and collect the generator's output until it ends; the table covers
 * parsing and chunk borders, and the last test covers abort, early exit and a response without a
 * body.
 */
import { expect, test } from 'vitest'
import { readServerSentEvents, type ServerSentEvent } from './serverSentEvents.ts'

const bytes = (text: string) => new TextEncoder().encode(text)

function streamOf(...chunks: (string | Uint8Array)[]) {
  return new Response(
    new ReadableStream<Uint8Array>({
      start(controller) {
        // Each chunk is queued by itself, so a cut between two arguments reaches the decoder as a
        // cut between two reads.
        for (const chunk of chunks) controller.enqueue(typeof chunk === 'string' ? bytes(chunk) : chunk)
        controller.close()
      },
    }),
  )
}

async function read(...chunks: (string | Uint8Array)[]): Promise<ServerSentEvent[]> {
  const events: ServerSentEvent[] = []
  for await (const event of readServerSentEvents(streamOf(...chunks))) events.push(event)
  return events
}

/**
 * `ọ` takes three UTF-8 bytes from index 7 on, so a cut after eight bytes leaves one of them in
 * the first chunk.
 */
const vietnamese = bytes('data: Họp\n\n')

test.each<[string, (string | Uint8Array)[], ServerSentEvent[]]>([
  ['several data lines', ['data: a\ndata: b\n\n'], [{ data: 'a\nb' }]],
  ['an empty data line first', ['data:\ndata: b\n\n'], [{ data: '\nb' }]],
  ['all white space after the colon', ['data:   a\n\n'], [{ data: 'a' }]],
  ['comments, bare names and unknown fields', [': hello\n\ndata\n\nother: 1\n\n'], []],
  ['ids', ['id: 7\n\nid: 07\n\nid: 1e3\n\nid:\n\n'], [{ id: 7 }, { id: '07' }, { id: '1e3' }, { id: '' }]],
  ['retry', ['retry: 0\n\nretry: -5\n\nretry: soon\n\n'], [{ retry: undefined }, { retry: -5 }, { retry: undefined }]],
  ['the last event without its blank line', ['data: a\n\ndata: b\n'], [{ data: 'a' }]],
  ['carriage returns alone', ['data: a\r\rdata: b\r', '\r'], [{ data: 'a' }, { data: 'b' }]],
  ['a line end cut in two', ['event: e\r', '\ndata: a\r', '\n\r', '\n'], [{ event: 'e', data: 'a' }]],
  ['a line feed before a later carriage return', ['data: a\ndata: b\r\r\n'], [{ data: 'a\nb' }]],
  ['a letter cut in two', [vietnamese.slice(0, 8), vietnamese.slice(8)], [{ data: 'Họp' }]],
])('reads %s', async (_, chunks, events) => {
  // Strict equality tells `{ retry: undefined }` from `{}`: `retry: 0` still has to yield an
  // event, its key present without a value.
  expect(await read(...chunks)).toStrictEqual(events)
})

test('ends when aborted between two events, and closes the connection of whoever stops early', async () => {
  let cancelled = false
  const endless = () =>
    new Response(
      new ReadableStream<Uint8Array>({
        pull: (controller) => controller.enqueue(bytes('data: a\n\n')),
        cancel: () => void (cancelled = true),
      }),
    )
  const controller = new AbortController()
  let count = 0
  for await (const _ of readServerSentEvents(endless(), controller.signal)) if ((count += 1) === 2) controller.abort()
  expect(count).toBe(2)
  // The generator starts the cancel without awaiting it, so the flag may turn true only after the
  // loop has ended.
  await expect.poll(() => cancelled).toBe(true)

  cancelled = false
  for await (const _ of readServerSentEvents(endless())) break
  await expect.poll(() => cancelled).toBe(true)
  for await (const _ of readServerSentEvents(new Response(null))) expect.unreachable()
})
