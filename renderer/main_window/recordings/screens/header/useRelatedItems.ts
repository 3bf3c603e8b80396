/*
 * Joins the paged query for an entity's links with the two mutations that change them, and returns
 * one object for the view. Links are mapped to context items on the way out, and context items
 * back to entity references on the way in. Failed changes are reported as toasts, whereas a failed
 * load is returned as loadError for the view to show.
 */
import { useLingui } from '@lingui/react/macro'
import type { ContextItem, Id } from '~/api/index.ts'
import { useFailureToast } from '../../../core/errors/useFailureToast.ts'
import { usePagedList } from '../../../core/page/usePagedList.ts'
import { contextItemTitle } from '../../../core/vocabulary/labels.ts'
import { entityLinkToContextItem, toEntityReference } from '../../../entities/contextItems.ts'
import { useAddEntityLinksMutation, useRemoveEntityLinksMutation } from '../../../entities/entityMutations.ts'
import { useEntityLinks } from '../../../entities/entityQueries.ts'

/** What an entity is linked with, whatever it is. */
export function useRelatedItems(workspaceId: Id, entityId: Id) {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  const query = useEntityLinks(workspaceId, entityId)
  const list = usePagedList(t`Couldn't load resources`, query, ({ linked_entity_id }) => linked_entity_id)
  const adding = useAddEntityLinksMutation()
  const removing = useRemoveEntityLinksMutation()
  // Adding and removing take the same path and body, each with a single id in the list.
  const linkTo = (item: ContextItem) => ({
    path: { workspace_id: workspaceId, entity_id: entityId },
    body: { entity_ids: [toEntityReference(item).entity_id] },
  })
  // The count is the total given with the first page, not the number of items loaded: with 20 of
  // 50 links loaded it is 50. Before any data it is 0.
  return {
    items: (list.items ?? []).map(entityLinkToContextItem),
    count: query.data?.pages[0]?.total ?? 0,
    isPendingFirstLoad: query.isPending,
    loadError: list.error,
    hasMore: list.hasMore,
    loadMore: list.loadMore,
    loadingMore: list.loadingMore,
    isMutating: adding.isPending || removing.isPending,
    // Returns nothing and handles its own failure, so it can be passed straight to an event
    // handler.
    addItem: (item: ContextItem) =>
      void adding
        .mutateAsync(linkTo(item))
        .catch((error: unknown) => showFailure(t`Couldn't add related item`, error, contextItemTitle(item, t))),
    removeItem: (item: ContextItem) =>
      void removing
        .mutateAsync(linkTo(item))
        .catch((error: unknown) => showFailure(t`Couldn't remove related item`, error)),
  }
}
