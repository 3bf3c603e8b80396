import type { Id, Project, ProjectStatus, ProjectUpdate } from '~/api/records.ts'
import type { ProjectRow, ProjectStatusRow, ProjectUpdateRow } from '../data.ts'
import { viewComment } from './comments.ts'
import { statusOf } from './statuses.ts'
import { byId, pick, referToWorkspace, summarizeUser, summarizeUsers, type Viewer } from './viewer.ts'
import { isAdmin, viewTeam } from './workspaces.ts'

export function viewProjectStatus(viewer: Viewer, row: ProjectStatusRow): ProjectStatus {
  const admin = isAdmin(viewer, row.workspace_id)
  return { ...row, capabilities: { can_update: admin, can_delete: admin } }
}

export function viewProjectUpdate(viewer: Viewer, { user_id, comment_id, ...update }: ProjectUpdateRow): ProjectUpdate {
  const comment = byId(viewer.data.projectComments, comment_id)
  return { ...update, user: summarizeUser(viewer, user_id), comment: comment ? viewComment(viewer, comment) : null }
}

export const updatesOf = ({ data }: Viewer, projectId: Id) =>
  data.projectUpdates
    .filter((update) => update.project_id === projectId)
    .toSorted((a, b) => b.created_at.localeCompare(a.created_at))

export function viewProject(viewer: Viewer, row: ProjectRow): Project {
  const { data } = viewer
  const latest = updatesOf(viewer, row.id)[0]
  return {
    ...pick(row, 'id', 'workspace_id', 'name', 'description', 'accessory', 'status_id', 'priority', 'lead_id'),
    ...pick(row, 'start_date', 'end_date', 'created_at', 'updated_at'),
    workspace: referToWorkspace(viewer, row.workspace_id),
    status: statusOf(data.projectStatuses, row.status_id),
    lead: summarizeUser(viewer, row.lead_id),
    members: summarizeUsers(viewer, row.member_user_ids),
    teams: data.teams.filter((team) => row.team_ids.includes(team.id)).map((team) => viewTeam(viewer, team)),
    is_favorite: row.favorite_of.includes(viewer.user.id),
    latest_update: latest ? viewProjectUpdate(viewer, latest) : null,
    capabilities: { can_update: true, can_delete: row.lead_id === viewer.user.id || isAdmin(viewer, row.workspace_id) },
  }
}
