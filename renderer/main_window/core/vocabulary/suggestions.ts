/*
 * Turns the service's lists of suggestions into groups by kind and state, and counts them.
 * `groupSuggestions` comes first; `suggestionGroupCount`, `hasSuggestions` and
 * `suggestionKindCounts` then work on its result, while `countUndismissedSuggestions` reads the
 * ungrouped response directly. The service's names are changed on the way: accepted suggestions
 * become `applied` and open ones `suggested`.
 */
import type {
  CompanySuggestion,
  ContactSuggestion,
  EntitySuggestions,
  ProjectSuggestion,
  ProjectUpdateSuggestion,
  Suggestion,
  SuggestionState,
  TaskSuggestion,
} from '~/api/records.ts'

export interface SuggestionGroup<Kind = Suggestion> {
  applied: Kind[]
  suggested: Kind[]
  dismissed: Kind[]
}

/** The kinds of suggestions in the order in which they are shown. */
const SUGGESTION_KINDS = ['tasks', 'projects', 'projectUpdates', 'contacts', 'companies'] as const
export type SuggestionGroupKind = (typeof SUGGESTION_KINDS)[number]

export interface SuggestionGroups {
  tasks: SuggestionGroup<TaskSuggestion>
  projects: SuggestionGroup<ProjectSuggestion>
  projectUpdates: SuggestionGroup<ProjectUpdateSuggestion>
  contacts: SuggestionGroup<ContactSuggestion>
  companies: SuggestionGroup<CompanySuggestion>
}

function groupByState<Kind extends Suggestion>(suggestions: Kind[]): SuggestionGroup<Kind> {
  // `filter` makes a new array, so `sort` leaves the order of the caller's list alone. Equal
  // positions keep the order in which they came.
  const inState = (state: SuggestionState) =>
    suggestions.filter((suggestion) => suggestion.state === state).sort((a, b) => a.position - b.position)
  return { applied: inState('accepted'), suggested: inState('open'), dismissed: inState('dismissed') }
}

export function groupSuggestions(suggestions: EntitySuggestions): SuggestionGroups {
  return {
    tasks: groupByState(suggestions.task_suggestions),
    projects: groupByState(suggestions.project_suggestions),
    projectUpdates: groupByState(suggestions.project_update_suggestions),
    contacts: groupByState(suggestions.contact_suggestions),
    companies: groupByState(suggestions.company_suggestions),
  }
}

/** Dismissed suggestions don't count. */
export function suggestionGroupCount({ applied, suggested }: SuggestionGroup): number {
  return applied.length + suggested.length
}

/**
 * Dismissed suggestions count here, so a group can have something to show while its
 * `suggestionGroupCount` is 0.
 */
export function hasSuggestions(group: SuggestionGroup): boolean {
  return suggestionGroupCount(group) + group.dismissed.length > 0
}

export function countUndismissedSuggestions(suggestions: EntitySuggestions): number {
  return [
    suggestions.task_suggestions,
    suggestions.project_suggestions,
    suggestions.project_update_suggestions,
    suggestions.contact_suggestions,
    suggestions.company_suggestions,
  ]
    .flat()
    .filter(({ state }) => state !== 'dismissed').length
}

/**
 * Kinds whose count is 0 are left out, and the rest keep the order of `SUGGESTION_KINDS`: 4 tasks,
 * no projects and 1 company give two entries, tasks first.
 */
export function suggestionKindCounts(groups: SuggestionGroups): { kind: SuggestionGroupKind; count: number }[] {
  return SUGGESTION_KINDS.map((kind) => ({ kind, count: suggestionGroupCount(groups[kind]) })).filter(
    ({ count }) => count > 0,
  )
}
