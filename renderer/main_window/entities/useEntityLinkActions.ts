import { useLingui } from '@lingui/react/macro'
import type { Id } from '~/api/index.ts'
import { useFailureToast } from '../core/errors/useFailureToast.ts'
import { useAddEntityLinksMutation, useRemoveEntityLinksMutation } from './entityMutations.ts'

/** Links an entity with others, and tells of a refusal. */
export function useEntityLinkActions(workspaceId: Id, entityId: Id) {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  const adding = useAddEntityLinksMutation()
  const removing = useRemoveEntityLinksMutation()
  const linkTo = (id: Id) => ({
    path: { workspace_id: workspaceId, entity_id: entityId },
    body: { entity_ids: [id] },
  })

  return {
    link: (id: Id) =>
      adding.mutateAsync(linkTo(id)).catch((error: unknown) => showFailure(t`Couldn't link item`, error)),
    unlink: (id: Id) =>
      removing.mutateAsync(linkTo(id)).catch((error: unknown) => showFailure(t`Couldn't remove link`, error)),
    isPending: adding.isPending || removing.isPending,
  }
}
