import type { CallResult } from './client.ts'
import type { ApiError } from './errors.ts'
import { parseAnswer } from './fileNames.ts'
import { readServerSentEvents } from './serverSentEvents.ts'

/** A refusal that came instead of a stream or inside it. `status` is missing for one inside. */
export type StreamRefusal = (error: ApiError, status?: number) => Error

export interface EventStreamOptions {
  /** What the error says when no response arrived at all. */
  failure: string
  /** The field that every event of the stream has; a record without it is a refusal. */
  tag: string
  refusal: StreamRefusal
  signal: AbortSignal
}

/**
 * The events of one request, each event's data read as JSON. Ends quietly when aborted before an answer, and throws for
 * everything else that went wrong.
 */
export async function* readEventStream<Event extends object>(
  call: Promise<CallResult<ReadableStream<Uint8Array>>>,
  { failure, tag, refusal, signal }: EventStreamOptions,
): AsyncGenerator<Event, void, undefined> {
  const { data, error, response } = await call
  if (!response) {
    if (signal.aborted) return
    throw new Error(failure, { cause: error })
  }
  if (!response.ok) throw refusal(error as ApiError, response.status)
  for await (const event of readServerSentEvents(data, signal)) {
    if (!event.data) continue
    const record = parseAnswer(event.data) as Event | ApiError
    if (!(tag in record)) throw refusal(record as ApiError)
    yield record as Event
  }
}

/** The error's own word on whether another try can help. */
export const isRetryable = (error: unknown): boolean =>
  !(error instanceof Error && 'retryable' in error && error.retryable === false)

export interface FollowOptions {
  /** Reads the present state and then listens, until the stream ends. `done` ends it all. */
  listen: (signal: AbortSignal) => Promise<'done' | void>
  /** Told of each end that leads to another try. */
  onInterrupted?: (error: unknown) => void
  /** Told of a failure that no other try can mend. */
  onRefused?: (error: unknown) => void
  /** Before the next try, in ms. */
  delay?: number
}

/**
 * Stays connected to an event stream: state, listen, and after each end the same again. Use it in an effect, whose
 * cleanup is the function that this returns.
 */
export function followEvents({ listen, onInterrupted, onRefused, delay = 2000 }: FollowOptions): () => void {
  const controller = new AbortController()
  const { signal } = controller
  let timer: ReturnType<typeof setTimeout>

  async function run(): Promise<void> {
    try {
      if ((await listen(signal)) === 'done' || signal.aborted) return
      onInterrupted?.(undefined)
    } catch (error) {
      if (signal.aborted) return
      if (!isRetryable(error)) return onRefused?.(error)
      onInterrupted?.(error)
    }
    timer = setTimeout(() => void run(), delay)
  }

  void run()
  return () => {
    controller.abort()
    clearTimeout(timer)
  }
}
