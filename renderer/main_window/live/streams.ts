/*
 * Reads the two event streams of a live recording, assist events and transcript changes, as async
 * generators that a caller loops over and stops through an abort signal. Both hand their request
 * to readEventStream and turn a refusal into an error class of their own. They differ in how a
 * failure within the stream arrives: the assist reader yields it as its last event, the transcript
 * reader throws it.
 */
import { readEventStream } from '~/api/followEvents.ts'
import { api, type ApiClient, type ApiError, type Id, type LiveAssistEvent, type TranscriptEvent } from '~/api/index.ts'

/**
 * Statuses that may go away by themselves: 503 and 429 pass, 404 doesn't. Without a status the
 * answer is false, so an error that came inside a stream isn't retryable.
 */
const isPassing = (status: number | undefined) =>
  status !== undefined && (status === 408 || status === 429 || status >= 500)

/** A refusal that came instead of a stream, with its status, or inside it. */
class LiveStreamError extends Error {
  readonly apiError: ApiError
  readonly status: number | undefined
  readonly retryable: boolean

  constructor(apiError: ApiError, status?: number) {
    super(apiError.message)
    // `new.target` is the class that was constructed, so the subclasses get their own names
    // without a constructor each.
    this.name = new.target.name
    this.apiError = apiError
    this.status = status
    this.retryable = isPassing(status)
  }
}

/**
 * The subclasses add nothing but their identity, by which a caller can tell with `instanceof`
 * which stream was refused.
 */
export class RecordingAssistStreamError extends LiveStreamError {}
export class RecordingLiveTranscriptStreamError extends LiveStreamError {}

interface LiveRecording {
  workspace_id: Id
  recording_id: Id
}

/** Ends after the event that says so. */
export async function* readRecordingAssistStream(
  client: ApiClient,
  path: LiveRecording,
  signal: AbortSignal,
): AsyncGenerator<LiveAssistEvent, void, undefined> {
  const events = readEventStream<LiveAssistEvent>(
    api.streamRecordingLiveAssistEvents({ client, path, parseAs: 'stream', signal }),
    {
      failure: 'Recording assist stream request failed.',
      tag: 'event',
      refusal: (error, status) => new RecordingAssistStreamError(error, status),
      signal,
    },
  )
  for await (const event of events) {
    yield event
    // Checked after the yield, so the consumer still receives the closing event. Returning also
    // leaves the loop, which closes the underlying iterator even if the connection is still open.
    if (event.event === 'completed' || event.event === 'error') return
  }
}

type LiveTranscriptEvent = ({ event: 'transcript-changed' } & TranscriptEvent) | { event: 'error'; error: ApiError }

export async function* readRecordingTranscriptStream(
  client: ApiClient,
  path: LiveRecording,
  signal: AbortSignal,
): AsyncGenerator<TranscriptEvent, void, undefined> {
  const events = readEventStream<LiveTranscriptEvent>(
    api.streamRecordingLive({ client, path, parseAs: 'stream', signal }),
    {
      failure: 'Recording transcript stream request failed.',
      tag: 'event',
      refusal: (error, status) => new RecordingLiveTranscriptStreamError(error, status),
      signal,
    },
  )
  for await (const event of events) {
    // No status is passed here, as the response itself had already begun; `retryable` is therefore
    // false.
    if (event.event === 'error') throw new RecordingLiveTranscriptStreamError(event.error)
    if (event.event === 'transcript-changed') yield event
  }
}
