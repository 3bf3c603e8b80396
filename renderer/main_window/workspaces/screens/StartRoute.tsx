import { useEffect } from 'react'
import { useQueryClient } from '@tanstack/react-query'
import { Navigate, useLocation, useRouter } from '@tanstack/react-router'
import { useLingui } from '@lingui/react/macro'
import { queries } from '~/api/queries.ts'
import { useDesktopPreferences } from '../../core/desktop/contexts.ts'
import { errorMessage } from '../../core/errors/errorMessage.ts'
import { useApiClient } from '../../core/query/ApiProvider.tsx'
import { useFirstLoad } from '../../core/query/useFirstLoad.ts'
import { openedWorkspace } from '../../core/session/openedWorkspace.ts'
import { WindowErrorState, WindowLoadingState } from '../../core/window/WindowShell.tsx'
import { useWorkspaces } from '../workspaceQueries.ts'

/** Opens the workspace used last, else the first; who has none may join or create one. */
function StartRoute() {
  const { t } = useLingui()
  usePreparedWorkspace()
  const { data: workspaces, failure, retry } = useFirstLoad(useWorkspaces())
  const { lastWorkspaceId } = useDesktopPreferences()
  // A link that the host has just sent is on its way to a screen of its own.
  const staying = useLocation({ select: ({ pathname }) => pathname === '/' })

  if (workspaces && staying) {
    const workspace = workspaces.find(({ id }) => id === lastWorkspaceId) ?? workspaces[0]
    if (!workspace) return <Navigate to="/join" replace />
    return <Navigate to="/$workspace" params={{ workspace: workspace.url_key }} replace />
  }
  if (failure) {
    const description = errorMessage(t, failure)
    return <WindowErrorState title={t`Couldn't load workspaces`} description={description} onRetry={retry} />
  }
  return <WindowLoadingState label={t`Loading workspace`} />
}

/** Asks for the workspace opened last and its first screens while the workspaces are still being read. */
function usePreparedWorkspace(): void {
  const router = useRouter()
  const client = useApiClient()
  const cache = useQueryClient()
  useEffect(() => {
    const workspace_key = openedWorkspace.get()
    if (!workspace_key) return
    void router.preloadRoute({ to: '/$workspace', params: { workspace: workspace_key } })
    void cache.prefetchQuery(queries.getCurrentSession({ client, query: { workspace_key } }))
  }, [router, client, cache])
}

export { StartRoute as component }
