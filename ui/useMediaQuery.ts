import { useCallback, useSyncExternalStore } from 'react'
import { windowWidths } from './tokens.stylex'

/** Whether a media query matches now, such as `(min-width: 1024px)`. */
export function useMediaQuery(query: string): boolean {
  const subscribe = useCallback(
    (listener: () => void) => {
      const list = matchMedia(query)
      list.addEventListener('change', listener)
      return () => list.removeEventListener('change', listener)
    },
    [query],
  )
  return useSyncExternalStore(subscribe, () => matchMedia(query).matches)
}

/** Whether the window has room for the sidebar beside the page. */
export const useWideWindow = () => useMediaQuery(windowWidths.from1024.replace('@media ', ''))
