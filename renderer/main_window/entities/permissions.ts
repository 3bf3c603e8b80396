/*
 * Handles permission lists as plain data: it finds, adds, changes, removes and compares grants,
 * and turns them from the form that is read into the form that is sent. granteeKey ties this
 * together, since grants are matched by that key and not by object identity. The helpers that
 * change a list return a new array, so a caller can keep the earlier one as the base for
 * mergePermissions. Restricted access has no grant of its own: it is the absence of a workspace
 * grant and an anyone grant.
 */
import type {
  EntityRole,
  GeneralAccess,
  Grantee,
  GranteeRequest,
  Id,
  Permission,
  PermissionRequest,
  SavedGrantee,
} from '~/api/index.ts'
import { mergeLists } from '../core/edits/mergeLists.ts'

/**
 * The order counts: generalAccessPermissions returns grants in it, and the editor offers its
 * choices in it.
 */
export const GENERAL_ACCESS_LEVELS: readonly GeneralAccess[] = ['restricted', 'workspace', 'anyone']

/** The same for a grantee as it is sent and as it is read. */
export function granteeKey(grantee: Grantee): string {
  // The type prefix keeps a user and a team with the same id apart. The workspace's id is left out
  // of its key, so a list should hold one workspace grant at most.
  switch (grantee.type) {
    case 'user':
      return `user-${'user_id' in grantee ? grantee.user_id : grantee.id}`
    case 'team':
      return `team-${'team_id' in grantee ? grantee.team_id : grantee.id}`
    case 'email':
      return `email-${grantee.email}`
    case 'workspace':
    case 'anyone':
      return grantee.type
    default:
      return grantee satisfies never
  }
}

/** Nothing for someone who was given access directly. */
export const generalAccessOf = ({ type }: Grantee): Exclude<GeneralAccess, 'restricted'> | null =>
  type === 'workspace' || type === 'anyone' ? type : null

export const generalAccessPermissions = <By extends Grantee>(permissions: Permission<By>[]): Permission<By>[] =>
  GENERAL_ACCESS_LEVELS.flatMap((level) => permissions.filter(({ grantee }) => generalAccessOf(grantee) === level))

export const defaultGeneralRole = (level: GeneralAccess): EntityRole => (level === 'workspace' ? 'editor' : 'viewer')

/** Adds the level. The others stay: the workspace and everyone with the link may both have access. */
export function setGeneralAccess<By extends Grantee>(
  permissions: Permission<By>[],
  level: GeneralAccess,
  workspaceId: Id,
): Permission<By | GranteeRequest>[] {
  // 'restricted' takes nothing away here; callers use removePermission for that. A level that is
  // present keeps its role.
  if (level === 'restricted' || permissions.some(({ grantee }) => generalAccessOf(grantee) === level)) {
    return [...permissions]
  }
  const grantee: GranteeRequest =
    level === 'workspace' ? { type: 'workspace', workspace_id: workspaceId } : { type: 'anyone' }
  return [...permissions, { grantee, role: defaultGeneralRole(level) }]
}

/** Whatever their order. */
export function permissionsEqual(a: Permission[], b: Permission[]): boolean {
  // A grantee that is missing from the map yields undefined, which equals no role. The length
  // check catches what only the first list has, provided that keys don't repeat within a list.
  const roles = new Map(a.map(({ grantee, role }) => [granteeKey(grantee), role]))
  return a.length === b.length && b.every(({ grantee, role }) => roles.get(granteeKey(grantee)) === role)
}

export const setPermissionRole = <By extends Grantee>(
  permissions: Permission<By>[],
  key: string,
  role: EntityRole,
): Permission<By>[] =>
  permissions.map((permission) => (granteeKey(permission.grantee) === key ? { ...permission, role } : permission))

export const removePermission = <By extends Grantee>(permissions: Permission<By>[], key: string): Permission<By>[] =>
  permissions.filter(({ grantee }) => granteeKey(grantee) !== key)

function toGranteeRequest(grantee: SavedGrantee): GranteeRequest {
  switch (grantee.type) {
    case 'user':
      return { type: 'user', user_id: grantee.id }
    case 'team':
      return { type: 'team', team_id: grantee.id }
    case 'workspace':
      return { type: 'workspace', workspace_id: grantee.id }
    case 'email':
      return { type: 'email', email: grantee.email }
    case 'anyone':
      return { type: 'anyone' }
    default:
      // A new grantee type without a case fails type checking here.
      return grantee satisfies never
  }
}

export const toPermissionRequests = (permissions: Permission<SavedGrantee>[]): PermissionRequest[] =>
  permissions.map(({ grantee, role }) => ({ grantee: toGranteeRequest(grantee), role }))

/** Brings what was changed in one copy of a list into the list as it has become meanwhile. */
export const mergePermissions = (
  from: PermissionRequest[],
  to: PermissionRequest[],
  current: PermissionRequest[],
): PermissionRequest[] => mergeLists(from, to, current, ({ grantee }) => granteeKey(grantee))
