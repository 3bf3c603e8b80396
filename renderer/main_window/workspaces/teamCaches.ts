import type { Id, Team } from '~/api/index.ts'
import type { CacheUpdates, OperationCaches } from '~/api/caches.ts'

/** Keeps every screen that shows teams in step. Tasks and projects have copies of their own. */

/** Nothing uncached is created. */
export function setTeamInCaches(caches: CacheUpdates, team: Team, change: (cached: Team) => Team = () => team): void {
  const path = { workspace_id: team.workspace_id }
  const changed = (cached: Team) => (cached.id === team.id ? change(cached) : cached)
  caches.update('getTeam', { path: { ...path, team_id: team.id } }, change)
  caches.updateItems('listWorkspaceTeams', { path }, changed)
  caches.update('getCurrentSession', {}, (session) =>
    session.teams?.some(({ id }) => id === team.id) ? { ...session, teams: session.teams.map(changed) } : undefined,
  )
}

export const invalidateTeamLists = (caches: OperationCaches, workspace_id: Id): void =>
  caches.invalidate(['listWorkspaceTeams'], { path: { workspace_id } })

export const invalidateSession = (caches: OperationCaches): void => caches.invalidate(['getCurrentSession'], {})
