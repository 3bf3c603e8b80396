import type { Id, Priority, ReportFilter } from '~/api/index.ts'

/** Which tasks a card tells of: all where none is given. */
export interface ReportFilterProps {
  teamId?: Id
  projectId?: Id
  /** An empty text stands for unassigned tasks. */
  assigneeId?: Id
  priority?: Priority
  statusId?: Id
}

export const toReportFilter = (props: ReportFilterProps): ReportFilter => ({
  team_id: props.teamId,
  project_id: props.projectId,
  assignee_id: props.assigneeId,
  priority: props.priority,
  status_id: props.statusId,
})
