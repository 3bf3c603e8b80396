/*
 * Turns query parameters into a test for one recording. The parameters are read once, up front,
 * and the returned function must find every given condition met.
 */
import type { RecordingRow } from '../data.ts'

type Field = 'from' | 'to' | 'user_id' | 'duration_min' | 'duration_max' | 'participant_emails'

interface FilterQuery {
  get(name: Field): string | null
  getAll(name: Field): string[]
}

/** What lists and searches of recordings can be narrowed to. */
export function recordingFilter(query: FilterQuery): (row: RecordingRow) => boolean {
  const [from, to, owner] = [query.get('from'), query.get('to'), query.get('user_id')]
  // Missing limits become 0 and infinity, so they exclude nothing. A recording without a duration
  // counts as 0 and drops out once the minimum is above 0.
  const [shortest, longest] = [Number(query.get('duration_min') ?? 0), Number(query.get('duration_max') ?? Infinity)]
  const emails = query.getAll('participant_emails').map((email) => email.toLowerCase())
  return ({ owner_id, start_time, duration, participants }) =>
    (!owner || owner_id === owner) &&
    (!from || start_time >= from) &&
    (!to || start_time <= to) &&
    (duration ?? 0) >= shortest &&
    (duration ?? 0) <= longest &&
    (!emails.length || participants.some(({ email }) => email !== null && emails.includes(email.toLowerCase())))
}
