/*
 * Turns the events of a handler into the bytes of a server-sent event stream, one event for each
 * pull. Each event first meets the faults that a test may have set, which can delay it, precede it
 * with another, or end the stream in its place. Reading stays in step with the page, because the
 * iterator is asked only when the stream wants more.
 */
import type { ServerEvent } from '../events.ts'
import type { Faults } from '../faults.ts'
import type { ServedId } from './handler.ts'

function write({ event, id, data }: ServerEvent): string {
  const lines = [
    ...(event === undefined ? [] : [`event: ${event}`]),
    ...(id === undefined ? [] : [`id: ${id}`]),
    ...(data === undefined ? [] : [`data: ${JSON.stringify(data)}`]),
  ]
  return `${lines.join('\n')}\n\n`
}

interface StreamOptions {
  id: ServedId
  faults: Faults
  /** Called after each event, since what makes them may change the data. */
  changed(): void
}

/** Sends events as their handler gives them. The handler's iteration ends when the page stops reading. */
export function sendEvents(
  events: AsyncIterable<ServerEvent>,
  { id, faults, changed }: StreamOptions,
): ReadableStream<Uint8Array> {
  const iterator = events[Symbol.asyncIterator]()
  const encoder = new TextEncoder()
  let place = 0
  return new ReadableStream({
    async pull(controller) {
      const next = await iterator.next()
      // Runs before the check for the end, as the handler may also change data after its last
      // event.
      changed()
      if (next.done) return controller.close()
      const fault = await faults.meetEvent(id, next.value, place++)
      // A promise that never settles keeps the stream open and silent, since pull isn't called
      // again meanwhile.
      if (fault?.hang) return new Promise(() => {})
      if (fault?.send) controller.enqueue(encoder.encode(write(fault.send)))
      if (!fault?.close && !fault?.end) return controller.enqueue(encoder.encode(write(next.value)))
      void iterator.return?.()
      if (fault.end) controller.close()
      else controller.error(new Error('The line was cut.'))
    },
    cancel: async () => void iterator.return?.(),
  })
}
