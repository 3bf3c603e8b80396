import { createContext, use } from 'react'

/** Turns a failure into the text that the user reads. The page's bootstrap gives the one that knows the product's errors. */
export type ErrorText = (error: unknown) => string | undefined

export const ErrorTextContext = createContext<ErrorText>(() => undefined)

export const useErrorText = (): ErrorText => use(ErrorTextContext)

/** Gives a way to load again what has failed, where another try may help. The page's bootstrap knows what was being loaded. */
export type FindRetry = (error: unknown) => (() => void) | undefined

export const RetryContext = createContext<FindRetry>(() => undefined)

/** Whether what has failed may succeed at another time. */
export function useMayPass(): (error: unknown) => boolean {
  const findRetry = use(RetryContext)
  return (error) => findRetry(error) !== undefined
}
