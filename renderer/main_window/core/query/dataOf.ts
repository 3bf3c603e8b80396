import type { UseQueryResult } from '@tanstack/react-query'

/** The data of a read, which may still be on its way: quick hands have filled in a form by then. */
export const dataOf = async <Data>(read: UseQueryResult<Data>): Promise<Data> =>
  read.data ?? (await read.refetch({ throwOnError: true, cancelRefetch: false })).data!
