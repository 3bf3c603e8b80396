/*
 * Hands one `AuthStore` down the tree and renders the readers of its status again when that
 * changes.
 */
import { createContext, useSyncExternalStore, type ReactNode } from 'react'
import type { AuthStatus } from '~/bridge/index.ts'
import { useRequiredContext } from '../useRequiredContext.ts'
import type { AuthStore } from './AuthStore.ts'

const AuthStoreContext = createContext<AuthStore | null>(null)

export function AuthStoreProvider({ store, children }: { store: AuthStore; children: ReactNode }) {
  return <AuthStoreContext value={store}>{children}</AuthStoreContext>
}

export const useAuthStore = () => useRequiredContext(AuthStoreContext, 'useAuthStore', 'an AuthStoreProvider')

export function useAuthStatus(): AuthStatus {
  // Both are called apart from the store, so they must work without `this` and stay the same
  // functions between renders.
  const { subscribe, getStatus } = useAuthStore()
  return useSyncExternalStore(subscribe, getStatus)
}
