import { useState } from 'react'
import type { UseQueryResult } from '@tanstack/react-query'

/**
 * For a read without which there is nothing to show. Its failure stays in view while the read is tried again, until
 * there is an answer.
 */
export function useFirstLoad<Data>({ data, error, isFetching, refetch }: UseQueryResult<Data>) {
  const [failure, setFailure] = useState<Error | null>(null)
  if (error && error !== failure) setFailure(error)
  return {
    data,
    isFetching,
    failure: data === undefined ? failure : null,
    retry: () => void refetch({ cancelRefetch: false }),
  }
}
