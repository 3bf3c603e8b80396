import { createContext, useEffect, useMemo, useState, type ReactNode } from 'react'
import { QueryClientProvider } from '@tanstack/react-query'
import type { ApiClient } from '~/api/index.ts'
import { LoadingContext } from '~/ui/errorText.ts'
import { useRequiredContext } from '../useRequiredContext.ts'
import { orderChanges } from './changes.ts'
import { EarlyChanges } from './EarlyChanges.ts'
import { failedReads } from './failedReads.ts'
import { keepFailures } from './keptFailures.ts'
import { readAfterLostAnswers } from './lostAnswers.ts'
import { createQueryClient, refreshOnFocus } from './queryClient.ts'

const ApiClientContext = createContext<ApiClient | null>(null)
const EarlyChangesContext = createContext<EarlyChanges | null>(null)

function createCache() {
  const queryClient = createQueryClient()
  readAfterLostAnswers(queryClient)
  keepFailures(queryClient)
  return { queryClient, earlyChanges: new EarlyChanges(queryClient), loading: failedReads(queryClient) }
}

/** The service and the page's cache of it. The cache is made once and stays, whatever the client. */
export function ApiProvider({ client, children }: { client: ApiClient; children: ReactNode }) {
  const [{ queryClient, earlyChanges, loading }] = useState(createCache)
  const ordered = useMemo(() => orderChanges(client), [client])
  useEffect(refreshOnFocus, [])
  return (
    <QueryClientProvider client={queryClient}>
      <EarlyChangesContext value={earlyChanges}>
        <ApiClientContext value={ordered}>
          <LoadingContext value={loading}>{children}</LoadingContext>
        </ApiClientContext>
      </EarlyChangesContext>
    </QueryClientProvider>
  )
}

/** The page's client, to be passed to every operation. */
export const useApiClient = () => useRequiredContext(ApiClientContext, 'useApiClient', 'an ApiProvider')

/** For a hook whose change shows before its answer; see `useShowEarly`. */
export const useEarlyChanges = () => useRequiredContext(EarlyChangesContext, 'useEarlyChanges', 'an ApiProvider')
