/*
 * Turns the event stream of one open document into refreshed caches, callbacks and a list of
 * viewers. `followEvents` runs the listening, and each event is handled to its end before the next
 * one is read. The connection depends only on the client and the file's id: the handlers are
 * effect events, so they see the latest file and callbacks without a new connection.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { followEvents, readEventStream } from '~/api/followEvents.ts'
import {
  api,
  type ApiClient,
  type ApiError,
  type FileEvent,
  type FileRecord,
  type FileViewer,
  type Id,
} from '~/api/index.ts'
import { useApiClient } from '../core/query/ApiProvider.tsx'
import { hasLostAccess } from '../core/query/lostAccess.ts'
import { useOperationCaches } from '../core/query/useOperation.ts'
import { invalidateAfterPermissionChange } from '../entities/entityCaches.ts'
import { invalidateFileLists, invalidateRevisions, markFileDeletedInCache } from './docCaches.ts'

/** A refusal that came instead of the stream or in it. */
export class FileStreamError extends Error {
  override readonly name = 'FileStreamError'
  readonly apiError: ApiError
  readonly retryable: boolean

  constructor(apiError: ApiError) {
    super(apiError.message)
    this.apiError = apiError
    // Lost access is the one refusal that another try can't mend.
    this.retryable = !hasLostAccess(apiError)
  }
}

/** What happens to a document from a moment on: everything after `since` counts. */
export const readFileEvents = (
  client: ApiClient,
  workspace_id: Id,
  file_id: Id,
  since: string,
  signal: AbortSignal,
): AsyncGenerator<FileEvent, void, undefined> =>
  readEventStream<FileEvent>(
    api.streamFileEvents({ client, path: { workspace_id, file_id }, query: { since }, parseAs: 'stream', signal }),
    { failure: 'File stream request failed.', tag: 'type', refusal: (error) => new FileStreamError(error), signal },
  )

type Of<Type extends FileEvent['type']> = Extract<FileEvent, { type: Type }>

/**
 * One shared array keeps the result the same between renders while no viewers are known; a new one
 * each time would look like a change to effects that depend on it.
 */
const NOBODY: FileViewer[] = []

const LIST_REFRESH_MS = 5000

/** Follows an open document until it is deleted, and gives who else has it open. */
export function useFileEvents(
  file: Pick<FileRecord, 'id' | 'workspace_id' | 'updated_at'> | undefined,
  onRevision: () => void,
  onCursor: (cursor: Of<'cursor'>) => void,
  onDeleted: (user: Of<'deleted'>['user']) => void,
): FileViewer[] {
  const client = useApiClient()
  const caches = useOperationCaches()
  const [viewers, setViewers] = useState<{ fileId: Id; users: FileViewer[] }>()
  const fileId = file?.id

  const refreshAccess = useEffectEvent(() => {
    if (!file) return
    const { id, workspace_id } = file
    invalidateAfterPermissionChange(caches, workspace_id)
    caches.invalidate(['listFileRevisions'], { path: { workspace_id, file_id: id } })
  })

  // A text that is being written saves every other second, and each list of documents shows when.
  const listTimer = useRef<ReturnType<typeof setTimeout>>(undefined)
  const refreshLists = () => {
    // A running timer is left alone. Saves at 0, 2 and 4 seconds give one refresh at 5; starting
    // anew with each save would put it off for as long as someone writes.
    listTimer.current ??= setTimeout(() => {
      listTimer.current = undefined
      if (file) invalidateFileLists(caches, file.workspace_id)
    }, LIST_REFRESH_MS)
  }

  const handle = useEffectEvent(async (event: FileEvent): Promise<void> => {
    if (!file) return
    switch (event.type) {
      case 'access_changed':
        refreshAccess()
        break
      case 'cursor':
        onCursor(event)
        break
      case 'viewers':
        setViewers({ fileId: file.id, users: event.users })
        break
      case 'deleted':
        await markFileDeletedInCache(caches, file)
        onDeleted(event.user)
        break
      default:
        invalidateRevisions(caches, file, event.revision)
        refreshLists()
        onRevision()
    }
  })

  const listen = useEffectEvent((since: string, signal: AbortSignal) =>
    readFileEvents(client, file!.workspace_id, file!.id, since, signal),
  )
  const getSince = useEffectEvent(() => file?.updated_at ?? '')

  useEffect(() => {
    if (fileId === undefined) return
    // What the editor shows is as old as this, however often the line breaks.
    const since = getSince()
    return followEvents({
      async listen(signal) {
        for await (const event of listen(since, signal)) {
          // An event can still come out of the stream after the effect was cleaned up, and must
          // not be handled for the file that is open by then.
          if (signal.aborted) return
          await handle(event)
          if (event.type === 'deleted') return 'done'
        }
      },
      onRefused: () => refreshAccess(),
    })
  }, [client, fileId])

  // The list is kept with its file's id, so that after a change of document the viewers of the
  // previous one don't show until the first `viewers` event arrives.
  return viewers && viewers.fileId === fileId ? viewers.users : NOBODY
}
