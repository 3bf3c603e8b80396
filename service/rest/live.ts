/*
 * Serves the live side of a recording: the state of its assist, two event streams and the
 * customization of that assist. The handlers look the recording up first and then work by its id,
 * which selects both the assist state in `call.data` and the channel to subscribe to. A stream
 * subscribes before it runs the meeting, and only a live recording has its meeting run.
 */
import type { LiveAssistEvent } from '~/api/records.ts'
import { assistChannel, liveAssistOf, runMeeting, transcriptChannel } from '../invented/liveMeeting.ts'
import type { ServerEvent } from '../events.ts'
import type { Handlers } from './handler.ts'
import { findRecording } from './recordings.ts'
import { checkText } from './refusal.ts'

async function* only(event: LiveAssistEvent): AsyncGenerator<ServerEvent> {
  yield { data: event }
}

export const liveHandlers = {
  fetchRecordingLiveAssist(call) {
    const { id, is_live } = findRecording(call)
    const { completed, insights, summary } = liveAssistOf(call.data, id)
    // A recording that is no longer live reports as completed, whatever its assist state says.
    return { completed: completed || !is_live, insights, summary }
  },

  /** Begins with the present state, so that nothing is missed between the snapshot and the first event. */
  streamRecordingLiveAssistEvents(call) {
    const recording = findRecording(call)
    // The stream then holds this single event and ends, without a subscription.
    if (!recording.is_live) return only({ event: 'completed' })
    const { insights, summary } = liveAssistOf(call.data, recording.id)
    const first: LiveAssistEvent[] = [{ event: 'insights', insights }]
    if (summary) first.push({ event: 'summary', summary })
    const events = call.events.subscribe(assistChannel(recording.id), { first: first.map((data) => ({ data })) })
    // Comes after the subscription, so that nothing the meeting publishes at its start can pass
    // this caller by.
    runMeeting(call, recording)
    return events
  },

  streamRecordingLive(call) {
    const recording = findRecording(call)
    const events = call.events.subscribe(transcriptChannel(recording.id))
    if (recording.is_live) runMeeting(call, recording)
    return events
  },

  fetchRecordingLiveAssistCustomization: (call) => ({
    customization: liveAssistOf(call.data, findRecording(call).id).customization,
  }),

  replaceRecordingLiveAssistCustomization(call) {
    const { id } = findRecording(call, 'update')
    const { custom_instruction, insight_interval_seconds, use_entity_context } = call.body
    checkText('custom_instruction', custom_instruction, 0, 8000)
    // Replaces the customization as a whole: a field missing from the body ends up undefined and
    // does not keep its old value.
    return (liveAssistOf(call.data, id).customization = {
      custom_instruction,
      insight_interval_seconds,
      use_entity_context,
    })
  },
} satisfies Handlers
