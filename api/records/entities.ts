/*
 * Ties entities to the full records behind them as unions tagged by `type`: checking the tag
 * narrows `data` to the matching record, and an inaccessible item is a variant of its own that
 * brings no record.
 */
import type { Id } from './base.ts'
import type { Company, Contact } from './directory.ts'
import type { EntityReference } from './entity.ts'
import type { FileRecord } from './files.ts'
import type { Recording } from './recordings.ts'

export type EntityItem =
  | { type: 'contact'; data: Contact }
  | { type: 'company'; data: Company }
  | { type: 'recording'; data: Recording }
  | { type: 'file'; data: FileRecord }

export type ContextItem =
  | { type: 'entity'; data: { item: EntityItem } }
  | { type: 'inaccessible'; data: EntityReference }

export interface EntityLink {
  linked_entity_id: Id
  target: { type: 'entity'; data: { item: EntityItem } } | { type: 'inaccessible' }
}

/** A related item of a task or project. */
export interface WorkItemContextEntry {
  /**
   * The record union sits directly in `data` here, not in `data.item` as in the two types above.
   */
  item: { type: 'entity'; data: EntityItem } | { type: 'inaccessible' }
  target: EntityReference
}
