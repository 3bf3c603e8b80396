import { use, useRef, useState } from 'react'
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
  const running = useRef(false)

  async function move({ itemId, location, onMoved }: MoveRequest): Promise<void> {
    running.current = true
    setMovingId(itemId)
    try {
      await mutateAsync({ path: { workspace_id: workspaceId, entity_id: itemId }, body: location })
    } catch (error) {
      showFailure(t`Couldn't move item`, error)
      return
    } finally {
      running.current = false
      setMovingId(null)
    }
    onMoved?.()
  }

  const requestMove = (request: MoveRequest) => {
    if (!ask) throw new Error('Library move confirmation is unavailable')
    if (!running.current) ask({ title: request.title, confirm: () => void move(request) })
  }
  return { requestMove, movingId }
}
