import type { Id } from '~/api/index.ts'
import { readPagedList } from '~/api/pagedList.ts'
import { useProjectsQuery } from '../../projects/projectQueries.ts'
import { useTasksQuery } from '../../tasks/taskQueries.ts'
import type { WorkItem } from './workItems.ts'

/** The projects and tasks whose related items include an entity. */
export function useLinkedWorkItems(workspaceId: Id, entityId: Id) {
  const projectsQuery = useProjectsQuery(workspaceId, { linked_entity_id: entityId })
  const tasksQuery = useTasksQuery(workspaceId, { linked_entity_id: entityId })
  const [projects, tasks] = [readPagedList(projectsQuery), readPagedList(tasksQuery)]
  const lists = [projects, tasks]
  return {
    items: [
      ...(projects.items ?? []).map((data): WorkItem => ({ type: 'project', data })),
      ...(tasks.items ?? []).map((data): WorkItem => ({ type: 'task', data })),
    ],
    /** How many there are, loaded or not. */
    count: (projectsQuery.data?.pages[0]?.total ?? 0) + (tasksQuery.data?.pages[0]?.total ?? 0),
    isPendingFirstLoad: projectsQuery.isPending || tasksQuery.isPending,
    loadError: projects.error ?? tasks.error,
    hasNextPage: lists.some(({ hasMore }) => hasMore),
    isFetchingNextPage: lists.some(({ loadingMore }) => loadingMore),
    /** Gives the error of a page that couldn't be read. */
    fetchNextPage: async () => (await Promise.all(lists.map(({ loadMore }) => loadMore()))).find(Boolean),
  }
}
