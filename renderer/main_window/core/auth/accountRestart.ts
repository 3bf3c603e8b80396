import { createContext, useEffect, useEffectEvent, useReducer, useRef, useState } from 'react'
import { useQueryClient } from '@tanstack/react-query'
import type { CurrentSession } from '~/api/index.ts'
import { buildQueryKey } from '~/api/queries.ts'
import { useApiClient } from '../query/ApiProvider.tsx'
import { getOperationName } from '../query/queryClient.ts'
import { openedWorkspace } from '../session/openedWorkspace.ts'
import { useRequiredContext } from '../useRequiredContext.ts'
import { useAuthStore } from './context.tsx'
import { UserMemory } from './userMemory.ts'

export const RestartAccountContext = createContext<(() => void) | null>(null)

/** Forgets all that the page has read, and builds the routed screens anew. */
export const useRestartAccount = () => useRequiredContext(RestartAccountContext, 'useRestartAccount', 'a RootAuthGate')

/**
 * Keeps one account's data from the next: the cache is emptied whenever the sign-in status changes, and the screens
 * start afresh when a session turns out to be another user's, who may have signed in from another window. `account`
 * changes with each restart.
 */
export function useAccountRestart(): { account: number; restartAccount: () => void; memory: UserMemory | undefined } {
  const queryClient = useQueryClient()
  const authStore = useAuthStore()
  const client = useApiClient()
  const [account, countRestart] = useReducer((count: number) => count + 1, 0)
  const userId = useRef<string>(undefined)
  const [memory] = useState(() => new UserMemory())
  const [isOpen, setOpen] = useState(false)

  /** At sign-in too: an answer to the previous user's request may have come in the meantime. */
  function forget() {
    userId.current = undefined
    memory.leave()
    queryClient.clear()
  }
  function restartAccount() {
    forget()
    countRestart()
  }

  useEffect(() => {
    const end = Promise.withResolvers<void>()
    // Without the texts of earlier pages one can work all the same.
    void memory.open(end.promise).finally(() => setOpen(true))
    window.addEventListener('pagehide', memory.handOver)
    return () => {
      end.resolve()
      window.removeEventListener('pagehide', memory.handOver)
      memory.stopStoring()
      memory.leave()
    }
  }, [memory])

  const onStatusChange = useEffectEvent(forget)
  const onSession = useEffectEvent(({ user }: CurrentSession) => {
    if (userId.current !== undefined && userId.current !== user.id) restartAccount()
    else userId.current = user.id
    memory.belongTo(user.id)
  })
  useEffect(
    () =>
      authStore.subscribe(() => {
        if (authStore.getStatus() === 'signedOut') {
          openedWorkspace.forget()
          if (authStore.isSigningOut) memory.clearStore()
        }
        onStatusChange()
      }),
    [authStore, memory],
  )
  useEffect(
    () =>
      authStore.subscribeSwitch(
        () => void queryClient.invalidateQueries({ queryKey: buildQueryKey('getCurrentSession', { client }) }),
      ),
    [authStore, client, queryClient],
  )
  useEffect(
    () =>
      queryClient.getQueryCache().subscribe((event) => {
        const answered = event.type === 'updated' && event.action.type === 'success'
        if (answered && getOperationName(event.query.queryKey) === 'getCurrentSession')
          onSession(event.query.state.data)
      }),
    [queryClient],
  )

  return { account, restartAccount, memory: isOpen ? memory : undefined }
}
