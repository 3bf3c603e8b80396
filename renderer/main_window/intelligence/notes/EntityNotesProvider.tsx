/*
 * Loads the summary and the suggestions of one entity and hands them to the components below
 * through a context, together with the means to generate the summary. The generating flag is read
 * from the shared mutation state by key, not from this component's own mutation. When the summary
 * turns to processed, a hook has the suggestions fetched again.
 */
import { useEffect, useRef, type ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import { useIsMutating } from '@tanstack/react-query'
import type { EntitySummary, Id } from '~/api/index.ts'
import { useFailureToast } from '../../core/errors/useFailureToast.ts'
import { useOperationCaches } from '../../core/query/useOperation.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { useEntitySuggestions } from '../../entities/entityQueries.ts'
import { entitySummaryMutationKey, useEntitySummary, useGenerateEntitySummary } from '../../entities/entitySummary.ts'
import { EntityNotesContext } from './entityNotes.ts'

/**
 * Stands in for the cached summary as long as the query has no data.
 */
const NO_SUMMARY: EntitySummary = { summary_status: 'pending', summary: null, summary_template: null }

export interface EntityNotesProviderProps {
  workspaceId: Id
  entityId: Id
  canUpdate: boolean
  children: ReactNode
}

export function EntityNotesProvider({ workspaceId, entityId, canUpdate, children }: EntityNotesProviderProps) {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  const workspace = useWorkspace()
  const summaryQuery = useEntitySummary(workspaceId, entityId)
  // Suggestions are not fetched for an entity of another workspace than the session's.
  const suggestionsQuery = useEntitySuggestions(workspaceId, entityId, { enabled: workspaceId === workspace.id })
  useSuggestionsOfNewSummary(workspaceId, entityId, summaryQuery.data?.summary_status)

  const { mutateAsync } = useGenerateEntitySummary(workspaceId, entityId, summaryQuery.data ?? NO_SUMMARY)
  // Also one that was started before the user left this page and came back.
  const isGeneratingSummary =
    useIsMutating({ mutationKey: entitySummaryMutationKey(workspaceId, entityId), exact: true }) > 0

  // Failures end in a toast and the promise still resolves, so callers can't tell from it whether
  // a summary was written.
  async function generateSummary(options: object): Promise<void> {
    try {
      await mutateAsync(options)
    } catch (error) {
      showFailure(t`Couldn't generate summary`, error)
    }
  }

  const value = {
    workspaceId,
    entityId,
    canUpdate,
    summaryQuery,
    suggestionsQuery,
    isGeneratingSummary,
    generateSummary,
  }
  return <EntityNotesContext value={value}>{children}</EntityNotesContext>
}

/** They are written together with the summary, and nobody asks for them again and again. */
function useSuggestionsOfNewSummary(
  workspace_id: Id,
  entity_id: Id,
  status: EntitySummary['summary_status'] | undefined,
): void {
  const caches = useOperationCaches()
  const previous = useRef(status)
  useEffect(() => {
    // Requires an earlier status that was known and different. From undefined to `processed` is
    // the first load, whose suggestions need no second fetch; from `processing` to `processed`
    // invalidates them once.
    if (previous.current && previous.current !== 'processed' && status === 'processed') {
      caches.invalidate(['fetchEntitySuggestions'], { path: { workspace_id, entity_id } })
    }
    // Must come after the comparison, which would otherwise see the new status on both sides.
    previous.current = status
  }, [caches, workspace_id, entity_id, status])
}
