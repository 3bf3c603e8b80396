import type { RecordingRow, ServiceData } from './data.ts'

/** What people promise in the meetings that the service makes up, and the task in it. */
const PROMISES = new Map([
  ['I will, right after this call.', 'Ask them again about the third point'],
  ['Để em, ngay sau buổi này.', 'Hỏi lại họ về việc thứ ba'],
  ['I will call both today.', 'Call the two clinics that send reminders by hand'],
])

/** Suggests the tasks that follow from a recording, in place of those that nobody has decided on. */
export function suggestOutcomes(data: ServiceData, { id, workspace_id, owner_id, transcript }: RecordingRow): void {
  const decided = data.suggestions.filter(({ entity_id, state }) => entity_id !== id || state !== 'open')
  const known = decided.flatMap((row) => (row.entity_id === id && row.suggestion_type === 'task' ? [row.title] : []))
  const titles = new Set(transcript.captions.flatMap(({ text }) => PROMISES.get(text) ?? []))
  data.suggestions = [
    ...decided,
    ...[...titles]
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
      })),
  ]
}
