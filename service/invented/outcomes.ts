/*
 * Turns promises in a transcript into suggested tasks. A caption counts only if its whole text
 * equals a key of the table. A repeated run replaces the open suggestions of the recording and
 * keeps the decided ones. Where the workspace applies suggestions by itself, each new one also
 * becomes a stored task at once.
 */
import { inWorkspace } from '../rest/lists.ts'
import { beginningOf, storeTask } from '../rest/tasks.ts'
import type { RecordingRow, ServiceData } from '../data.ts'
import { byId } from '../views/viewer.ts'

/** What people promise in the meetings that the service makes up, and the task in it. */
const PROMISES = new Map([
  ['I will, right after this call.', 'Ask them again about the third point'],
  ['Để em, ngay sau buổi này.', 'Hỏi lại họ về việc thứ ba'],
  ['I will call both today.', 'Call the two clinics that send reminders by hand'],
])

/** Suggests the tasks that follow from a recording, in place of those that nobody has decided on. */
export function suggestOutcomes(data: ServiceData, { id, workspace_id, owner_id, transcript }: RecordingRow): void {
  // Keeps all suggestions of other recordings, and of this one those that are no longer open.
  const decided = data.suggestions.filter(({ entity_id, state }) => entity_id !== id || state !== 'open')
  // Titles decided on for this recording are not suggested again; the same title from another
  // recording doesn't count.
  const known = decided.flatMap((row) => (row.entity_id === id && row.suggestion_type === 'task' ? [row.title] : []))
  // Lines without a promise vanish in the flattening, and the set turns a line said twice into one
  // task.
  const titles = new Set(transcript.captions.flatMap(({ text }) => PROMISES.get(text) ?? []))
  const suggested = [...titles]
    .filter((title) => !known.includes(title))
    .map((title, position) => ({
      id: crypto.randomUUID(),
      workspace_id,
      entity_id: id,
      suggestion_type: 'task' as const,
      state: 'open' as const,
      action: 'create' as const,
      position,
      title,
      assignee_id: owner_id,
      subject_id: null,
    }))
  // The stored rows are the same objects as in `suggested`, so accepting them below changes the
  // stored ones too.
  data.suggestions = [...decided, ...suggested]

  const workspace = byId(data.workspaces, workspace_id)!
  if (!workspace.auto_apply_suggestions) return
  const owner = { data, user: byId(data.users, owner_id)! }
  const place = beginningOf(owner, inWorkspace(data.teams, workspace))
  for (const suggestion of suggested) {
    const { title, assignee_id } = suggestion
    const task = storeTask(owner, { workspace_id, ...place, title, assignee_id, context_ids: [id] }, true)
    Object.assign(suggestion, { state: 'accepted', subject_id: task.id })
  }
}
