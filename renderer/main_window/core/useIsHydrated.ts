import { useSyncExternalStore } from 'react'

const neverChanges = () => () => {}

/** False only while a first draw made elsewhere is being taken over, when texts that depend on the time would differ. */
export const useIsHydrated = (): boolean =>
  useSyncExternalStore(
    neverChanges,
    () => true,
    () => false,
  )
