import { useQuery, type UseQueryOptions } from '@tanstack/react-query'
import type {
  ApiClient,
  Company,
  Contact,
  DocResponse,
  EntityItem,
  Id,
  Project,
  Recording,
  Task,
  ThreadScope,
  ThreadScopeItem,
} from '~/api/index.ts'
import { queries } from '~/api/queries.ts'
import { useApiClient } from '../../core/query/ApiProvider.tsx'
import { withoutLostData } from '../../core/query/lostAccess.ts'
import type { PagedQuerySettings, QuerySettings } from '../../core/query/settings.ts'
import { useApiPages, useApiQuery } from '../../core/query/useOperation.ts'
import type { ChatContextSource } from '../contextSource.ts'

/**
 * Several places of one page read a thread: what is this young isn't read again for each of them. Whoever comes back from
 * another window may have gone on with it there.
 */
const THREAD_READS = { staleTime: 10_000, refetchOnWindowFocus: 'always' } as const
const SCOPE_ITEM_FRESH_MS = 300_000

export const useThreads = (
  workspace_id: Id,
  query: ThreadScope & { page_size?: number },
  settings?: PagedQuerySettings<'listThreads'>,
) => useApiPages('listThreads', { path: { workspace_id }, query }, { enabled: workspace_id !== '', ...settings })

export const useThread = (workspace_id: Id, thread_id: Id, settings?: QuerySettings<'getThread'>) =>
  withoutLostData(useApiQuery('getThread', { path: { workspace_id, thread_id } }, { ...THREAD_READS, ...settings }))

/** All messages of all branches. */
export const useThreadMessages = (workspace_id: Id, thread_id: Id, settings?: QuerySettings<'listThreadMessages'>) =>
  useApiQuery('listThreadMessages', { path: { workspace_id, thread_id } }, { ...THREAD_READS, ...settings })

/** The item's own read, so that its page and the chat share one copy. */
function scopeItemQuery(client: ApiClient, workspace_id: Id, source: ChatContextSource) {
  switch (source.type) {
    case 'task':
      return queries.fetchTask({ client, path: { workspace_id, task_id: source.taskId } })
    case 'project':
      return queries.fetchProject({ client, path: { workspace_id, project_id: source.projectId } })
    case 'contact':
      return queries.fetchContact({ client, path: { workspace_id, contact_id: source.entityId } })
    case 'company':
      return queries.fetchCompany({ client, path: { workspace_id, company_id: source.entityId } })
    case 'recording':
      return queries.fetchRecording({ client, path: { workspace_id, recording_id: source.entityId } })
    case 'file':
      return queries.getDoc({ client, path: { workspace_id, file_id: source.entityId } })
    case 'unknown':
      return queries.fetchEntityItem({ client, path: { workspace_id, entity_id: source.entityId } })
  }
}

/** Each takes the answer of its kind's read. */
const SCOPE_ITEMS: Record<ChatContextSource['type'], (answer: never) => ThreadScopeItem> = {
  task: (data: Task) => ({ type: 'task', data }),
  project: (data: Project) => ({ type: 'project', data }),
  contact: (data: Contact) => ({ type: 'entity', data: { type: 'contact', data } }),
  company: (data: Company) => ({ type: 'entity', data: { type: 'company', data } }),
  recording: (data: Recording) => ({ type: 'entity', data: { type: 'recording', data } }),
  file: ({ file }: DocResponse) => ({ type: 'entity', data: { type: 'file', data: file } }),
  unknown: (data: EntityItem) => ({ type: 'entity', data }),
}

/** The item that a chat is about; nothing while it isn't known, or when the user may not see it. */
export function useScopeItem(workspaceId: Id, source: ChatContextSource): ThreadScopeItem | undefined {
  const options: object = scopeItemQuery(useApiClient(), workspaceId, source)
  const query = useQuery({
    ...options,
    staleTime: SCOPE_ITEM_FRESH_MS,
    select: SCOPE_ITEMS[source.type],
  } as ScopeItemQuery)
  return withoutLostData(query).data
}

type ScopeItemQuery = UseQueryOptions<never, Error, ThreadScopeItem>
