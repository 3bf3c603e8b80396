/*
 * Holds the scales and states that work records share, with the shape of a change to their links.
 * That change names additions and removals separately, and each of its lists may be left out.
 */
import type { AttachmentInput } from './attachments.ts'
import type { Id } from './base.ts'
import type { EntityReference } from './entity.ts'

export type StatusCategory = 'backlog' | 'unstarted' | 'started' | 'completed' | 'canceled'
export type Priority = 'urgent' | 'high' | 'medium' | 'low' | 'none'
export type ProjectHealth = 'on_track' | 'at_risk' | 'off_track'

/** A status as the items that have it carry it. */
export interface Status {
  id: Id
  name: string
  category: StatusCategory
}

export interface ContextChange {
  linking_attachments?: AttachmentInput[]
  unlinking_attachment_ids?: Id[]
  linking_context?: EntityReference[]
  unlinking_context?: EntityReference[]
}
