import { useMutation, useQueryClient } from '@tanstack/react-query'
import { mutations } from '~/api/queries.ts'
import { useApiClient } from '../core/query/ApiProvider.tsx'
import { entityCaches } from './entityCaches.ts'

export function useUpdateEntityMutation() {
  const client = useApiClient()
  const caches = entityCaches(client, useQueryClient())
  return useMutation({
    ...mutations.updateEntity({ client }),
    async onSuccess(entity, { body }) {
      caches.writeEntity(entity)
      if (body && 'accessory' in body) caches.invalidateIcon(entity)
      // Whoever changes the template makes a new summary next, and starts from what the service then has.
      if (body && 'summary_template_id' in body) await caches.refetchSummary(entity)
    },
  })
}
