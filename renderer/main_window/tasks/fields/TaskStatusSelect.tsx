import type { Id } from '~/api/index.ts'
import { StatusSelect, type StatusChoiceProps } from './StatusSelect.tsx'
import { useTaskStatusItemsQuery } from '../taskQueries.ts'

export interface TaskStatusSelectProps extends StatusChoiceProps {
  workspaceId: Id
  /** Whose statuses are offered; none as long as it is empty. */
  teamId: Id | ''
}

export function TaskStatusSelect({ workspaceId, teamId, ...choice }: TaskStatusSelectProps) {
  const hasTeam = teamId !== ''
  const { data, isPending } = useTaskStatusItemsQuery(workspaceId, { team_id: teamId }, { enabled: hasTeam })
  return <StatusSelect {...choice} statuses={data} isLoading={hasTeam && isPending} />
}
