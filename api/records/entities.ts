import type { Accessory, Id, PagedResponse, Timestamp } from './base.ts'
import type { Company, Contact } from './directory.ts'
import type { FileRecord } from './files.ts'
import type { UserSummary } from './people.ts'
import type { Recording } from './recordings.ts'
import type { WorkspaceReference } from './workspaces.ts'

/** The layer that contacts, companies, recordings and files share. An entity has the id of the record it wraps. */

export type EntityKind = 'contact' | 'company' | 'recording' | 'file'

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

export type EntityItem =
  | { type: 'contact'; data: Contact }
  | { type: 'company'; data: Company }
  | { type: 'recording'; data: Recording }
  | { type: 'file'; data: FileRecord }

export interface EntityReference {
  type: 'entity'
  entity_id: Id
}

export type ContextItem =
  | { type: 'entity'; data: { item: EntityItem } }
  | { type: 'inaccessible'; data: EntityReference }

export interface EntityLink {
  linked_entity_id: Id
  target: { type: 'entity'; data: { item: EntityItem } } | { type: 'inaccessible' }
}

/** A related item of a task or project. */
export interface WorkItemContextEntry {
  item: { type: 'entity'; data: EntityItem } | { type: 'inaccessible' }
  target: EntityReference
}

export interface EntityNote {
  /** Markdown. */
  content: string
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

export interface EntitySummary {
  summary_status: ProcessingStatus
  summary: {
    id: Id
    generation_id: Id
    created_at: Timestamp
    summary_sections: { title: string; content: string }[]
    summary_version: number
    feedback: unknown
  } | null
  summary_template: { id: Id; title: string } | null
}

export type SuggestionState = 'open' | 'accepted' | 'dismissed'

export interface Suggestion {
  id: Id
  workspace_id: Id
  entity_id: Id
  suggestion_type: 'task' | 'project' | 'project_update' | 'contact' | 'company'
  state: SuggestionState
  action: 'create' | 'update'
  position: number
  [field: string]: unknown
}

export interface EntitySuggestions {
  task_suggestions: Suggestion[]
  project_suggestions: Suggestion[]
  project_update_suggestions: Suggestion[]
  contact_suggestions: Suggestion[]
  company_suggestions: Suggestion[]
  total: number
  open_total: number
}

/** A level of the library's tree: of a section, below an item, or the one that an item is in. */
export interface EntityTreeQuery {
  section?: LibrarySection
  parent_id?: Id
  siblings_of?: Id
  include_ancestors?: boolean
}

export type EntityUpdate = Partial<Pick<Entity, 'accessory' | 'summary_template_id'>>
