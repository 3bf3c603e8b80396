/*
 * Puts a question between the wish to move an item and the request that moves it. `requestMove`
 * hands the title and a callback to the asker found in context, and `move` runs when that callback
 * is called. `movingId` names the item on its way, so that callers can show it as pending.
 */
import { use, useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { Id, ItemLocation } from '~/api/index.ts'
import { useFailureToast } from '../core/errors/useFailureToast.ts'
import { useMoveEntityMutation } from '../entities/entityMutations.ts'
import { MoveConfirmationContext } from './MoveConfirmationContext.ts'

export interface MoveRequest {
  itemId: Id
  /** Never empty: the question names the item. */
  title: string
  location: ItemLocation
  onMoved?: () => void
}

/** Moves an item once the user has confirmed it. */
export function useRequestMove(workspaceId: Id) {
  const { t } = useLingui()
  const ask = use(MoveConfirmationContext)
  const showFailure = useFailureToast()
  const { mutateAsync } = useMoveEntityMutation()
  const [movingId, setMovingId] = useState<Id | null>(null)

  // Handles failure itself and doesn't reject for it, which is why `requestMove` can drop the
  // promise.
  async function move({ itemId, location, onMoved }: MoveRequest): Promise<void> {
    setMovingId(itemId)
    try {
      await mutateAsync({ path: { workspace_id: workspaceId, entity_id: itemId }, body: location })
    } catch (error) {
      showFailure(t`Couldn't move item`, error)
      return
    } finally {
      // Another item may be on its way by now.
      setMovingId((latest) => (latest === itemId ? null : latest))
    }
    // Stands outside the `try`, so an error thrown by the caller's callback isn't shown as a
    // failed move.
    onMoved?.()
  }

  const requestMove = (request: MoveRequest) => {
    // Without a provider nobody could confirm, so this stops loudly and moves nothing unasked.
    if (!ask) throw new Error('Library move confirmation is unavailable')
    ask({ title: request.title, confirm: () => void move(request) })
  }
  return { requestMove, movingId }
}
