import type { Id } from './base.ts'

export type GeneralAccess = 'restricted' | 'workspace' | 'anyone'
export type EntityRole = 'editor' | 'viewer'

/** Who a grant is for, as it is sent. */
export type GranteeRequest =
  | { type: 'user'; user_id: Id }
  | { type: 'team'; team_id: Id }
  | { type: 'email'; email: string }
  | { type: 'workspace'; workspace_id: Id }
  | { type: 'anyone' }

/** The same as it is read, with the names that show it. */
export type SavedGrantee =
  | { type: 'user'; id: Id; name: string; avatar_url: string | null }
  | { type: 'team'; id: Id; name: string }
  | { type: 'email'; email: string }
  | { type: 'workspace'; id: Id }
  | { type: 'anyone' }

export type Grantee = GranteeRequest | SavedGrantee

export interface Permission<By extends Grantee = Grantee> {
  grantee: By
  role: EntityRole
}
export type PermissionRequest = Permission<GranteeRequest>
