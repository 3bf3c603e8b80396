/*
 * Works out what a viewer may do with a recording, file, contact or company. `roleOf` is the core:
 * it combines ownership, the item's own permissions and the role on the item around it, and the
 * visibility and capability functions read their answers from it. Nothing is cached, so each
 * question climbs the chain of parents again. Locations must therefore not form a loop, or the
 * climb wouldn't end.
 */
import type { EntityKind, EntityRole, GeneralAccess, Grantee, Id, MoveScope } from '~/api/records.ts'
import type { CompanyRow, ContactRow, EntityRow, FileRow, RecordingRow, ServiceData } from '../data.ts'
import { isMember } from './workspaces.ts'
import type { Viewer } from './viewer.ts'

export type StoredEntity =
  | { type: 'recording'; row: RecordingRow }
  | { type: 'file'; row: FileRow }
  | { type: 'contact'; row: ContactRow }
  | { type: 'company'; row: CompanyRow }

const LISTS = { recording: 'recordings', file: 'files', contact: 'contacts', company: 'companies' } as const

/**
 * The id alone doesn't tell the kind, so the lists are searched in the order of `LISTS`, and ids
 * have to be unique across all four.
 */
export function findEntity(data: ServiceData, id: Id): StoredEntity | undefined {
  for (const type of Object.keys(LISTS) as EntityKind[]) {
    const row = data[LISTS[type]].find((candidate) => candidate.id === id)
    if (row) return { type, row } as StoredEntity
  }
  return undefined
}

/**
 * An item whose stored parent can't be found is treated like one without a parent.
 */
export const parentOf = (data: ServiceData, { location }: EntityRow): EntityRow | undefined =>
  location.type === 'parent' ? findEntity(data, location.parent_id)?.row : undefined

function isFor(viewer: Viewer, grantee: Grantee, workspaceId: Id): boolean {
  const { data, user } = viewer
  switch (grantee.type) {
    case 'user':
      // A grantee comes in two shapes, with the id under `user_id` or under `id`; teams below have
      // the same two.
      return ('user_id' in grantee ? grantee.user_id : grantee.id) === user.id
    case 'team': {
      const id = 'team_id' in grantee ? grantee.team_id : grantee.id
      return data.teams.some((team) => team.id === id && team.member_ids.includes(user.id))
    }
    case 'email':
      return grantee.email === user.email
    case 'workspace':
      // The grant carries over to whoever is a member of the item's own workspace.
      return isMember(viewer, workspaceId)
    case 'anyone':
      return true
    default:
      // A new kind of grantee fails type checking here until it gets a case.
      return grantee satisfies never
  }
}

/** What the viewer may do with an item; access to an item reaches everything nested in it. */
function roleOf(viewer: Viewer, row: EntityRow): 'owner' | EntityRole | null {
  if (row.owner_id === viewer.user.id) return 'owner'
  const roles: (string | null)[] = row.permissions
    .filter(({ grantee }) => isFor(viewer, grantee, row.workspace_id))
    .map(({ role }) => role)
  const parent = parentOf(viewer.data, row)
  // Owning the item around this one gives 'editor' here, not 'owner'. With a file of someone else
  // inside the viewer's own file, 'owner' is pushed and 'editor' returned, so the viewer can
  // update the inner file but not delete it or manage its access.
  if (parent) roles.push(roleOf(viewer, parent))
  if (roles.includes('owner') || roles.includes('editor')) return 'editor'
  return roles.includes('viewer') ? 'viewer' : null
}

export const canSee = (viewer: Viewer, row: EntityRow) => roleOf(viewer, row) !== null

export function capabilitiesOf(viewer: Viewer, row: EntityRow) {
  const role = roleOf(viewer, row)
  const owner = role === 'owner'
  return { can_update: owner || role === 'editor', can_delete: owner, can_manage_access: owner }
}

export function moveCapabilitiesOf(viewer: Viewer, row: EntityRow) {
  const { can_update, can_delete: owner } = capabilitiesOf(viewer, row)
  // The owner gets 'any', an editor 'workspace' and a mere viewer 'none'.
  const scope: MoveScope = owner ? 'any' : can_update ? 'workspace' : 'none'
  return { move_scope: scope, can_receive_workspace_moves: can_update && isInWorkspace(viewer.data, row) }
}

/** What is nested is open to all who may see the item around it. */
function isInWorkspace(data: ServiceData, row: EntityRow): boolean {
  const parent = parentOf(data, row)
  return accessLevelOf(row) === 'workspace' || (parent !== undefined && isInWorkspace(data, parent))
}

export function accessLevelOf({ permissions }: EntityRow): GeneralAccess {
  const types = permissions.map(({ grantee }) => grantee.type)
  // The widest grant decides: an item shared with both a workspace and anyone is 'anyone'.
  return types.includes('anyone') ? 'anyone' : types.includes('workspace') ? 'workspace' : 'restricted'
}
