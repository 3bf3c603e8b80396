import type { Permission, SavedGrantee } from './access.ts'
import type { Accessory, Id, PagedResponse, Timestamp, WorkspaceReference } from './base.ts'
import type { UserSummary } from './people.ts'

/** The layer that contacts, companies, recordings and files share. An entity has the id of the record it wraps. */

export type EntityKind = 'contact' | 'company' | 'recording' | 'file'

export type ItemLocation = { type: 'workspace' } | { type: 'personal' } | { type: 'parent'; parent_id: Id }

export interface Entity {
  id: Id
  workspace_id: Id
  title: string
  primary_type: EntityKind
  accessory: Accessory | null
  /** The owner. */
  user: Omit<UserSummary, 'email'> | null
  capabilities: { can_update: boolean; can_delete: boolean; can_manage_access: boolean }
  location: ItemLocation
  updated_at: Timestamp
  summary_template_id: Id | null
}

export interface EntityPermissions {
  entity: Entity
  /** The owner is never among them. */
  permissions: Permission<SavedGrantee>[]
}

export interface EntityReference {
  type: 'entity'
  entity_id: Id
}

export type LibrarySection = 'workspace' | 'personal' | 'shared'
/** `none` can't be moved, `workspace` only within the workspace. */
export type MoveScope = 'none' | 'workspace' | 'any'

/** A node of the library: a document or a recording, with what is nested in it. */
export interface LibraryItem {
  id: Id
  kind: 'doc' | 'recording'
  title: string
  accessory: Accessory | null
  has_children: boolean
  updated_at: Timestamp
  location: ItemLocation
  workspace: WorkspaceReference
  capabilities: {
    can_update: boolean
    can_delete: boolean
    can_manage_access: boolean
    move_scope: MoveScope
    /** As a destination it takes items that may only move within the workspace. */
    can_receive_workspace_moves: boolean
  }
}

export interface EntityTreePath {
  section: LibrarySection
  /** From the top of the section down to the direct parent. */
  ancestors: LibraryItem[]
  item: LibraryItem
}

export interface EntityTreePage extends PagedResponse<LibraryItem> {
  section: LibrarySection
  /** Down to the item whose children are listed; empty for a section. */
  breadcrumbs: LibraryItem[]
  /** The item itself, when its siblings were asked for. */
  sibling?: LibraryItem
  /** The first page of each breadcrumb's children by its id, when ancestors were asked for. */
  ancestor_pages?: Record<Id, EntityTreePage>
}

export type ProcessingStatus = 'pending' | 'processing' | 'processed' | 'failed'

/** A level of the library's tree: of a section, below an item, or the one that an item is in. */
export interface EntityTreeQuery {
  section?: LibrarySection
  parent_id?: Id
  siblings_of?: Id
  include_ancestors?: boolean
}

export type EntityUpdate = Partial<Pick<Entity, 'accessory' | 'summary_template_id'>>
