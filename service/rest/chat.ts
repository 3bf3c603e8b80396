import type { Handlers } from './handler.ts'
import { inWorkspace } from './lists.ts'

export const chatHandlers = {
  listThreads({ data, user, workspace, query }) {
    const scopes = ['task_id', 'project_id', 'entity_id'] as const
    return inWorkspace(data.threads, workspace)
      .filter((thread) => thread.user_id === user.id)
      .filter((thread) => scopes.every((scope) => !query.get(scope) || thread[scope] === query.get(scope)))
      .toSorted((a, b) => b.updated_at.localeCompare(a.updated_at))
      .map(({ user_id: _, ...thread }) => ({
        ...thread,
        scope_item: null,
        capabilities: { can_create_message: true, can_update: true, can_delete: true },
      }))
  },
} satisfies Handlers
