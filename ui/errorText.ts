import { createContext, use } from 'react'

/** Turns a failure into the text that the user reads. The page's bootstrap gives the one that knows the product's errors. */
export type ErrorText = (error: unknown) => string | undefined

export const ErrorTextContext = createContext<ErrorText>(() => undefined)

export const useErrorText = (): ErrorText => use(ErrorTextContext)

/** What the page's bootstrap knows of all that is being loaded. */
export interface Loading {
  /** Loads again what has failed. */
  retry?: () => void
  /** Whether what has failed may succeed at another time. */
  mayPass: (error: unknown) => boolean
}

export const LoadingContext = createContext<Loading>({ mayPass: () => false })

export const useMayPass = (): Loading['mayPass'] => use(LoadingContext).mayPass
