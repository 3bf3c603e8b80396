import { useState } from 'react'
import type { Suggestion } from '~/api/index.ts'
import { useOperationCaches } from '../../core/query/useOperation.ts'
import { useSetEntitySuggestionState } from '../../entities/entitySuggestions.ts'
import { SuggestionActions } from './SuggestionActions.tsx'

/** To call once the service has accepted the suggestion with another request: shows it without waiting for a read. */
export function useMarkAccepted({ workspace_id, entity_id, id, suggestion_type }: Suggestion): () => void {
  const setState = useSetEntitySuggestionState()
  return () => setState(workspace_id, entity_id, id, suggestion_type, 'accepted')
}

/** The actions of a suggestion's row, and the state of the dialog that they open. */
export function useAcceptance(suggestion: Suggestion, acceptLabel: string) {
  const [open, setOpen] = useState(false)
  const caches = useOperationCaches()
  const { workspace_id, entity_id } = suggestion
  const onOpenChange = (next: boolean) => {
    setOpen(next)
    // The service may have refused it because a colleague was quicker.
    if (!next) caches.invalidate(['fetchEntitySuggestions'], { path: { workspace_id, entity_id } })
  }
  return {
    // Nothing more can be done with an accepted one.
    actions:
      suggestion.state === 'accepted' ? undefined : (
        <SuggestionActions suggestion={suggestion} acceptLabel={acceptLabel} onAccept={() => setOpen(true)} />
      ),
    dialog: { open, onOpenChange },
  }
}
