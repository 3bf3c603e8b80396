/*
 * Declares the fields that stored entities share, and the links between them, each of which is a
 * pair of ids within a workspace.
 */
import type { Accessory, Id, ItemLocation, PermissionRequest, Timestamp } from '~/api/records.ts'

export interface EntitiesData {
  entityLinks: { workspace_id: Id; ids: [Id, Id] }[]
}

/** What every entity has, whatever it wraps. */
export interface EntityRow {
  id: Id
  workspace_id: Id
  accessory: Accessory | null
  owner_id: Id
  location: ItemLocation
  permissions: PermissionRequest[]
  created_at: Timestamp
  updated_at: Timestamp
  summary_template_id: Id | null
  /** Markdown. */
  note: string
}
