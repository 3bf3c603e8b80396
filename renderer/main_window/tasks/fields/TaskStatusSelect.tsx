/*
 * Loads the statuses of a team for StatusSelect and passes the other props through.
 */
import type { Id } from '~/api/index.ts'
import { FOLLOWED } from '../../core/query/lostAccess.ts'
import { StatusSelect, type StatusChoiceProps } from './StatusSelect.tsx'
import { useTaskStatusItemsQuery } from '../taskQueries.ts'

export interface TaskStatusSelectProps extends StatusChoiceProps {
  workspaceId: Id
  /** Whose statuses are offered; none as long as it is empty. */
  teamId: Id | ''
}

export function TaskStatusSelect({ workspaceId, teamId, ...choice }: TaskStatusSelectProps) {
  const hasTeam = teamId !== ''
  const settings = { ...FOLLOWED, staleTime: 0, enabled: hasTeam }
  const { data, isPending } = useTaskStatusItemsQuery(workspaceId, { team_id: teamId }, settings)
  // A query that is disabled and has no data still counts as pending, so without `hasTeam` the
  // select would seem to load forever when there is no team.
  return <StatusSelect {...choice} statuses={data} isLoading={hasTeam && isPending} />
}
