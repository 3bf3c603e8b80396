import { useEffect, useMemo, type ReactNode } from 'react'
import { useQueryClient } from '@tanstack/react-query'
import { useNavigate } from '@tanstack/react-router'
import { useLingui } from '@lingui/react/macro'
import type { CurrentSession } from '~/api/index.ts'
import { buildQueryKey } from '~/api/queries.ts'
import { useAnalytics } from '../analytics/useAnalytics.ts'
import { useDesktopPreferencesStore } from '../desktop/contexts.ts'
import { errorMessage } from '../errors/errorMessage.ts'
import { useLanguage } from '../locale/locale.ts'
import { useApiClient } from '../query/ApiProvider.tsx'
import { useFirstLoad } from '../query/useFirstLoad.ts'
import { WindowErrorState, WindowLoadingState } from '../window/WindowShell.tsx'
import { useCurrentSession } from './currentUser.ts'
import { SessionContext } from './session.ts'
import { useSyncUserTimezone } from './userTimezone.ts'

/** Loads the session of a workspace and gives it to everything inside. */
export function SessionProvider({ workspaceKey, children }: { workspaceKey: string; children: ReactNode }) {
  const { t } = useLingui()
  const { data: session, failure, retry, isFetching } = useFirstLoad(useCurrentSession({ workspace_key: workspaceKey }))
  useSyncUserTimezone(session?.user)
  useKnownSession(session)
  // The whole workspace reads it, and has nothing to draw when the same session was read again.
  const value = useMemo(() => session && { session }, [session])

  if (value?.session.workspace) return <SessionContext value={value}>{children}</SessionContext>
  // An answer from the cache may be older than the invitation that brought the user here.
  if (session && !isFetching) return <LeaveWorkspace />
  if (failure) {
    const description = errorMessage(t, failure)
    return <WindowErrorState title={t`Couldn't load workspace`} description={description} onRetry={retry} />
  }
  return <WindowLoadingState label={t`Loading workspace`} />
}

/** Tells analytics who works where, and the host which workspace to open next time. */
function useKnownSession(session: CurrentSession | undefined): void {
  const analytics = useAnalytics()
  const preferences = useDesktopPreferencesStore()
  const language = useLanguage()
  const user = session?.user
  const workspaceId = session?.workspace?.id

  useEffect(() => {
    if (user) analytics.identify(user, language)
  }, [analytics, user, language])

  useEffect(() => {
    if (!workspaceId) return
    analytics.setWorkspace(workspaceId)
    // The host would write it down and tell every window again.
    if (preferences.getSnapshot().lastWorkspaceId !== workspaceId) void preferences.setLastWorkspaceId(workspaceId)
  }, [analytics, preferences, workspaceId])
}

/** The key names no workspace that the user may open: the start screen chooses another. */
function LeaveWorkspace() {
  const navigate = useNavigate()
  const cache = useQueryClient()
  const client = useApiClient()

  useEffect(() => {
    // The cached list may still hold the workspace, and the start screen would come straight back.
    cache.removeQueries({ queryKey: buildQueryKey('listWorkspaces', { client }) })
    void navigate({ to: '/', replace: true })
  }, [cache, client, navigate])
  return null
}
