/*
 * Feeds two live streams of a running recording, the assistant's output and the transcript, into
 * the query cache, and reads and replaces the recording's assist customization. Both streams keep
 * one order: fetch the stored state first, then listen and apply events on top of it. Insights,
 * summary and completion go into the cached snapshot, while reasoning and tool steps stay in
 * component state and show only while the recording is live. Both loops check the abort signal
 * before using an event, so a closed subscription stops writing.
 */
import { useEffect, useEffectEvent, useState } from 'react'
import { useQueryClient } from '@tanstack/react-query'
import { followEvents } from '~/api/followEvents.ts'
import type { Id, LiveAssistEvent, LiveAssistSnapshot, MessagePart, Recording } from '~/api/index.ts'
import { queries, setCachedQuery } from '~/api/queries.ts'
import { applyMessagePartDelta, upsertToolPart, type IndexedPart } from '../chat/messageParts.ts'
import { useApiClient } from '../core/query/ApiProvider.tsx'
import { FOLLOWED } from '../core/query/lostAccess.ts'
import { useApiMutation, useApiQuery, useOperationCaches } from '../core/query/useOperation.ts'
import { useApplyTranscriptEvent } from '../recordings/recordingQueries.ts'
import { keepNewerTranscript } from '../recordings/transcripts.ts'
import { readRecordingAssistStream, readRecordingTranscriptStream, RecordingAssistStreamError } from './streams.ts'

type LiveRecording = Pick<Recording, 'id' | 'workspace_id' | 'is_live'>

const EMPTY: LiveAssistSnapshot = { completed: false, insights: [] }

/** What an event makes of the snapshot; nothing when it doesn't change it. */
export function foldLiveAssistEvent(
  known: LiveAssistSnapshot = EMPTY,
  event: LiveAssistEvent,
): LiveAssistSnapshot | undefined {
  // The event's insights replace the known list rather than adding to it: three known insights and
  // an event with two leave two.
  if (event.event === 'insights') return { ...known, insights: event.insights }
  if (event.event === 'summary') return { ...known, summary: event.summary }
  return event.event === 'completed' ? { ...known, completed: true } : undefined
}

/**
 * The state outlives a change of recording in the same component, so it carries the id it was
 * gathered for, and readers compare that id before using the steps or the error.
 */
interface Working {
  recordingId: Id
  steps: IndexedPart[]
  error: unknown
}

/** The steps that the assistant is at, after an event. */
export function foldWorkingSteps(steps: IndexedPart[], event: LiveAssistEvent): IndexedPart[] {
  switch (event.event) {
    case 'reasoning':
      return applyMessagePartDelta(steps, { index: event.index, part: { type: 'reasoning', ...event.delta } })
    case 'tool':
      return upsertToolPart(steps, event)
    case 'summary':
      // A summary leaves the current steps standing, whereas insights and completion fall to the
      // default and clear them.
      return steps
    default:
      return []
  }
}

const NO_STEPS: IndexedPart[] = []

