import { useQueryClient } from '@tanstack/react-query'
import type { OperationId } from '~/api/index.ts'
import { buildQueryKey, type KeyParts } from '~/api/queries.ts'
import { useApiClient } from './ApiProvider.tsx'

/** Reads again what is on screen, and lasts until it has arrived: for a change that isn't done before its result shows. */
export function useReadAgain() {
  const client = useApiClient()
  const cache = useQueryClient()
  return <const Id extends OperationId>(id: Id, filter: Pick<KeyParts<Id>, 'path' | 'query'>): Promise<void> =>
    cache.invalidateQueries({ queryKey: buildQueryKey(id, { client, ...filter }) })
}
