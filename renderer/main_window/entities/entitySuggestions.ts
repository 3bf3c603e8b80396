import type {
  EntitySuggestions,
  Id,
  Suggestion,
  SuggestionKind,
  SuggestionReference,
  SuggestionState,
} from '~/api/index.ts'
import type { OperationCaches } from '~/api/caches.ts'
import { useApiMutation, useOperationCaches } from '../core/query/useOperation.ts'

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
  const list = SUGGESTION_LISTS[kind]
  const items: Suggestion[] = suggestions[list]
  const changed = {
    ...suggestions,
    [list]: items.map((item) => (item.id === suggestionId ? { ...item, state } : item)),
  }
  return { ...changed, open_total: countOpenSuggestions(changed) }
}

export function setSuggestionStateInCache(
  caches: OperationCaches,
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

/** Shown at once; a refused one is undone by reading the suggestions again. */
function useSuggestionStateMutation(
  operation: 'dismissEntitySuggestion' | 'restoreEntitySuggestion',
  state: SuggestionState,
) {
  const caches = useOperationCaches()
  const show = ({ path, body }: { path: { workspace_id: Id; entity_id: Id }; body: SuggestionReference }) =>
    setSuggestionStateInCache(caches, path, body.suggestion_id, body.suggestion_type, state)
  return useApiMutation(operation, {
    async onMutate(variables) {
      await caches.stopReads('fetchEntitySuggestions', { path: variables.path })
      show(variables)
    },
    // A read that began meanwhile may have brought the old state back.
    onSuccess: (_, variables) => show(variables),
    onError: (_, { path }) => caches.invalidate(['fetchEntitySuggestions'], { path }),
  })
}

export const useDismissEntitySuggestionMutation = () =>
  useSuggestionStateMutation('dismissEntitySuggestion', 'dismissed')
export const useRestoreEntitySuggestionMutation = () => useSuggestionStateMutation('restoreEntitySuggestion', 'open')
