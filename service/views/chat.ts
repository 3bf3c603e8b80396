/*
 * Shapes chat threads and their messages for one viewer, resolving the ids in a row to the tasks,
 * projects, items, files and recordings behind them. Access is tested anew on each view, so a
 * thread can lose its scope or an attachment when the viewer loses access to it.
 */
import type { ChatMessage, ChatThread, StoredChatAttachment, ThreadScopeItem } from '~/api/records.ts'
import { viewAttachments } from '../attachments.ts'
import type { ChatMessageRow, ThreadRow } from '../data.ts'
import { canSee, findEntity } from './access.ts'
import { viewEntityItem, viewFile } from './entities.ts'
import { feedbackOn } from './feedback.ts'
import { viewProject } from './projects.ts'
import { canSeeTask, viewTask } from './tasks.ts'
import { byId, referToWorkspace, type Viewer } from './viewer.ts'

/** What is gone, or not for the viewer any more, isn't named. */
function viewScopeItem(viewer: Viewer, { task_id, project_id, entity_id }: ThreadRow): ThreadScopeItem | null {
  const { data } = viewer
  // The first id that leads to something visible wins, in the order task, project, entity. A task
  // that is gone or hidden doesn't end the search.
  const task = byId(data.tasks, task_id)
  if (task && canSeeTask(viewer, task)) return { type: 'task', data: viewTask(viewer, task) }
  const project = byId(data.projects, project_id)
  if (project) return { type: 'project', data: viewProject(viewer, project) }
  const entity = entity_id === null ? undefined : findEntity(data, entity_id)
  return entity && canSee(viewer, entity.row) ? { type: 'entity', data: viewEntityItem(viewer, entity) } : null
}

export function viewThread(viewer: Viewer, row: ThreadRow): ChatThread {
  // A row without `is_closed` counts as open. The flag is taken out of the thread and comes back
  // only as the three capabilities, which are all false once it is closed.
  const { user_id: _, is_closed = false, ...thread } = row
  return {
    ...thread,
    scope_item: viewScopeItem(viewer, row),
    capabilities: { can_create_message: !is_closed, can_update: !is_closed, can_delete: !is_closed },
  }
}

/**
 * Gives hours, minutes and seconds with two digits each: 3725 becomes 1.03, 2.08 and 5, which are
 * rounded down to "01:02:05". Hours aren't wrapped at 24.
 */
const clock = (seconds: number) =>
  [seconds / 3600, (seconds / 60) % 60, seconds % 60].map((part) => String(Math.floor(part)).padStart(2, '0')).join(':')

function viewAttachment(viewer: Viewer, { type, id }: ChatMessageRow['attachments'][number]): StoredChatAttachment {
  if (type === 'attachment') {
    // `viewAttachments` takes a list, so a single id goes in and the first result, if there is
    // one, comes out.
    const [data] = viewAttachments(viewer, [id])
    return data ? { type, data } : { type: 'unavailable', data: { id } }
  }
  const recording = byId(viewer.data.recordings, id)
  // A deleted recording and a hidden one look the same to the viewer; the id is kept so that the
  // message still shows that something was attached.
  if (!recording || !canSee(viewer, recording)) return { type: 'unavailable', data: { id } }
  const { title, start_time, workspace_id } = recording
  const url = `/${referToWorkspace(viewer, workspace_id).url_key}/recordings/${id}`
  return { type, data: { id, title, start_time, duration: clock(recording.duration ?? 0), url } }
}

export function viewMessage(viewer: Viewer, { file_ids, ...message }: ChatMessageRow): ChatMessage {
  // Ids without a stored file are dropped here, and files that the viewer may not see are dropped
  // below, so the list can be shorter than `file_ids`.
  const files = file_ids.map((id) => byId(viewer.data.files, id)).filter((file) => file !== undefined)
  // What a user wrote can't be rated.
  const generation_id = message.author_role === 'assistant' && message.status === 'completed' ? message.id : null
  return {
    ...message,
    attachments: message.attachments.map((attachment) => viewAttachment(viewer, attachment)),
    files: files.filter((file) => canSee(viewer, file)).map((file) => viewFile(viewer, file)),
    generation_id,
    feedback: generation_id === null ? null : feedbackOn(viewer, generation_id),
  }
}
