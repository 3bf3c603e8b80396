/*
 * Adds or removes one link at a time between a fixed entity and another, and shows a toast when
 * that fails. Both mutations take the same request. A refusal is caught here, so callers may
 * ignore the returned promise, but they can't learn of the failure from a rejection.
 */
import { useLingui } from '@lingui/react/macro'
import type { ContextItem, Id } from '~/api/index.ts'
import { useFailureToast } from '../core/errors/useFailureToast.ts'
import { contextItemTitle } from '../core/vocabulary/labels.ts'
import { contextItemEntityId } from './contextItems.ts'
import { useAddEntityLinksMutation, useRemoveEntityLinksMutation } from './entityMutations.ts'

/** Links an entity with others, and tells of a refusal. */
export function useEntityLinkActions(workspaceId: Id, entityId: Id) {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  const adding = useAddEntityLinksMutation()
  const removing = useRemoveEntityLinksMutation()
  // The body takes a list of ids, which here holds exactly one.
  const linkTo = (id: Id) => ({
    path: { workspace_id: workspaceId, entity_id: entityId },
    body: { entity_ids: [id] },
  })

  return {
    // Linking has the whole item at hand and can name it in the toast; unlinking knows the id
    // alone.
    link: (item: ContextItem) =>
      adding
        .mutateAsync(linkTo(contextItemEntityId(item)))
        .catch((error: unknown) => showFailure(t`Couldn't link item`, error, contextItemTitle(item, t))),
    unlink: (id: Id) =>
      removing.mutateAsync(linkTo(id)).catch((error: unknown) => showFailure(t`Couldn't remove link`, error)),
    isPending: adding.isPending || removing.isPending,
  }
}
