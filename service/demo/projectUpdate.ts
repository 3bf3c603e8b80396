import type { Id, ProjectHealth, Timestamp } from '~/api/records.ts'
import type { CommentRow, ProjectUpdateRow } from '../data.ts'
import { createCommentRow } from '../rows.ts'

interface Report {
  id: Id
  project_id: Id
  user_id: Id
  health: ProjectHealth
  created_at: Timestamp
  body: string
  /** Completed before and now, then the scope before and now. */
  progress: [number, number, number, number]
  /** What else has changed since the one before. */
  changes?: Partial<ProjectUpdateRow>
  comment?: Partial<CommentRow>
}

/** A project's update with the comment that holds its text. */
export function reportProject({
  body,
  progress,
  changes,
  comment: fields,
  ...report
}: Report): [ProjectUpdateRow, CommentRow] {
  const { id, project_id, user_id, created_at } = report
  const [from_completed, to_completed, from_scope, to_scope] = progress
  const comment = createCommentRow({
    id: `${id}-comment`,
    workspace_id: 'senna',
    project_id,
    user_id,
    body,
    created_at,
    ...fields,
  })
  return [
    {
      ...report,
      comment_id: comment.id,
      is_ai: false,
      from_completed,
      to_completed,
      from_scope,
      to_scope,
      from_status: null,
      to_status: null,
      from_priority: null,
      to_priority: null,
      from_start_date: null,
      to_start_date: null,
      from_end_date: null,
      to_end_date: null,
      ...changes,
    },
    comment,
  ]
}
