import { replaceEqualDeep } from '@tanstack/react-query'
import type { Transcript, TranscriptCaption, TranscriptPatch } from '~/api/index.ts'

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

const inTime = (a: TranscriptCaption, b: TranscriptCaption): number => a.start - b.start || a.end - b.end || a.id - b.id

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
