import type { GeneralAccess } from './access.ts'
import type { Accessory, Id, Timestamp, WorkspaceReference } from './base.ts'
import type { EntityTreePath, MoveScope } from './entity.ts'

export interface FileRecord {
  id: Id
  workspace_id: Id
  workspace: WorkspaceReference
  /** May be empty. */
  title: string
  kind: 'doc'
  accessory: Accessory | null
  revision: number
  updated_at: Timestamp
  general_access: GeneralAccess
  capabilities: {
    can_update: boolean
    can_delete: boolean
    can_manage_access: boolean
    move_scope: MoveScope
    can_receive_workspace_moves: boolean
  }
  tree_path: EntityTreePath
}
