import type { Id, Team, TeamInput } from '~/api/index.ts'
import { useApiMutation, useApiPages, useOperationCaches } from '../core/query/useOperation.ts'
import type { PagedQuerySettings } from '../core/query/settings.ts'
import { invalidateSession, invalidateTeam, invalidateTeamLists, setTeamInCaches } from './teamCaches.ts'

export function useWorkspaceTeams(
  workspaceId: Id,
  query?: { q?: string; page_size?: number },
  settings?: PagedQuerySettings<'listWorkspaceTeams'>,
) {
  return useApiPages('listWorkspaceTeams', { path: { workspace_id: workspaceId }, query }, settings)
}

export function useCreateTeamMutation() {
  const caches = useOperationCaches()
  return useApiMutation('createTeam', {
    onSuccess: (team) => {
      setTeamInCaches(caches, team)
      invalidateTeamLists(caches, team.workspace_id)
      invalidateSession(caches)
    },
  })
}

/** An emptied name or key isn't shown before the service has refused it; without an icon there is none. */
function shownFields({ name, key, accessory, private: isPrivate }: Partial<TeamInput>): Partial<TeamInput> {
  return {
    ...(name && { name }),
    ...(key && { key }),
    ...(accessory !== undefined && { accessory }),
    ...(isPrivate !== undefined && { private: isPrivate }),
  }
}

/** Shows the change at once; a refused one is undone by reading the team again. */
export function useUpdateTeamMutation(team: Team) {
  const caches = useOperationCaches()
  return useApiMutation('updateTeam', {
    onMutate: ({ body }) => setTeamInCaches(caches, team, (cached) => ({ ...cached, ...shownFields(body) })),
    onSuccess: (updated) => {
      setTeamInCaches(caches, team, () => updated)
      invalidateTeamLists(caches, updated.workspace_id)
    },
    onError: () => invalidateTeam(caches, team),
  })
}

export function useDeleteTeamMutation(team: Team) {
  const caches = useOperationCaches()
  return useApiMutation('deleteTeam', {
    onSuccess: () => {
      caches.remove('getTeam', { path: { workspace_id: team.workspace_id, team_id: team.id } })
      invalidateTeamLists(caches, team.workspace_id)
      invalidateSession(caches)
    },
  })
}
