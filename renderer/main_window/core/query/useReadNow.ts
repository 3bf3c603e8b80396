import type { AnswerOf, OperationId, operations } from '~/api/index.ts'
import { callOperation, type EndpointOptions } from '~/api/endpoints.ts'
import { ANSWER_TIMEOUT_MS } from '~/api/queries.ts'
import { useApiClient } from './ApiProvider.tsx'

/**
 * Reads a record as the service has it by now, past the page's copy: for a change that must not undo what others have
 * changed since. A read through the cache gives the old copy when it is stopped, as a navigation or another change does.
 */
export function useReadNow() {
  const client = useApiClient()
  return async <const Id extends OperationId>(
    id: Id,
    request: Omit<EndpointOptions<Id>, 'client'>,
  ): Promise<AnswerOf<(typeof operations)[Id]>> => {
    const options = { ...request, client, signal: AbortSignal.timeout(ANSWER_TIMEOUT_MS), throwOnError: true }
    return (await callOperation(id, options)).data as AnswerOf<(typeof operations)[Id]>
  }
}
