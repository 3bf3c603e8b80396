/*
 * Merges the tables of the separate areas into one flat object, from which the types of all its
 * entries are derived. The spreads share one namespace: if two tables used the same id, the later
 * spread would replace the earlier entry, so an id must be unique across all of them.
 */
import { accountOperations } from './operations/account.ts'
import { attachmentsOperations } from './operations/attachments.ts'
import { chatOperations } from './operations/chat.ts'
import { directoryOperations } from './operations/directory.ts'
import { entitiesOperations } from './operations/entities.ts'
import { filesOperations } from './operations/files.ts'
import { integrationsOperations } from './operations/integrations.ts'
import { intelligenceOperations } from './operations/intelligence.ts'
import { liveOperations } from './operations/live.ts'
import { notificationsOperations } from './operations/notifications.ts'
import { projectsOperations } from './operations/projects.ts'
import { recordingsOperations } from './operations/recordings.ts'
import { schedulingOperations } from './operations/scheduling.ts'
import { searchOperations } from './operations/search.ts'
import { tasksOperations } from './operations/tasks.ts'
import { workspacesOperations } from './operations/workspaces.ts'

/**
 * Every operation of the service, once. The id names its endpoint function and stands in every cache key, and the
 * types of its parameters and answer follow from its entry.
 */
export const operations = {
  ...accountOperations,
  ...attachmentsOperations,
  ...chatOperations,
  ...directoryOperations,
  ...entitiesOperations,
  ...filesOperations,
  ...integrationsOperations,
  ...intelligenceOperations,
  ...liveOperations,
  ...notificationsOperations,
  ...projectsOperations,
  ...recordingsOperations,
  ...schedulingOperations,
  ...searchOperations,
  ...tasksOperations,
  ...workspacesOperations,
} as const

/**
 * Taken from the value, so each entry keeps its own kind, literal path and body type. An
 * annotation such as a plain record of `Operation` would widen them.
 */
export type Operations = typeof operations
/**
 * The union of all ids; it grows with each entry added to a table.
 */
export type OperationId = keyof Operations
