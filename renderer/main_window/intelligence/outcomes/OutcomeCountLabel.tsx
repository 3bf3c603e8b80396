/*
 * Puts a count and its noun into one translatable phrase, so that the locale picks the plural
 * form: 1 gives "1 task", 3 gives "3 tasks".
 */
import { Plural } from '@lingui/react/macro'
import type { SuggestionGroupKind } from '../../core/vocabulary/suggestions.ts'

export function OutcomeCountLabel({ kind, count }: { kind: SuggestionGroupKind; count: number }) {
  // There is no default, so a new kind needs its own case here.
  switch (kind) {
    case 'tasks':
      return <Plural value={count} one="# task" other="# tasks" />
    case 'projects':
      return <Plural value={count} one="# project" other="# projects" />
    case 'projectUpdates':
      return <Plural value={count} one="# project update" other="# project updates" />
    case 'contacts':
      return <Plural value={count} one="# contact" other="# contacts" />
    case 'companies':
      return <Plural value={count} one="# company" other="# companies" />
  }
}
