/*
 * Lists the places whose name matches the search, as rows that move the item on a press. It passes
 * through loading, error and empty states before it shows any rows.
 */
import { useLingui } from '@lingui/react/macro'
import type { Id } from '~/api/index.ts'
import { ItemGroup } from '~/ui/item/ItemGroup.tsx'
import { LoadErrorState } from '~/ui/state/ErrorState.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { useEntityMoveDestinations } from '../entities/entityQueries.ts'
import { PlaceRow } from './MoveLevel.tsx'

interface MoveSearchResultsProps {
  workspaceId: Id
  itemId: Id
  /**
   * Trimmed and not empty, as the dialog shows the browsed level otherwise.
   */
  q: string
  /**
   * Set while a move is pending, so that a second press can't start another.
   */
  disabled: boolean
  onSelect: (parentId: Id) => void
}

/** Places by their name. The service only names those that take the item. */
export function MoveSearchResults({ workspaceId, itemId, q, disabled, onSelect }: MoveSearchResultsProps) {
  const { t } = useLingui()
  const { data, error } = useEntityMoveDestinations(workspaceId, itemId, q)
  // Data is looked at before the error, so results that are there stay on screen.
  if (!data) {
    return error ? (
      <LoadErrorState title={t`Couldn't load results`} error={error} />
    ) : (
      <LoadingState label={t`Searching`} />
    )
  }
  if (data.length === 0) {
    return (
      <Text as="p" variant="body2" color="textTertiary" align="center">
        {t`No results`}
      </Text>
    )
  }
  return (
    <ItemGroup>
      {data.map((item) => (
        <PlaceRow key={item.id} item={item} disabled={disabled} onSelect={() => onSelect(item.id)} />
      ))}
    </ItemGroup>
  )
}
