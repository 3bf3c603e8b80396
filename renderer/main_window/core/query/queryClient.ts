import { focusManager, MutationCache, QueryCache, QueryClient, type QueryKey } from '@tanstack/react-query'
import { isApiError } from '~/api/index.ts'
import { Logger } from '~/bridge/logger.ts'
import { reportError } from '../crashes/crashReports.ts'

const logger = new Logger('api')
const RETRYABLE_ERROR_CODES: ReadonlySet<unknown> = new Set(['internal', 'pool'])
const MAX_RETRIES = 3
/** How long a page that was left can be shown again at once, with all that had been loaded of its lists. */
const KEPT_FOR_MS = 60 * 60_000

/** The operation's id, or the name that a key written by hand begins with. */
export function getOperationName(key: QueryKey | undefined): string | undefined {
  const first = key?.[0]
  if (typeof first === 'string') return first
  const id = typeof first === 'object' && first !== null && '_id' in first ? first._id : undefined
  return typeof id === 'string' ? id : undefined
}

export function shouldRetryQuery(failures: number, error: unknown): boolean {
  return (
    failures < MAX_RETRIES &&
    typeof error === 'object' &&
    error !== null &&
    'code' in error &&
    RETRYABLE_ERROR_CODES.has(error.code)
  )
}

function recordFailure(error: unknown, message: string, key: QueryKey | undefined): void {
  const operation = getOperationName(key)
  logger.error(error, message, { operation })
  reportError(error, { operation })
}

const isWorkspaceGone = (error: unknown) =>
  isApiError(error) && error.code === 'not_found' && error.resource === 'workspace'

/** For what every row and picker of a page reads: nobody who joins them asks again, for a while or until the window returns. */
export const SHARED_READ = { staleTime: 60_000, refetchOnWindowFocus: 'always' } as const

/** A window that comes to the front is brought up to date, also when it was in sight all along. */
export function refreshOnFocus(): void {
  focusManager.setEventListener((onFocus) => {
    const listening = new AbortController()
    for (const event of ['visibilitychange', 'focus'])
      window.addEventListener(event, () => onFocus(), { signal: listening.signal })
    return () => listening.abort()
  })
}

/** The page's copy of what the service holds. Telling the user of a failure is the task of whoever asked. */
export function createQueryClient(): QueryClient {
  function handleFailure(error: unknown, message: string, key: QueryKey | undefined): void {
    recordFailure(error, message, key)
    if (!isWorkspaceGone(error)) return
    // Somebody was removed from it. The session knows, and leads them to another.
    const predicate = ({ queryKey }: { queryKey: QueryKey }) => getOperationName(queryKey) === 'getCurrentSession'
    void client.invalidateQueries({ predicate }, { cancelRefetch: false })
  }
  const client = new QueryClient({
    queryCache: new QueryCache({
      onError: (error, { queryKey }) => handleFailure(error, 'API query failed', queryKey),
    }),
    mutationCache: new MutationCache({
      onError: (error, _variables, _context, { options }) =>
        handleFailure(error, 'API mutation failed', options.mutationKey),
    }),
    defaultOptions: {
      // Offline a read fails and says so, instead of loading for ever. It begins again with the network.
      queries: { retry: shouldRetryQuery, gcTime: KEPT_FOR_MS, networkMode: 'offlineFirst' },
      // Offline an action fails at once. Waiting for the network, it would happen after the user has given it up.
      mutations: { networkMode: 'always' },
    },
  })
  return client
}
