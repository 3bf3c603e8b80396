/*
 * Carries a changed or new recording into the cached queries. Where a copy of it is cached, that
 * copy is rewritten in place; what cannot be worked out from the recording alone is invalidated.
 * Creation runs the same update as a change and then goes further.
 */
import type { Id, Recording } from '~/api/index.ts'
import type { OperationCaches } from '~/api/caches.ts'
import {
  invalidateCreatedEntityRelations,
  invalidateEntityTree,
  invalidateLocationParent,
  propagateTitleToTreePaths,
  type CreatedRelations,
} from '../entities/entityCaches.ts'

export const invalidateRecordingLists = (caches: OperationCaches, workspace_id: Id): void =>
  caches.invalidate(['listRecordings', 'searchRecordings'], { path: { workspace_id } })

/** Shows a changed recording wherever it is cached. `map` makes each copy from the one that stands there. */
export function updateRecordingInCache(
  caches: OperationCaches,
  recording: Recording,
  map: (cached: Recording) => Recording = () => recording,
): void {
  const { id, workspace_id } = recording
  const path = { workspace_id }
  propagateTitleToTreePaths(caches, recording)
  invalidateEntityTree(caches, workspace_id)
  // The detail is merged, so fields that `map` leaves out survive, whereas list rows and hits take
  // its result whole.
  caches.update('fetchRecording', { path: { workspace_id, recording_id: id } }, (cached) => ({
    ...cached,
    ...map(cached),
  }))
  caches.updateItems('listRecordings', { path }, (item) => (item.id === id ? map(item) : item))
  caches.updateItems('searchRecordings', { path }, (hit) =>
    hit.item.id === id ? { ...hit, item: map(hit.item) } : hit,
  )
}

export function updateCachesAfterRecordingCreated(
  caches: OperationCaches,
  recording: Recording,
  input: CreatedRelations = {},
): void {
  invalidateLocationParent(caches, recording.workspace_id, recording.tree_path.item.location)
  updateRecordingInCache(caches, recording)
  // The update above swaps rows one for one and cannot add one, so the lists have to be read
  // again.
  invalidateRecordingLists(caches, recording.workspace_id)
  invalidateCreatedEntityRelations(caches, recording.workspace_id, input)
}
