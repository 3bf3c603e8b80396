import type { QueryClient } from '@tanstack/react-query'
import { isApiError, isUnanswered } from '~/api/index.ts'
import type { Loading } from '~/ui/errorText.ts'
import { shouldRetryQuery } from './queryClient.ts'

const isSignedOut = (error: unknown) => isApiError(error) && error.code === 'unauthenticated'

/** Whatever a page needs may have failed with the part that the user sees: all of it is asked for again. */
export const failedReads = (cache: QueryClient): Loading => ({
  retry: () => void cache.refetchQueries({ type: 'active', predicate: ({ state }) => state.status === 'error' }),
  mayPass: (error) => isUnanswered(error) || isSignedOut(error) || shouldRetryQuery(0, error),
})
