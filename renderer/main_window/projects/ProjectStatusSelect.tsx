/*
 * Feeds the general status select with the project statuses of one workspace.
 */
import type { Id } from '~/api/index.ts'
import { FOLLOWED } from '../core/query/lostAccess.ts'
import { StatusSelect, type StatusChoiceProps } from '../tasks/fields/StatusSelect.tsx'
import { useProjectStatusesQuery } from './projectQueries.ts'

export interface ProjectStatusSelectProps extends StatusChoiceProps {
  workspaceId: Id
}

export function ProjectStatusSelect({ workspaceId, ...choice }: ProjectStatusSelectProps) {
  // staleTime comes after the spread, so 0 wins over one in FOLLOWED.
  const { data, isPending } = useProjectStatusesQuery(workspaceId, { ...FOLLOWED, staleTime: 0 })
  return <StatusSelect {...choice} statuses={data} isLoading={isPending} />
}