/** What the assistant has said on a recording, kept current while the recording runs. */
export function useRecordingLiveAssist(
  { id, workspace_id, is_live }: LiveRecording,
  onError?: (error: unknown) => void,
) {
  const client = useApiClient()
  const cache = useQueryClient()
  // Its events may fall silent without an end.
  const settings = is_live ? FOLLOWED : undefined
  const query = useApiQuery('fetchRecordingLiveAssist', { path: { workspace_id, recording_id: id } }, settings)
  const [working, setWorking] = useState<Working>({ recordingId: id, steps: [], error: null })

  // As an effect event this reads the latest id and onError without being a dependency, so a new
  // callback on each render doesn't restart the stream.
  const fail = useEffectEvent((error: unknown) => {
    setWorking({ recordingId: id, steps: [], error })
    onError?.(error)
  })
  const apply = useEffectEvent(async (event: LiveAssistEvent) => {
    const { queryKey } = queries.fetchRecordingLiveAssist({ client, path: { workspace_id, recording_id: id } })
    // Folding over the empty snapshot is only a test: whether a result comes back depends on the
    // kind of event, not on what is known. That is also why the non-null assertion below holds.
    if (foldLiveAssistEvent(undefined, event)) {
      // A read that is under way may be older.
      await cache.cancelQueries({ queryKey, exact: true })
      setCachedQuery<LiveAssistSnapshot>(cache, queryKey, (known) => foldLiveAssistEvent(known, event)!)
    }
    if (event.event === 'error') return fail(event.error)
    // Steps gathered for another recording are dropped instead of extended, and a new event clears
    // an earlier error.
    setWorking((last) => ({
      recordingId: id,
      steps: foldWorkingSteps(last.recordingId === id ? last.steps : [], event),
      error: null,
    }))
  })
  const refetch = useEffectEvent(() => query.refetch())

  useEffect(() => {
    if (!is_live) return undefined
    const path = { workspace_id, recording_id: id }
    const clear = () => setWorking({ recordingId: id, steps: [], error: null })
    return followEvents({
      async listen(signal) {
        // Events must fold over a fresh snapshot, so the read comes before the stream. refetch
        // reports failure through isError instead of throwing, hence the check.
        const { isError } = await refetch()
        if (isError || signal.aborted) return
        for await (const event of readRecordingAssistStream(client, path, signal)) {
          if (signal.aborted) return
          // Awaited because apply itself waits for cancelQueries; without this, a later event
          // could overtake an earlier one.
          await apply(event)
          if (event.event === 'completed' || event.event === 'error') return 'done'
        }
      },
      // An interruption with an error drops the half-built steps; one without leaves them showing.
      onInterrupted: (error) => error !== undefined && clear(),
      // A stream error is unwrapped, so callers receive the API error it carries and not the
      // wrapper.
      onRefused: (error) => fail(error instanceof RecordingAssistStreamError ? error.apiError : error),
    })
  }, [client, workspace_id, id, is_live])

  // After a switch from recording A to B, the state still holds A's steps until B's first event.
  // Comparing ids at render hides them at once.
  const isOwn = working.recordingId === id
  const steps = is_live && isOwn ? working.steps : NO_STEPS
  return {
    ...query,
    workingSteps: steps.map(({ part }): MessagePart => part),
    error: (isOwn && working.error) || query.error,
  }
}

export type RecordingLiveAssist = ReturnType<typeof useRecordingLiveAssist>

/** Keeps the cached transcript current while people speak. */
export function useLiveTranscriptSubscription(workspace_id: Id, recording_id: Id, enabled: boolean): void {
  const client = useApiClient()
  const cache = useQueryClient()
  const applyEvent = useEffectEvent(useApplyTranscriptEvent())
  useEffect(() => {
    if (!enabled) return undefined
    const path = { workspace_id, recording_id }
    return followEvents({
      async listen(signal) {
        const transcript = queries.fetchRecordingTranscript({ client, path })
        // A staleTime of 0 forces a read even when the cached transcript counts as fresh, and
        // structuralSharing lets keepNewerTranscript decide between cached and fetched data. A
        // failed read throws here, before the stream is opened.
        await cache.fetchQuery({ ...transcript, structuralSharing: keepNewerTranscript, staleTime: 0 })
        if (signal.aborted) return
        for await (const event of readRecordingTranscriptStream(client, path, signal)) {
          if (signal.aborted) return
          applyEvent(workspace_id, recording_id, event)
        }
      },
    })
  }, [client, cache, enabled, workspace_id, recording_id])
}

export const useLiveAssistCustomizationQuery = ({ id, workspace_id }: LiveRecording) =>
  useApiQuery('fetchRecordingLiveAssistCustomization', { path: { workspace_id, recording_id: id } })

export function useReplaceLiveAssistCustomization() {
  const caches = useOperationCaches()
  return useApiMutation('replaceRecordingLiveAssistCustomization', {
    // The reply is wrapped to match the shape the query above caches, so its readers update
    // without another fetch.
    onSuccess: (customization, { path }) =>
      caches.set('fetchRecordingLiveAssistCustomization', { path }, { customization }),
  })
}
