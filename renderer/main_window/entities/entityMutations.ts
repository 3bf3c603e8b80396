/*
 * Changes entities and brings the query cache in line with what the service answers. An answer
 * that a query would read anyway is written into the cache, while lists and records that merely
 * depend on it are invalidated. This happens in onSuccess, so a refused request touches none of
 * it. How far an invalidation reaches depends on the entity's primary_type, as contacts,
 * companies, files and recordings show up in different places.
 */
import { useQueryClient } from '@tanstack/react-query'
import type { OperationCaches } from '~/api/caches.ts'
import type { Entity, Id } from '~/api/index.ts'
import { queries, type MutationVariables } from '~/api/queries.ts'
import { useApiClient } from '../core/query/ApiProvider.tsx'
import { useApiMutation, useOperationCaches } from '../core/query/useOperation.ts'
import { invalidateCompany, invalidateCompanyLists, invalidateContact } from '../directory/directoryCaches.ts'
import {
  invalidateAfterPermissionChange,
  invalidateEntityTree,
  invalidateLinkedEntities,
  writeEntityToCaches,
} from './entityCaches.ts'

/** Wherever the icon of an entity shows. */
function invalidateIcon(caches: OperationCaches, { workspace_id, id, primary_type }: Entity): void {
  // Holds no entity id, so the invalidations that use it aren't narrowed to this one entity.
  const path = { workspace_id }
  switch (primary_type) {
    case 'contact':
      invalidateContact(caches, workspace_id, id)
      break
    case 'company':
      invalidateCompany(caches, workspace_id, id)
      break
    case 'recording':
    case 'file':
      invalidateEntityTree(caches, workspace_id)
      caches.invalidate(['getDoc', 'fetchRecording'], { path })
      if (primary_type === 'recording') caches.invalidate(['listRecordings', 'searchRecordings'], { path })
      else caches.invalidate(['searchFiles', 'listThreadMessages'], { path })
      break
    default:
      // Does nothing at run time. A new primary_type makes this a type error until it gets a case
      // of its own.
      primary_type satisfies never
  }
  caches.invalidate(['fetchEntityItem', 'searchWorkspace', 'listEntityLinks', 'getThread', 'listThreads'], { path })
}

export function useUpdateEntityMutation() {
  const client = useApiClient()
  const cache = useQueryClient()
  const caches = useOperationCaches()
  return useApiMutation('updateEntity', {
    async onSuccess(entity, { body }) {
      writeEntityToCaches(caches, entity)
      // Asks whether the field was sent, not for its value, so an accessory that is cleared with
      // null counts as well.
      if ('accessory' in body) invalidateIcon(caches, entity)
      // Whoever changes the template makes a new summary next, and starts from what the service then has.
      if ('summary_template_id' in body) {
        const path = { workspace_id: entity.workspace_id, entity_id: entity.id }
        // Awaited, so that onSuccess settles only after an active summary query has been read
        // again.
        await cache.invalidateQueries(queries.fetchEntitySummary({ client, path }))
      }
    },
  })
}

export function useReplaceEntityPermissionsMutation() {
  const caches = useOperationCaches()
  return useApiMutation('replaceEntityPermissions', {
    onSuccess(answer, { path }) {
      const { workspace_id, entity_id } = path
      // The answer is the new list, so this entity needs no second read.
      caches.set('listEntityPermissions', { path }, answer)
      const kind = answer.entity.primary_type
      if (kind === 'file' || kind === 'recording') invalidateAfterPermissionChange(caches, workspace_id, entity_id)
      else {
        // Files and recordings are handled above, which leaves only contacts for the else.
        if (kind === 'company') invalidateCompany(caches, workspace_id, entity_id)
        else invalidateContact(caches, workspace_id, entity_id)
        caches.invalidate(['fetchEntity', 'fetchEntityItem'], { path })
        caches.invalidate(['listEntities', 'searchWorkspace'], { path: { workspace_id } })
      }
      invalidateCompanyLists(caches, workspace_id)
    },
  })
}

export function useUpsertEntityNoteMutation(workspace_id: Id, entity_id: Id) {
  const caches = useOperationCaches()
  const path = { workspace_id, entity_id }
  return useApiMutation('upsertEntityNote', {
    onSuccess: (note) => caches.set('fetchEntityNote', { path }, note),
  })
}

/**
 * Removal passes its variables to invalidateLinks too, so both operations must keep the same path
 * and entity_ids.
 */
type LinkVariables = MutationVariables<'addEntityLinks'>

function invalidateLinks(caches: OperationCaches, { path, body }: LinkVariables): void {
  // A link shows at both ends: linking A with B and C concerns all three.
  invalidateLinkedEntities(caches, path.workspace_id, [path.entity_id, ...body.entity_ids])
  // The company of a contact is the one that it is linked with.
  caches.invalidate(['fetchContact'], { path: { workspace_id: path.workspace_id } })
}

export function useAddEntityLinksMutation() {
  const caches = useOperationCaches()
  return useApiMutation('addEntityLinks', { onSuccess: (_, variables) => invalidateLinks(caches, variables) })
}

export function useRemoveEntityLinksMutation() {
  const caches = useOperationCaches()
  return useApiMutation('removeEntityLinks', { onSuccess: (_, variables) => invalidateLinks(caches, variables) })
}

export function useMoveEntityMutation() {
  const caches = useOperationCaches()
  return useApiMutation('moveEntity', {
    onSuccess(entity) {
      writeEntityToCaches(caches, entity)
      // Passes no entity_id, unlike a change of permissions: the answer here is the entity, and no
      // permission list has just been written.
      invalidateAfterPermissionChange(caches, entity.workspace_id)
    },
  })
}
