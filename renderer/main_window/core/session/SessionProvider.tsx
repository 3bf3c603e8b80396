import { useEffect, useMemo, useRef, useState, type ReactNode } from 'react'
import { useQueryClient } from '@tanstack/react-query'
import { useNavigate } from '@tanstack/react-router'
import { useLingui } from '@lingui/react/macro'
import type { CurrentSession, Workspace } from '~/api/index.ts'
import { buildQueryKey } from '~/api/queries.ts'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { useAnalytics } from '../analytics/useAnalytics.ts'
import { useDesktopPreferencesStore } from '../desktop/contexts.ts'
import { errorMessage } from '../errors/errorMessage.ts'
import { useLanguage } from '../locale/locale.ts'
import { useApiClient } from '../query/ApiProvider.tsx'
import { useFirstLoad } from '../query/useFirstLoad.ts'
import { WindowErrorState, WindowLoadingState } from '../window/WindowShell.tsx'
import { useCurrentSession } from './currentUser.ts'
import { openedWorkspace } from './openedWorkspace.ts'
import { SessionContext } from './session.ts'
import { useSyncUserTimezone } from './userTimezone.ts'

interface SessionProviderProps {
  workspaceKey: string
  /** Whether this is where the user works: the workspace is opened next time, and records what meetings come. */
  remembered: boolean
  children: ReactNode
}

/** Loads the session of a workspace and gives it to everything inside. */
export function SessionProvider({ workspaceKey, remembered, children }: SessionProviderProps) {
  const { t } = useLingui()
  const { data: session, failure, retry, isFetching } = useFirstLoad(useCurrentSession({ workspace_key: workspaceKey }))
  useSyncUserTimezone(session?.user)
  useKnownSession(session)
  useRememberedWorkspace(remembered ? session?.workspace : null)
  const last = useLastSession(session)
  // The windows around a recording are of no use elsewhere, and one may be all that ends a capture.
  const current = remembered ? session : (last ?? session)
  // The whole workspace reads it, and has nothing to draw when the same session was read again.
  const value = useMemo(() => current && { session: current }, [current])

  if (value?.session.workspace) return <SessionContext value={value}>{children}</SessionContext>
  // An answer from the cache may be older than the invitation that brought the user here.
  if (session && !isFetching) {
    return <LeaveWorkspace name={last?.workspace?.url_key === workspaceKey ? last.workspace.name : undefined} />
  }
  if (failure) {
    const description = errorMessage(t, failure)
    return <WindowErrorState title={t`Couldn't load workspace`} description={description} onRetry={retry} />
  }
  return <WindowLoadingState label={t`Loading workspace`} />
}

/** The last one that had a workspace. */
function useLastSession(session: CurrentSession | undefined): CurrentSession | undefined {
  const [last, setLast] = useState<CurrentSession>()
  if (session?.workspace && session !== last) setLast(session)
  return last
}

/** Tells analytics who works where. */
function useKnownSession(session: CurrentSession | undefined): void {
  const analytics = useAnalytics()
  const language = useLanguage()
  const user = session?.user
  const workspaceId = session?.workspace?.id

  useEffect(() => {
    if (user) analytics.identify(user, language)
  }, [analytics, user, language])

  useEffect(() => {
    if (workspaceId) analytics.setWorkspace(workspaceId)
  }, [analytics, workspaceId])
}

/** Tells the host which workspace the user is in, also when he comes back to it from another window. */
function useRememberedWorkspace(workspace: Workspace | null | undefined): void {
  const preferences = useDesktopPreferencesStore()
  const workspaceId = workspace?.id
  const workspaceKey = workspace?.url_key

  useEffect(() => {
    if (workspaceKey) openedWorkspace.set(workspaceKey)
  }, [workspaceKey])

  useEffect(() => {
    if (!workspaceId) return
    const remember = () => void preferences.setLastWorkspaceId(workspaceId)
    // Also when it is the same: who has only just joined it has no notifications before.
    remember()
    const returned = () => {
      if (preferences.getSnapshot().lastWorkspaceId !== workspaceId) remember()
    }
    window.addEventListener('focus', returned)
    return () => window.removeEventListener('focus', returned)
  }, [preferences, workspaceId])
}

/** The key names no workspace that the user may open, or not any more: the start screen chooses another. */
function LeaveWorkspace({ name: workspaceName }: { name?: string }) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const isTold = useRef(false)
  const navigate = useNavigate()
  const cache = useQueryClient()
  const client = useApiClient()

  useEffect(() => {
    // The cached list may still hold the workspace, and the start screen would come straight back.
    cache.removeQueries({ queryKey: buildQueryKey('listWorkspaces', { client }) })
    void navigate({ to: '/', replace: true })
    if (!workspaceName || isTold.current) return
    isTold.current = true
    toasts.add({ title: t`You no longer have access to ${workspaceName}` })
  }, [cache, client, navigate, toasts, t, workspaceName])
  return null
}
