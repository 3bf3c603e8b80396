/*
 * Maps each group of suggestions to the id, heading and component with which it is shown. The
 * mapped type ties every entry to its group, so a group without an entry, or a component for the
 * wrong kind of suggestion, fails type checking.
 */
import type { ComponentType } from 'react'
import type { MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import type { SuggestionGroupKind, SuggestionGroups } from '../../core/vocabulary/suggestions.ts'
import { CompanySuggestionEntry } from './CompanySuggestionEntry.tsx'
import { ContactSuggestionEntry } from './ContactSuggestionEntry.tsx'
import { ProjectSuggestionEntry } from './ProjectSuggestionEntry.tsx'
import { ProjectUpdateSuggestionItem } from './ProjectUpdateSuggestionItem.tsx'
import { TaskSuggestionEntry } from './TaskSuggestionEntry.tsx'

/**
 * The element type of a group's applied list, so it follows the shape of SuggestionGroups by
 * itself.
 */
export type SuggestionOf<Kind extends SuggestionGroupKind> = SuggestionGroups[Kind]['applied'][number]

type OutcomeKinds = {
  /**
   * Mapped per kind instead of sharing one value type, so that Entry is typed for the suggestions
   * of its own group.
   */
  [Kind in SuggestionGroupKind]: {
    /** The id of the group's element, by which its section is found. */
    id: string
    title: MessageDescriptor
    Entry: ComponentType<{ suggestion: SuggestionOf<Kind> }>
  }
}

/** In the order in which they are shown. */
export const OUTCOME_KINDS: OutcomeKinds = {
  tasks: { id: 'suggestions-tasks', title: msg`Tasks`, Entry: TaskSuggestionEntry },
  projects: { id: 'suggestions-projects', title: msg`Projects`, Entry: ProjectSuggestionEntry },
  projectUpdates: {
    id: 'suggestions-project-updates',
    title: msg`Project updates`,
    Entry: ProjectUpdateSuggestionItem,
  },
  contacts: { id: 'suggestions-contacts', title: msg`Contacts`, Entry: ContactSuggestionEntry },
  companies: { id: 'suggestions-companies', title: msg`Companies`, Entry: CompanySuggestionEntry },
}
