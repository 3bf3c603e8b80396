/*
 * Draws a suggestion of one of five kinds as a card with a title, an optional description and a
 * button for its state. textsOf brings the differing fields of the kinds down to one shape, so the
 * card itself needs no knowledge of them. An open suggestion can be dismissed and a dismissed one
 * restored; other states get no button.
 */
import { useLingui } from '@lingui/react/macro'
import type { Suggestion } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { Item } from '~/ui/item/Item.tsx'
import { ItemActions } from '~/ui/item/ItemActions.tsx'
import { ItemContent } from '~/ui/item/ItemContent.tsx'
import { ItemDescription } from '~/ui/item/ItemDescription.tsx'
import { ItemTitle } from '~/ui/item/ItemTitle.tsx'
import {
  useDismissEntitySuggestionMutation,
  useRestoreEntitySuggestionMutation,
} from '../../entities/entitySuggestions.ts'

/**
 * The switch narrows the union by suggestion_type, so each case can read the fields of its own
 * kind; a new kind needs a case here.
 */
function textsOf(suggestion: Suggestion): { title: string; description?: string | null } {
  switch (suggestion.suggestion_type) {
    case 'task':
      // The proposed title goes first, then the one of the existing task. ?? passes over null and
      // undefined alone, so a proposed title of '' is kept and the task's title isn't used.
      return { title: suggestion.title ?? suggestion.task?.title ?? '', description: suggestion.description }
    case 'project':
      return { title: suggestion.name ?? suggestion.project?.name ?? '', description: suggestion.description }
    case 'project_update':
      // An update has no title of its own here, so its project's name stands above the content.
      return { title: suggestion.project?.name ?? '', description: suggestion.content }
    case 'contact':
      return { title: suggestion.name ?? suggestion.contact?.name ?? '', description: suggestion.job_title }
    case 'company':
      return { title: suggestion.name ?? suggestion.company?.name ?? '', description: suggestion.description }
  }
}

/** One suggestion of any kind. */
export function SuggestionEntry({ suggestion }: { suggestion: Suggestion }) {
  const { t } = useLingui()
  const dismiss = useDismissEntitySuggestionMutation()
  const restore = useRestoreEntitySuggestionMutation()
  const { id, state, suggestion_type, workspace_id, entity_id } = suggestion
  const { title, description } = textsOf(suggestion)
  const change = {
    path: { workspace_id, entity_id },
    body: { suggestion_id: id, suggestion_type },
  }
  return (
    <Item role="presentation" variant="card" size="md">
      <ItemContent>
        <ItemTitle>{title}</ItemTitle>
        {description && <ItemDescription>{description}</ItemDescription>}
      </ItemContent>
      <ItemActions>
        {state === 'open' && (
          <Button variant="ghost" size="sm" onClick={() => dismiss.mutate(change)}>{t`Dismiss`}</Button>
        )}
        {state === 'dismissed' && (
          <Button variant="ghost" size="sm" onClick={() => restore.mutate(change)}>{t`Restore`}</Button>
        )}
      </ItemActions>
    </Item>
  )
}
