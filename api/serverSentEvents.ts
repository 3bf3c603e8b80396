import { markUnanswered } from './client.ts'

/**
 * Reads a streamed answer as server-sent events. Use `followEvents` (`followEvents.ts`) to stay connected to a stream;
 * use this alone for an answer that is read once, such as the chat's.
 */
export interface ServerSentEvent {
  /** Several lines are joined by line feeds. */
  data?: string
  event?: string
  /** A number where its text is exactly that number's. */
  id?: string | number
  /** Without a value where the stream gave no usable one. */
  retry?: number
}

const LINE_END = /[\r\n]/

/** Cuts a text into lines, whatever the chunks that it arrives in. */
export class LineSplitStream extends TransformStream<string, string> {
  /** `allowCR` lets a carriage return alone end a line. */
  constructor({ allowCR = false }: { allowCR?: boolean } = {}) {
    let rest = ''
    let hasCarriage = false
    super({
      transform(chunk, controller) {
        const isEnded = hasCarriage || LINE_END.test(chunk)
        rest += chunk
        // A long line comes in many chunks, and is searched once.
        if (!isEnded) return
        let start = 0
        let feed = rest.indexOf('\n')
        let carriage = allowCR ? rest.indexOf('\r') : -1
        for (;;) {
          if (feed !== -1 && feed < start) feed = rest.indexOf('\n', start)
          if (carriage !== -1 && carriage < start) carriage = rest.indexOf('\r', start)
          // At the very end it may be the first half of a line end whose line feed is still on its way.
          if (carriage !== -1 && carriage < rest.length - 1 && (feed === -1 || feed > carriage + 1)) {
            controller.enqueue(rest.slice(start, carriage))
            start = carriage + 1
            continue
          }
          if (feed === -1) break
          controller.enqueue(rest.slice(start, feed > start && rest[feed - 1] === '\r' ? feed - 1 : feed))
          start = feed + 1
        }
        rest = rest.slice(start)
        hasCarriage = rest.endsWith('\r')
      },
      flush(controller) {
        if (rest) controller.enqueue(rest.replace(/\r$/, ''))
      },
    })
  }
}

function addField(event: ServerSentEvent, name: string, value: string): void {
  switch (name) {
    case 'data':
      event.data = event.data === undefined ? value : `${event.data}\n${value}`
      break
    case 'event':
      event.event = value
      break
    case 'id':
      event.id = String(Number(value)) === value ? Number(value) : value
      break
    case 'retry':
      event.retry = Number(value) || undefined
      break
  }
}

export async function* readServerSentEvents(
  response: Response | ReadableStream<Uint8Array> | null | undefined,
  signal?: AbortSignal,
): AsyncGenerator<ServerSentEvent, void, undefined> {
  const body = response instanceof Response ? response.body : response
  if (!body) return
  const lines = body
    .pipeThrough(new TextDecoderStream() as ReadableWritablePair<string, Uint8Array>)
    .pipeThrough(new LineSplitStream({ allowCR: true }))
    .getReader()
  let event: ServerSentEvent = {}
  try {
    while (!signal?.aborted) {
      const { done, value: line } = await lines.read()
      if (done) return
      if (line === '') {
        if (Object.keys(event).length > 0) yield event
        event = {}
        continue
      }
      const colon = line.indexOf(':')
      if (colon > 0) addField(event, line.slice(0, colon), line.slice(colon + 1).trimStart())
    }
  } catch (error) {
    if (!signal?.aborted) markUnanswered(error)
    throw error
  } finally {
    // Whoever stops early leaves no connection open.
    void lines.cancel().catch(() => undefined)
  }
}
