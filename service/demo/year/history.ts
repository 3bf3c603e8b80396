import type { Id, Timestamp } from '~/api/records.ts'
import type { ActivityDetail, ActivityRow } from '../../data.ts'

/** Tells what happened to a record, one thing after another. */
export function history({ id, workspace_id }: { id: Id; workspace_id: Id }, user_id: Id | null) {
  let count = 0
  return (created_at: Timestamp, detail: ActivityDetail): ActivityRow => ({
    id: `${id}-activity-${++count}`,
    workspace_id,
    subject_id: id,
    user_id,
    is_ai: false,
    created_at,
    detail,
  })
}
