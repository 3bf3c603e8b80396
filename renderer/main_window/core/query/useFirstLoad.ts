import type { UseQueryResult } from '@tanstack/react-query'

/** For a read without which there is nothing to show. */
export const useFirstLoad = <Data>({ data, error, isFetching, refetch }: UseQueryResult<Data>) => ({
  data,
  isFetching,
  failure: data === undefined ? error : null,
  retry: () => void refetch({ cancelRefetch: false }),
})
