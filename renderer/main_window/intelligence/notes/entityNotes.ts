import { createContext } from 'react'
import type { UseQueryResult } from '@tanstack/react-query'
import type { EntitySuggestions, EntitySummary, Id } from '~/api/index.ts'
import { useRequiredContext } from '../../core/useRequiredContext.ts'

/** What the service has written about an entity: its summary, and what should follow from it. */
export interface EntityNotesValue {
  workspaceId: Id
  entityId: Id
  canUpdate: boolean
  summaryQuery: UseQueryResult<EntitySummary>
  suggestionsQuery: UseQueryResult<EntitySuggestions>
  isGeneratingSummary: boolean
  /** Ends when the summary is there, or when the user has been told that it failed. */
  generateSummary: (options: object) => Promise<void>
}

export const EntityNotesContext = createContext<EntityNotesValue | null>(null)

export const useEntityNotes = () => useRequiredContext(EntityNotesContext, 'useEntityNotes', 'an EntityNotesProvider')
