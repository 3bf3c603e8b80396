import type { InfiniteData, UseInfiniteQueryOptions, UseMutationOptions, UseQueryOptions } from '@tanstack/react-query'
import type { AnswerOf, OperationId, operations } from '~/api/index.ts'
import type { mutations } from '~/api/queries.ts'

type Answer<Id extends OperationId> = AnswerOf<(typeof operations)[Id]>

/** What a caller may lay over an operation's read: whether it runs, how long it stays fresh, how often it is repeated. */
export type QuerySettings<Id extends OperationId> = Omit<
  UseQueryOptions<Answer<Id>>,
  'queryKey' | 'queryFn' | 'select' | 'initialData'
>

export type PagedQuerySettings<Id extends OperationId> = Omit<
  UseInfiniteQueryOptions<Answer<Id>, Error, InfiniteData<Answer<Id>>>,
  'queryKey' | 'queryFn' | 'select' | 'initialData' | 'initialPageParam' | 'getNextPageParam' | 'getPreviousPageParam'
>

type Mutate<Id extends keyof typeof mutations> = ReturnType<(typeof mutations)[Id]>['mutationFn']

export type MutationSettings<Id extends keyof typeof mutations> = Omit<
  UseMutationOptions<Answer<Id>, Error, Parameters<Mutate<Id>>[0]>,
  'mutationKey' | 'mutationFn'
>
