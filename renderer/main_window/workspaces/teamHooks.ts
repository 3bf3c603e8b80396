/*
 * Reads a workspace's teams and creates, updates and deletes them, keeping the caches in step.
 * After a success each mutation changes or removes the cached copies it can name, then invalidates
 * the lists whose contents may differ.
 */
import { api, type Id, type Team } from '~/api/index.ts'
import { useApiMutation, useApiPages, useOperationCaches } from '../core/query/useOperation.ts'
import type { PagedQuerySettings } from '../core/query/settings.ts'
import { useSendOnce } from '../core/query/useSendOnce.ts'
import { withGivenFields } from '../core/query/withGivenFields.ts'
import { invalidateSession, invalidateTeamLists, setTeamInCaches } from './teamCaches.ts'

export function useWorkspaceTeams(
  workspaceId: Id,
  query?: { q?: string; page_size?: number },
  settings?: PagedQuerySettings<'listWorkspaceTeams'>,
) {
  return useApiPages('listWorkspaceTeams', { path: { workspace_id: workspaceId }, query }, settings)
}

export function useCreateTeamMutation() {
  const caches = useOperationCaches()
  return useSendOnce('createTeam', {
    // Looks for teams by the name being sent, which CreateTeamForm has already trimmed.
    async readNewest({ path, body }, options) {
      return (await api.listWorkspaceTeams({ ...options, path, query: { q: body.name } })).data.items
    },
    onSuccess: (team) => {
      // This only changes copies that are already cached. A new team gets into the lists and the
      // session through the two invalidations that follow.
      setTeamInCaches(caches, team)
      invalidateTeamLists(caches, team.workspace_id)
      invalidateSession(caches)
    },
  })
}

export function useUpdateTeamMutation(team: Team) {
  const caches = useOperationCaches()
  return useApiMutation('updateTeam', {
    // Lays the sent fields over each cached copy before the service has answered.
    showEarly: (early, { body }) => setTeamInCaches(early, team, (cached) => withGivenFields(cached, body)),
    onSuccess: (updated) => {
      // The service's answer replaces the early copy whole. The session needs no invalidation, as
      // its copy is set here too.
      setTeamInCaches(caches, team, () => updated)
      invalidateTeamLists(caches, updated.workspace_id)
    },
  })
}

export function useDeleteTeamMutation(team: Team) {
  const caches = useOperationCaches()
  return useApiMutation('deleteTeam', {
    onSuccess: () => {
      // Removed rather than invalidated, since there is no team left to read again.
      caches.remove('getTeam', { path: { workspace_id: team.workspace_id, team_id: team.id } })
      invalidateTeamLists(caches, team.workspace_id)
      invalidateSession(caches)
    },
  })
}
