import type { Id, Team, TeamInput } from '~/api/index.ts'
import { useApiMutation, useApiPages } from '../core/query/useOperation.ts'
import type { PagedQuerySettings } from '../core/query/settings.ts'
import { useTeamCaches } from './teamCaches.ts'

export function useWorkspaceTeams(
  workspaceId: Id,
  query?: { q?: string; page_size?: number },
  settings?: PagedQuerySettings<'listWorkspaceTeams'>,
) {
  return useApiPages('listWorkspaceTeams', { path: { workspace_id: workspaceId }, query }, settings)
}

export function useCreateTeamMutation() {
  const caches = useTeamCaches()
  return useApiMutation('createTeam', {
    onSuccess: (team) => {
      caches.setTeamInCaches(team)
      caches.invalidateTeamLists(team.workspace_id)
      caches.invalidateSession()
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
  const caches = useTeamCaches()
  return useApiMutation('updateTeam', {
    onMutate: ({ body }) => caches.setTeamInCaches(team, (cached) => ({ ...cached, ...shownFields(body) })),
    onSuccess: (updated) => {
      caches.setTeamInCaches(team, () => updated)
      caches.invalidateTeamLists(updated.workspace_id)
    },
    onError: () => caches.invalidateTeam(team),
  })
}

export function useDeleteTeamMutation(team: Team) {
  const caches = useTeamCaches()
  return useApiMutation('deleteTeam', { onSuccess: () => caches.removeTeam(team) })
}
