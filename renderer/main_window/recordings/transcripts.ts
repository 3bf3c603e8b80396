import { replaceEqualDeep } from '@tanstack/react-query'
import {
  isApiError,
  type ApiError,
  type Transcript,
  type TranscriptCaption,
  type TranscriptPatch,
} from '~/api/index.ts'

/** The service's answer to changes of a transcript that somebody else has changed since it was read. */
export const TRANSCRIPT_CONFLICT: ApiError = {
  code: 'business',
  business_code: 'transcript_revision_conflict',
  message: '',
}

export const isTranscriptConflict = (error: unknown): boolean =>
  isApiError(error) && error.business_code === TRANSCRIPT_CONFLICT.business_code

const versionOf = (value: unknown): number | undefined =>
  typeof value === 'object' && value !== null && 'version' in value && typeof value.version === 'number'
    ? value.version
    : undefined

/**
 * What to store when a transcript arrives where one is cached: answers and live changes may overtake each other. Every
 * write passes here, and what hasn't changed stays the same object, so that nothing is drawn again.
 */
export function keepNewerTranscript<Value>(cached: Value | undefined, incoming: Value): Value {
  const [present, next] = [versionOf(cached), versionOf(incoming)]
  if (present !== undefined && next !== undefined && present > next) return cached as Value
  return replaceEqualDeep(cached, incoming) as Value
}

export const inTime = (a: TranscriptCaption, b: TranscriptCaption): number =>
  a.start - b.start || a.end - b.end || a.id - b.id

export function mergeTranscriptPatch(transcript: Transcript | undefined, patch: TranscriptPatch): Transcript {
  const removed = new Set(patch.removed_captions.map(({ id }) => id))
  const changed = new Map(patch.upserted_captions.map((caption) => [caption.id, caption]))
  const kept = (transcript?.captions ?? []).filter(({ id }) => !removed.has(id))
  const known = new Set(kept.map(({ id }) => id))
  const captions = [
    ...kept.map((caption) => changed.get(caption.id) ?? caption),
    ...patch.upserted_captions.filter(({ id }) => !known.has(id)),
  ]
  const { recording_id, version, speakers } = patch
  return { recording_id, version, captions: captions.toSorted(inTime), speakers }
}
