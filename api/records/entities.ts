import type { Id, Timestamp } from './base.ts'
import type { Company, Contact } from './directory.ts'
import type { EntityReference, ProcessingStatus } from './entity.ts'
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
  item: { type: 'entity'; data: EntityItem } | { type: 'inaccessible' }
  target: EntityReference
}

export interface EntityNote {
  /** Markdown. */
  content: string
}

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
