import { useAnalytics } from '../analytics/useAnalytics.ts'
import { useAuthStore } from './context.tsx'

/** Signs the user out. Their session ends in the analytics first, while these still know whose it was. */
export function useLogOut(): () => Promise<void> {
  const analytics = useAnalytics()
  const authStore = useAuthStore()
  return () => {
    analytics.signOut()
    return authStore.signOut()
  }
}
