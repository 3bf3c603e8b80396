/*
 * Turns what the assistant has done into refreshes of the caches behind contacts, companies,
 * tasks, projects and files. After a tool has ended, its name picks a refresher from a table, and
 * that refresher gets two readers for the call's arguments, which check each value's type before
 * it serves as an id. A tool that isn't in the table refreshes nothing. Written files take a
 * separate path, as they arrive with their whole record.
 */
import type { OperationCaches } from '~/api/caches.ts'
import type { FileRecord, Id, ToolPart } from '~/api/index.ts'
import {
  invalidateCompany,
  invalidateCompanyLists,
  invalidateContact,
  invalidateContactLists,
} from '../../directory/directoryCaches.ts'
import { invalidateFileQueries, replaceFileInChatCaches } from '../../documents/docCaches.ts'
import { invalidateLinkedEntities } from '../../entities/entityCaches.ts'
import { invalidateProject, invalidateProjectLists, invalidateProjectUpdates } from '../../projects/projectCaches.ts'
import { invalidateTask, invalidateTaskLists } from '../../tasks/taskCaches.ts'

/** What the assistant was asked to change, as far as its arguments name it. */
interface ToolArguments {
  /**
   * Undefined when the argument is absent or isn't a string, so a refresher has to cope with a
   * missing id.
   */
  id: (name: string) => Id | undefined
  /**
   * Empty when the argument isn't an array; entries that aren't strings are dropped.
   */
  ids: (name: string) => Id[]
}

type Refresh = (caches: OperationCaches, workspaceId: Id, args: ToolArguments) => void

/** Refreshes the one item that an argument names. */
const refreshItem =
  (name: string, refresh: (caches: OperationCaches, workspaceId: Id, id: Id) => void): Refresh =>
  (caches, workspaceId, { id }) => {
    const itemId = id(name)
    if (itemId) refresh(caches, workspaceId, itemId)
  }

/**
 * The arguments of a creation can't name the new item's id, so the lists are refreshed as a whole,
 * along with the entities that it was linked to from the start.
 */
const refreshCreatedEntity =
  (refreshLists: (caches: OperationCaches, workspaceId: Id) => void): Refresh =>
  (caches, workspaceId, { ids }) => {
    refreshLists(caches, workspaceId)
    invalidateLinkedEntities(caches, workspaceId, ids('linked_entity_ids'))
  }

/**
 * Covers both ends of a link. The empty array stands in for a missing entity_id and vanishes in
 * `flat`: with links a and b the result is [a, b], and with entity_id c it is [c, a, b].
 */
const refreshLinks: Refresh = (caches, workspaceId, { id, ids }) =>
  invalidateLinkedEntities(caches, workspaceId, [id('entity_id') ?? [], ids('linked_entity_ids')].flat())

/** What a tool of the assistant changes, by the tool's name. */
const TOOL_CACHE_REFRESH = new Map<string, Refresh>(
  Object.entries({
    create_contact: refreshCreatedEntity(invalidateContactLists),
    update_contact: refreshItem('contact_id', invalidateContact),
    create_company: refreshCreatedEntity(invalidateCompanyLists),
    update_company: refreshItem('company_id', invalidateCompany),
    add_entity_links: refreshLinks,
    remove_entity_links: refreshLinks,
    create_task: invalidateTaskLists,
    update_task: refreshItem('task_id', invalidateTask),
    delete_task: refreshItem('task_id', invalidateTask),
    create_project: invalidateProjectLists,
    update_project: refreshItem('project_id', invalidateProject),
    delete_project: refreshItem('project_id', invalidateProject),
    set_project_favorite: refreshItem('project_id', invalidateProject),
    create_project_update: refreshItem('project_id', (caches, workspaceId, projectId) => {
      invalidateProjectUpdates(caches, workspaceId, projectId)
      invalidateProject(caches, workspaceId, projectId)
    }),
  }),
)

const isText = (value: unknown): value is string => typeof value === 'string'

/** A tool of the assistant has ended: shows in the rest of the app what it has changed. */
export function refreshAfterTool(caches: OperationCaches, workspaceId: Id, { call, result }: ToolPart): void {
  // A call without a result, or with one that isn't completed, leaves the caches alone.
  if (call.type !== 'function' || result?.status !== 'completed') return
  const args: Record<string, unknown> = call.args ?? {}
  TOOL_CACHE_REFRESH.get(call.name)?.(caches, workspaceId, {
    // The array around the value lets `find` apply the type guard: 'x' comes back as it is, 42 as
    // undefined.
    id: (name) => [args[name]].find(isText),
    ids: (name) => (Array.isArray(args[name]) ? args[name].filter(isText) : []),
  })
}

export function refreshAfterFileWritten(caches: OperationCaches, file: FileRecord): void {
  replaceFileInChatCaches(caches, file, file)
  invalidateFileQueries(caches, file)
}
