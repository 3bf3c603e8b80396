import { useMutationState } from '@tanstack/react-query'
import type { BodyOf, operations, PathOf } from '~/api/index.ts'
import { buildMutationKey, type mutations } from '~/api/queries.ts'
import { useApiClient } from './ApiProvider.tsx'

interface Variables<Id extends keyof typeof mutations> {
  path: PathOf<(typeof operations)[Id]>
  body: Partial<BodyOf<(typeof operations)[Id]>>
}

/**
 * The fields of a record that are on their way to the service, as they were last chosen: for controls of fields that the
 * page's copies show only once the service has answered.
 */
export function useSentFields<const Id extends keyof typeof mutations>(
  id: Id,
  path: Variables<Id>['path'],
): Variables<Id>['body'] {
  const client = useApiClient()
  const isSame = (other: object) => Object.entries(path).every(([name, value]) => Reflect.get(other, name) === value)
  const bodies = useMutationState({
    filters: {
      mutationKey: buildMutationKey(id, { client }),
      status: 'pending',
      predicate: ({ state }) => isSame((state.variables as Variables<Id>).path),
    },
    select: ({ state }) => (state.variables as Variables<Id>).body,
  })
  return Object.assign({}, ...bodies)
}
