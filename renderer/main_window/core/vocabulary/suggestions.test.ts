/*
 * Checks how suggestions are sorted into groups and counted, on one response that has open,
 * accepted and dismissed entries and two kinds without any.
 */
import { expect, it } from 'vitest'
import type { EntitySuggestions, Suggestion, SuggestionState } from '~/api/records.ts'
import { countUndismissedSuggestions, groupSuggestions, hasSuggestions, suggestionKindCounts } from './suggestions.ts'

/**
 * Fills just the fields that grouping and counting read; the cast stands in for the rest.
 */
const suggestion = <Kind extends Suggestion>(id: string, state: SuggestionState, position = 0) =>
  ({ id, state, position }) as Kind

/**
 * `c` comes first but has the highest position, so the order a, b, c proves the sorting; `a` and
 * `b` share position 1 and keep the order they have here.
 */
const suggestions: EntitySuggestions = {
  task_suggestions: [
    suggestion('c', 'open', 2),
    suggestion('a', 'open', 1),
    suggestion('b', 'open', 1),
    suggestion('d', 'accepted'),
    suggestion('e', 'dismissed'),
  ],
  project_suggestions: [],
  project_update_suggestions: [],
  contact_suggestions: [suggestion('f', 'dismissed')],
  company_suggestions: [suggestion('g', 'accepted')],
  total: 7,
  open_total: 3,
}

it('groups suggestions by kind and state, in their order', () => {
  const groups = groupSuggestions(suggestions)
  expect(groups.tasks.suggested.map(({ id }) => id)).toEqual(['a', 'b', 'c'])
  expect(groups.tasks.applied.map(({ id }) => id)).toEqual(['d'])
  expect(suggestionKindCounts(groups)).toEqual([
    { kind: 'tasks', count: 4 },
    { kind: 'companies', count: 1 },
  ])
  // A kind whose suggestions were all dismissed isn't counted, but there is something to show.
  expect(hasSuggestions(groups.contacts)).toBe(true)
  expect(hasSuggestions(groups.projects)).toBe(false)
  // These are a, b, c and d among the tasks, and g among the companies; e and f are dismissed.
  expect(countUndismissedSuggestions(suggestions)).toBe(5)
})
