import type { Id, SuggestionKind, SuggestionReference, SuggestionState } from '~/api/records.ts'
import type { ProjectRow, TaskRow } from '../data.ts'
import { findEntity } from '../views/access.ts'
import { viewSuggestions } from '../views/intelligence.ts'
import { byId, type Viewer } from '../views/viewer.ts'
import { findStored } from './entities.ts'
import type { CallAt, Handlers } from './handler.ts'
import { linkEntities } from './links.ts'
import { business, notFound } from './refusal.ts'

function setState(call: CallAt<'entity_id'> & { body: SuggestionReference }, state: SuggestionState): void {
  const { row } = findStored(call, 'can_update')
  const { suggestion_id, suggestion_type } = call.body
  const suggestion = call.data.suggestions.find(
    ({ id, entity_id, suggestion_type: kind }) =>
      id === suggestion_id && entity_id === row.id && kind === suggestion_type,
  )
  if (!suggestion) throw notFound('suggestion')
  // What was accepted exists by now.
  if (suggestion.state === 'accepted') throw business('suggestion_state_conflict')
  suggestion.state = state
}

/**
 * Whoever creates or changes a record may name the suggestion that it comes from. Call this before anything is stored:
 * a suggestion is accepted once. What it gives is called with the record's id afterwards.
 */
export function acceptSuggestion(
  viewer: Viewer,
  kind: SuggestionKind,
  suggestionId: Id | null | undefined,
): (subjectId: Id) => void {
  if (!suggestionId) return () => {}
  const { data } = viewer
  const suggestion = data.suggestions.find(({ id, suggestion_type }) => id === suggestionId && suggestion_type === kind)
  if (!suggestion) throw notFound('suggestion')
  if (suggestion.state === 'accepted') throw business('suggestion_state_conflict')
  return (subjectId) => {
    Object.assign(suggestion, { state: 'accepted', subject_id: subjectId })
    if (suggestion.action === 'create' && kind !== 'project_update') linkTo(viewer, subjectId, suggestion.entity_id)
  }
}

/** What came out of a meeting leads back to it. */
function linkTo(viewer: Viewer, subjectId: Id, entityId: Id): void {
  const { tasks, projects } = viewer.data
  const item = byId<TaskRow | ProjectRow>([...tasks, ...projects], subjectId)
  if (item) item.context_ids = [...new Set([...item.context_ids, entityId])]
  else linkEntities(viewer, findEntity(viewer.data, subjectId)!.row, [entityId])
}

export const suggestionHandlers = {
  fetchEntitySuggestions: (call) => viewSuggestions(call, findStored(call).row.id),
  dismissEntitySuggestion: (call) => setState(call, 'dismissed'),
  restoreEntitySuggestion: (call) => setState(call, 'open'),
} satisfies Handlers
