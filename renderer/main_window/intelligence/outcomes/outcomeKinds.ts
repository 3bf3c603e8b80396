import type { MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import type { SuggestionGroupKind } from '../../core/vocabulary/suggestions.ts'

/** The id of each group's element, by which its section is found, and its title. */
export const OUTCOME_KINDS: Record<SuggestionGroupKind, { id: string; title: MessageDescriptor }> = {
  tasks: { id: 'suggestions-tasks', title: msg`Tasks` },
  projects: { id: 'suggestions-projects', title: msg`Projects` },
  projectUpdates: { id: 'suggestions-project-updates', title: msg`Project updates` },
  contacts: { id: 'suggestions-contacts', title: msg`Contacts` },
  companies: { id: 'suggestions-companies', title: msg`Companies` },
}
