/*
 * Turns stored activity rows into what a viewer is told. A row holds just ids in its detail, so
 * `viewDetail` looks up what they point at and shapes it with the view of that kind. An undefined
 * detail makes `viewActivity` return undefined as a whole, and callers have to leave such entries
 * out.
 */
import type { EntityActivity, ProjectActivity, TaskActivity } from '~/api/records.ts'
import type { ActivityRow } from '../data.ts'
import { canSee, findEntity } from './access.ts'
import { viewComment } from './comments.ts'
import { viewEntityItem } from './entities.ts'
import { viewProjectUpdate } from './projects.ts'
import { byId, pick, pictureUrl, summarizeUser, type Viewer } from './viewer.ts'

function viewDetail(viewer: Viewer, { detail }: ActivityRow): object | undefined {
  const { data } = viewer
  switch (detail.type) {
    case 'link_added':
    case 'link_removed': {
      const target = findEntity(data, detail.target_id)
      // A link to something gone or hidden is still told, but its target is reduced to
      // 'inaccessible', the same for both cases.
      const visible = target && canSee(viewer, target.row)
      return { type: detail.type, target: visible ? viewEntityItem(viewer, target) : { type: 'inaccessible' } }
    }
    case 'comment_added': {
      const comment = byId(data.taskComments, detail.comment_id)
      return comment && { type: detail.type, comment: viewComment(viewer, comment) }
    }
    case 'update_added': {
      const update = byId(data.projectUpdates, detail.update_id)
      return update && { type: detail.type, update: viewProjectUpdate(viewer, update) }
    }
    case 'recording': {
      const recording = byId(data.recordings, detail.recording_id)
      // Unlike a link, a recording that the viewer can't see drops the whole activity, because its
      // title and picture are the activity.
      if (!recording || !canSee(viewer, recording)) return undefined
      return {
        type: detail.type,
        recording_id: recording.id,
        title: recording.title,
        thumbnail_url: recording.has_video ? pictureUrl(viewer, `/media/meeting/${recording.id}.svg`) : null,
        duration: recording.duration ?? 0,
      }
    }
    default:
      // The remaining kinds pass through as they are stored.
      return detail
  }
}

/** What is gone, such as a deleted comment, isn't told any more. */
export function viewActivity<Activity extends EntityActivity | ProjectActivity | TaskActivity>(
  viewer: Viewer,
  row: ActivityRow,
): Activity | undefined {
  const detail = viewDetail(viewer, row)
  // The user may be null when nobody can be summarized for the id; the activity is then still
  // told.
  const user = summarizeUser(viewer, row.user_id)
  return (
    detail &&
    ({
      ...pick(row, 'id', 'is_ai', 'created_at'),
      user: user && pick(user, 'name', 'avatar_url'),
      ...detail,
    } as Activity)
  )
}
