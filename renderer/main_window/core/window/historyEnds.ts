import { useSyncExternalStore } from 'react'

function subscribe(listener: () => void): () => void {
  navigation.addEventListener('currententrychange', listener)
  return () => navigation.removeEventListener('currententrychange', listener)
}

/** Whether the window's history has anything before and after the page that it shows. */
export function useHistoryEnds(): { canGoBack: boolean; canGoForward: boolean } {
  const canGoBack = useSyncExternalStore(subscribe, () => navigation.canGoBack)
  const canGoForward = useSyncExternalStore(subscribe, () => navigation.canGoForward)
  return { canGoBack, canGoForward }
}
