import type { Id, Team, User, Workspace } from '~/api/records.ts'

/** What differs from user to user (capabilities, favourites) isn't stored but worked out for each answer. */
export type WorkspaceRow = Omit<Workspace, 'capabilities' | 'member_count'> & { deleted?: boolean }

export interface MemberRow {
  id: Id
  workspace_id: Id
  user_id: Id
  is_admin: boolean
}

export type TeamRow = Omit<Team, 'capabilities'> & { member_ids: Id[] }

/** Everything that the service knows, as plain records that refer to each other by id. */
export interface ServiceData {
  /** The demo accounts' password. */
  password: string
  users: User[]
  workspaces: WorkspaceRow[]
  members: MemberRow[]
  teams: TeamRow[]
}
