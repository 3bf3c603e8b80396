import type { OperationCaches } from '~/api/caches.ts'
import type { FileRecord, Id, ThreadScopeItem } from '~/api/index.ts'
import { invalidateEntityTree } from '../entities/entityCaches.ts'

/** Keeps every screen that shows documents in step with a change. */

type FileReference = Pick<FileRecord, 'id' | 'workspace_id'>

const pathOf = ({ id, workspace_id }: FileReference) => ({ workspace_id, file_id: id })

export function invalidateFileLists(caches: OperationCaches, workspace_id: Id): void {
  invalidateEntityTree(caches, workspace_id)
  caches.invalidate(['searchFiles'], { path: { workspace_id } })
}

/** One revision, or all of them, and which there are; the current document isn't read again. */
export function invalidateRevisions(caches: OperationCaches, file: FileReference, revision?: number): void {
  const path = pathOf(file)
  // Only the reads of revisions have a query, which an empty one finds whatever it asks for.
  caches.invalidate(['getDoc'], { path, query: revision === undefined ? {} : { revision } })
  caches.invalidate(['listFileRevisions'], { path })
}

export function invalidateDocRevision(caches: OperationCaches, file: FileReference, revision?: number): void {
  invalidateRevisions(caches, file, revision)
  invalidateFileLists(caches, file.workspace_id)
}

export function invalidateFileQueries(caches: OperationCaches, file: FileReference): void {
  caches.invalidate(['getDoc'], { path: pathOf(file) })
  invalidateDocRevision(caches, file)
}

const NOTHING = {
  can_update: false,
  can_delete: false,
  can_manage_access: false,
  move_scope: 'none',
  can_receive_workspace_moves: false,
} as const

/** An open document that someone has deleted stays readable: it isn't read again, since the service has it no more. */
export async function markFileDeletedInCache(caches: OperationCaches, file: FileReference): Promise<void> {
  const path = pathOf(file)
  await caches.stopReads('getDoc', { path })
  caches.update('getDoc', { path }, (doc) => ({
    ...doc,
    file: { ...doc.file, capabilities: { ...doc.file.capabilities, ...NOTHING } },
  }))
  invalidateFileLists(caches, file.workspace_id)
}

/** The chats name the documents that they wrote and the one that they are about. Without a replacement it is gone. */
export function replaceFileInChatCaches(
  caches: OperationCaches,
  { id, workspace_id }: FileReference,
  replacement?: FileRecord,
): void {
  caches.update('listThreadMessages', { path: { workspace_id } }, (messages) =>
    messages.map((message) =>
      message.files.some((file) => file.id === id)
        ? {
            ...message,
            files: message.files.flatMap((file) => (file.id === id ? (replacement ?? []) : file)),
          }
        : message,
    ),
  )
  caches.update('getThread', { path: { workspace_id } }, (thread) => {
    const scope = thread.scope_item
    if (scope?.type !== 'entity' || scope.data.type !== 'file' || scope.data.data.id !== id) return undefined
    const scope_item: ThreadScopeItem | null = replacement
      ? { type: 'entity', data: { type: 'file', data: replacement } }
      : null
    return { ...thread, scope_item }
  })
  caches.invalidate(['fetchEntityItem'], { path: { workspace_id, entity_id: id } })
}
