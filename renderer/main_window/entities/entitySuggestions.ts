/*
 * Changes the state of suggestions in the cached answer of fetchEntitySuggestions. Dismissing and
 * restoring do so through showEarly, before the service has answered, while
 * useSetEntitySuggestionState writes a change that the service has already made. Both ways end in
 * applySuggestionState, which keeps the lists and open_total in step.
 */
import type { EntitySuggestions, Id, Suggestion, SuggestionKind, SuggestionState } from '~/api/index.ts'
import type { CacheUpdates } from '~/api/caches.ts'
import { useApiMutation, useOperationCaches } from '../core/query/useOperation.ts'

/**
 * The satisfies clause demands a list for each kind, so a new SuggestionKind won't compile until
 * it is added here.
 */
const SUGGESTION_LISTS = {
  task: 'task_suggestions',
  project: 'project_suggestions',
  project_update: 'project_update_suggestions',
  contact: 'contact_suggestions',
  company: 'company_suggestions',
} as const satisfies Record<SuggestionKind, keyof EntitySuggestions>

export const countOpenSuggestions = (suggestions: EntitySuggestions): number =>
  Object.values(SUGGESTION_LISTS)
    .flatMap((list): Suggestion[] => suggestions[list])
    .filter(({ state }) => state === 'open').length

export function applySuggestionState(
  suggestions: EntitySuggestions,
  suggestionId: Id,
  kind: SuggestionKind,
  state: SuggestionState,
): EntitySuggestions {
  // The id is looked for in the list of its kind only. An unknown id changes no item.
  const list = SUGGESTION_LISTS[kind]
  const items: Suggestion[] = suggestions[list]
  const changed = {
    ...suggestions,
    [list]: items.map((item) => (item.id === suggestionId ? { ...item, state } : item)),
  }
  // Counted anew rather than reduced by one, so repeating a change does no harm: with 3 open,
  // dismissing the same suggestion twice gives 2 both times. The cached object itself isn't
  // changed.
  return { ...changed, open_total: countOpenSuggestions(changed) }
}

export function setSuggestionStateInCache(
  caches: CacheUpdates,
  path: { workspace_id: Id; entity_id: Id },
  suggestionId: Id,
  kind: SuggestionKind,
  state: SuggestionState,
): void {
  caches.update('fetchEntitySuggestions', { path }, (cached) => applySuggestionState(cached, suggestionId, kind, state))
}

/** For what the service has changed by itself: accepting a suggestion happens with the creation of its item. */
export function useSetEntitySuggestionState() {
  const caches = useOperationCaches()
  return (workspace_id: Id, entity_id: Id, suggestionId: Id, kind: SuggestionKind, state: SuggestionState): void =>
    setSuggestionStateInCache(caches, { workspace_id, entity_id }, suggestionId, kind, state)
}

const useSuggestionStateMutation = (
  operation: 'dismissEntitySuggestion' | 'restoreEntitySuggestion',
  state: SuggestionState,
) =>
  useApiMutation(operation, {
    showEarly: (early, { path, body }) =>
      setSuggestionStateInCache(early, path, body.suggestion_id, body.suggestion_type, state),
  })

export const useDismissEntitySuggestionMutation = () =>
  useSuggestionStateMutation('dismissEntitySuggestion', 'dismissed')
export const useRestoreEntitySuggestionMutation = () => useSuggestionStateMutation('restoreEntitySuggestion', 'open')
