import { useQueryClient, type QueryClient } from '@tanstack/react-query'
import type { ApiClient, Id, Team } from '~/api/index.ts'
import { operationCaches } from '~/api/caches.ts'
import { useApiClient } from '../core/query/ApiProvider.tsx'

type Change = (team: Team) => Team

/** Keeps every screen that shows teams in step. Tasks and projects have copies of their own. */
export function teamCaches(client: ApiClient, cache: QueryClient) {
  const caches = operationCaches(client, cache)

  const invalidateTeamLists = (workspace_id: Id) =>
    caches.invalidate(['listWorkspaceTeams'], { path: { workspace_id } })
  const invalidateSession = () => caches.invalidate(['getCurrentSession'], {})

  return {
    invalidateTeamLists,
    invalidateSession,

    /** Nothing uncached is created. */
    setTeamInCaches(team: Team, change: Change = () => team): void {
      const path = { workspace_id: team.workspace_id }
      const changed = (cached: Team) => (cached.id === team.id ? change(cached) : cached)
      caches.update('getTeam', { path: { ...path, team_id: team.id } }, change)
      caches.updateItems('listWorkspaceTeams', { path }, changed)
      caches.update('getCurrentSession', {}, (session) =>
        session.teams?.some(({ id }) => id === team.id) ? { ...session, teams: session.teams.map(changed) } : session,
      )
    },

    invalidateTeam({ workspace_id, id }: Team): void {
      caches.invalidate(['getTeam'], { path: { workspace_id, team_id: id } })
      invalidateTeamLists(workspace_id)
      invalidateSession()
    },

    removeTeam({ workspace_id, id }: Team): void {
      caches.remove('getTeam', { path: { workspace_id, team_id: id } })
      invalidateTeamLists(workspace_id)
      invalidateSession()
    },
  }
}

export const useTeamCaches = () => teamCaches(useApiClient(), useQueryClient())
