/*
 * Reads recordings, their media links and their transcripts, and decides how long each is polled.
 * The recording query follows the recording's own state, while the transcript query follows the
 * transcription status its caller passes in, so a fresh recording is what starts and stops it.
 * Fetched transcripts and live events meet in one cache entry, both by way of
 * `keepNewerTranscript`. An error that means lost access ends the polling.
 */
import { useEffect, useRef } from 'react'
import { useQueryClient } from '@tanstack/react-query'
import type {
  Id,
  ProcessingStatus,
  QueryOf,
  Recording,
  RecordingStatus,
  Transcript,
  TranscriptEvent,
  operations,
} from '~/api/index.ts'
import { POLL_INTERVAL_MS, queries, setCachedQuery } from '~/api/queries.ts'
import { useApiClient } from '../core/query/ApiProvider.tsx'
import { FOLLOWED, hasLostAccess, withoutLostData } from '../core/query/lostAccess.ts'
import type { PagedQuerySettings, QuerySettings } from '../core/query/settings.ts'
import { useApiPages, useApiQuery, useOperationCaches } from '../core/query/useOperation.ts'
import { keepNewerTranscript, mergeTranscriptPatch } from './transcripts.ts'

/** Media links end; this is well before. */
export const MEDIA_URLS_REFRESH_MS = 4 * 60 * 60 * 1000

/**
 * 'ended' belongs here too: a recording in that status is still expected to change.
 */
const MOVING_STATUSES: ReadonlySet<RecordingStatus> = new Set(['joining', 'waiting', 'ongoing', 'processing', 'ended'])
const isUnfinished = (status: ProcessingStatus) => status === 'pending' || status === 'processing'

/**
 * Either half is enough: with a status outside the set but a transcription that is 'pending', the
 * recording still counts as in progress.
 */
export const isRecordingInProgress = (recording: Pick<Recording, 'status' | 'transcription_status'>): boolean =>
  MOVING_STATUSES.has(recording.status) || isUnfinished(recording.transcription_status)

/** Read again and again while the recording is still being captured or processed. */
export const useRecordingQuery = (workspace_id: Id, recording_id: Id, settings?: QuerySettings<'fetchRecording'>) =>
  withoutLostData(
    useApiQuery(
      'fetchRecording',
      { path: { workspace_id, recording_id } },
      {
        ...settings,
        // Set after `...settings`, so a caller cannot replace it. It is worked out anew from each
        // result, and polling stops with the first answer that is no longer in progress.
        refetchInterval: ({ state: { data, error } }) =>
          data && isRecordingInProgress(data) && !hasLostAccess(error) ? POLL_INTERVAL_MS : false,
      },
    ),
  )

export const useRecordingsQuery = (
  workspace_id: Id,
  query?: QueryOf<(typeof operations)['listRecordings']>,
  settings?: PagedQuerySettings<'listRecordings'>,
) => useApiPages('listRecordings', { path: { workspace_id }, query }, { ...FOLLOWED, ...settings })

export const useRecordingSearchQuery = (
  workspace_id: Id,
  query?: QueryOf<(typeof operations)['searchRecordings']>,
  settings?: PagedQuerySettings<'searchRecordings'>,
) => useApiPages('searchRecordings', { path: { workspace_id }, query }, settings)

/** There are none before the recording is processed: enable it then. */
export const useRecordingMediaUrlsQuery = (
  workspace_id: Id,
  recording_id: Id,
  settings?: QuerySettings<'fetchRecordingMediaUrls'>,
) =>
  useApiQuery(
    'fetchRecordingMediaUrls',
    { path: { workspace_id, recording_id } },
    {
      ...settings,
      staleTime: MEDIA_URLS_REFRESH_MS,
      // Two paces: short polls until the first links arrive, then one refresh every 4 × 60 × 60 ×
      // 1000 = 14,400,000 ms.
      refetchInterval: ({ state: { data, error } }) =>
        data ? MEDIA_URLS_REFRESH_MS : !hasLostAccess(error) && POLL_INTERVAL_MS,
      refetchOnWindowFocus: false,
    },
  )

export function useRecordingTranscriptQuery(
  { id, workspace_id, transcription_status }: Pick<Recording, 'id' | 'workspace_id' | 'transcription_status'>,
  settings?: QuerySettings<'fetchRecordingTranscript'>,
) {
  const caches = useOperationCaches()
  const isGrowing = isUnfinished(transcription_status)
  // Starts at the current value, so mounting alone invalidates nothing. Only a flip does, in
  // either direction: true to false when transcription finishes, false to true when it is started
  // over.
  const wasGrowing = useRef(isGrowing)
  useEffect(() => {
    // What was written since the last poll, or the text that another one now replaces.
    if (wasGrowing.current !== isGrowing) {
      caches.invalidate(['fetchRecordingTranscript'], { path: { workspace_id, recording_id: id } })
    }
    wasGrowing.current = isGrowing
  }, [caches, isGrowing, workspace_id, id])

  // `structuralSharing` gets the cached and the fetched transcript and its result is what is
  // stored, so a slow poll is compared with what live events have brought meanwhile.
  return useApiQuery(
    'fetchRecordingTranscript',
    { path: { workspace_id, recording_id: id } },
    {
      ...settings,
      structuralSharing: keepNewerTranscript,
      refetchInterval: ({ state }) => isGrowing && !hasLostAccess(state.error) && POLL_INTERVAL_MS,
    },
  )
}

/** Brings what the live transcript tells into the cached one. */
export function useApplyTranscriptEvent() {
  const client = useApiClient()
  const cache = useQueryClient()
  return (workspace_id: Id, recording_id: Id, event: TranscriptEvent): void => {
    const { queryKey } = queries.fetchRecordingTranscript({ client, path: { workspace_id, recording_id } })
    // A reset is not merged. It marks the entry stale, which makes a mounted query read the whole
    // transcript again.
    if (event.type === 'reset') void cache.invalidateQueries({ queryKey })
    else {
      setCachedQuery<Transcript>(cache, queryKey, (cached) =>
        keepNewerTranscript(cached, mergeTranscriptPatch(cached, event.data.update)),
      )
    }
  }
}
