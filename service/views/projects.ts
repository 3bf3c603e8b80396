/*
 * Shapes projects, their statuses and their updates for one viewer. A project is put together from
 * its row, the teams and people it names, and its newest update, which in turn brings its comment.
 * Who may change a project depends on who works on it, while its statuses are left to the
 * workspace's admins.
 */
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

/**
 * An update whose comment is missing is still shown, with null in its place.
 */
export function viewProjectUpdate(viewer: Viewer, { user_id, comment_id, ...update }: ProjectUpdateRow): ProjectUpdate {
  const comment = byId(viewer.data.projectComments, comment_id)
  return { ...update, user: summarizeUser(viewer, user_id), comment: comment ? viewComment(viewer, comment) : null }
}

/**
 * Newest first, which `viewProject` relies on when it takes the first one as the latest.
 * `toSorted` leaves the stored list alone.
 */
export const updatesOf = ({ data }: Viewer, projectId: Id) =>
  data.projectUpdates
    .filter((update) => update.project_id === projectId)
    .toSorted((a, b) => b.created_at.localeCompare(a.created_at))

/** Whoever works on it, in its teams too, and the admins may change a project. */
function canUpdate(viewer: Viewer, { workspace_id, lead_id, member_user_ids, team_ids }: ProjectRow): boolean {
  const { data, user } = viewer
  const teams = data.teams.filter(({ id }) => team_ids.includes(id))
  // The members of the project's teams count like people added one by one, so leaving a team can
  // take the right away.
  const people = [lead_id, ...member_user_ids, ...teams.flatMap(({ member_ids }) => member_ids)]
  return people.includes(user.id) || isAdmin(viewer, workspace_id)
}

export function viewProject(viewer: Viewer, row: ProjectRow): Project {
  const { data } = viewer
  // Undefined for a project without updates, which becomes null in the result.
  const latest = updatesOf(viewer, row.id)[0]
  // Fields are picked by name, so a new one in the row stays out until it is added here.
  // `favorite_of` lists users, and the viewer learns only whether they are among them. Deleting is
  // narrower than updating: a plain member or someone from one of the teams may update, but only
  // the lead and admins may delete.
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
    capabilities: {
      can_update: canUpdate(viewer, row),
      can_delete: row.lead_id === viewer.user.id || isAdmin(viewer, row.workspace_id),
    },
  }
}
