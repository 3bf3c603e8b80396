/*
 * Sorts a comment by its parent, so that callers can switch on `type` instead of testing two
 * optional ids.
 */
import type { Comment, Id } from '~/api/index.ts'

/** Whose comment it is. */
export type CommentScope =
  | { type: 'task'; workspaceId: Id; taskId: Id }
  | { type: 'project'; workspaceId: Id; projectId: Id }

type Scoped = Pick<Comment, 'id' | 'workspace_id'> & Partial<Pick<Comment, 'task_id' | 'project_id'>>

export function commentScope({ id, workspace_id, task_id, project_id }: Scoped): CommentScope {
  // A comment that carries both ids counts as the task's, because this test comes first.
  if (task_id) return { type: 'task', workspaceId: workspace_id, taskId: task_id }
  if (project_id) return { type: 'project', workspaceId: workspace_id, projectId: project_id }
  throw new Error(`Comment ${id} is not scoped to a task or project`)
}
