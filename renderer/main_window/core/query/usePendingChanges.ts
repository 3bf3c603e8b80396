import { useQueryClient } from '@tanstack/react-query'
import type { BodyOf, operations, PathOf } from '~/api/index.ts'
import { buildMutationKey, type mutations } from '~/api/queries.ts'
import { useApiClient } from './ApiProvider.tsx'

interface Variables<Id extends keyof typeof mutations> {
  path: PathOf<(typeof operations)[Id]>
  body: BodyOf<(typeof operations)[Id]>
}

/**
 * For changes that show before the service has accepted them, made faster than it answers: gives the bodies of the other
 * changes of the same record that are still on their way. An answer that doesn't know of them would undo them on screen.
 */
export function usePendingChanges<const Id extends keyof typeof mutations>(id: Id) {
  const client = useApiClient()
  const cache = useQueryClient()
  return (answered: Variables<Id>): Variables<Id>['body'][] =>
    cache
      .getMutationCache()
      .findAll({ mutationKey: buildMutationKey(id, { client }), status: 'pending' })
      .map(({ state }) => state.variables as Variables<Id>)
      .filter((other) => other !== answered && JSON.stringify(other.path) === JSON.stringify(answered.path))
      .map(({ body }) => body)
}
