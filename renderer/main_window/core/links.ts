/*
 * Builds the paths and addresses under which records are opened. Most have the form
 * `/workspace/segment/id` and come from two function builders, one for a separate key and id, the
 * other for a record that carries its workspace. The switches further down pick such a function by
 * the record's kind, and the one for search results passes entities on to the one for entities.
 * Share and booking addresses contain no workspace key.
 */
import type { EntityItem, Id, Project, Task, LibraryItem, WorkspaceReference } from '~/api/records.ts'
import type { LibrarySection } from './vocabulary/labels.ts'

/** What a path needs of a record. */
interface Item {
  id: Id
  workspace: Pick<WorkspaceReference, 'url_key'>
}

/**
 * Fixes the segment first and takes the rest later: `tasks`, then the key `ops` and the id `x1`,
 * gives `/ops/tasks/x1`.
 */
const itemPath = (segment: string) => (workspaceKey: string, id: Id) => `/${workspaceKey}/${segment}/${id}`
/**
 * Adapts a path function to a whole record, of which it reads only the workspace's `url_key` and
 * the `id`.
 */
const itemPathOf = (path: (workspaceKey: string, id: Id) => string) => (item: Item) =>
  path(item.workspace.url_key, item.id)

export const taskPath = itemPathOf(itemPath('tasks'))
export const projectPath = itemPathOf(itemPath('projects'))

export const contactPath = itemPath('contacts')
export const contactPathOf = itemPathOf(contactPath)

export const companyPath = itemPath('companies')
export const companyPathOf = itemPathOf(companyPath)

export const recordingPath = itemPath('recordings')
export const recordingPathOf = itemPathOf(recordingPath)

export const filePath = itemPath('files')
export const filePathOf = itemPathOf(filePath)

export const meetingPrepPath = itemPath('meeting-preps')

// Share paths open in the workspace's web app, whatever the workspace; no page of the client has them.
export const recordingSharePath = (id: Id) => `/share/recordings/${id}`
export const fileSharePath = (id: Id) => `/share/files/${id}`

// Under the origin of the public booking pages
export const bookingPageUrl = (origin: string, slug: string): string => `${origin}/book/${slug}`
export const bookingUrl = (origin: string, publicId: string): string => `${origin}/b/${publicId}`

export const libraryPath = (workspaceKey: string, section: LibrarySection) =>
  `/${workspaceKey}/library?section=${section}`

/**
 * The result can be undefined, for a kind without a case at run time, so callers have to cope with
 * an entry that has no path. The type check reports such a kind at the `default`.
 */
export function treeItemPath(item: Item & Pick<LibraryItem, 'kind'>): string | undefined {
  switch (item.kind) {
    case 'doc':
      // Docs have no segment of their own and open under `files`.
      return filePathOf(item)
    case 'recording':
      return recordingPathOf(item)
    default:
      item.kind satisfies never
  }
}

/**
 * There is no `default`: the return type `string` makes the type check fail once a type of entity
 * has no case.
 */
export function entityItemPath(item: EntityItem): string {
  switch (item.type) {
    case 'recording':
      return recordingPathOf(item.data)
    case 'contact':
      return contactPathOf(item.data)
    case 'company':
      return companyPathOf(item.data)
    case 'file':
      return filePathOf(item.data)
  }
}

/**
 * An entity carries two tags: the outer `type` is `entity`, and `data` has its own, such as
 * `contact`, by which `entityItemPath` chooses.
 */
export type SearchResultReference =
  | { type: 'entity'; data: EntityItem }
  | { type: 'task'; data: Task }
  | { type: 'project'; data: Project }

export function searchResultPath(reference: SearchResultReference): string {
  switch (reference.type) {
    case 'entity':
      return entityItemPath(reference.data)
    case 'task':
      return taskPath(reference.data)
    case 'project':
      return projectPath(reference.data)
  }
}
