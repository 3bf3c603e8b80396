/*
 * Fills in the given row in place: without an event it only turns stale, and with one it gets a
 * new generation.
 */
import type { ExternalCalendarEvent } from '~/api/records.ts'
import type { MeetingPrepRow } from '../data.ts'

/** What the service writes about a meeting from its event alone. */
export function writeBrief(prep: MeetingPrepRow, event: ExternalCalendarEvent | null): void {
  if (!event) {
    prep.status = 'stale'
    return
  }
  // Rooms and the user are left out. If nobody else remains, the list is empty text and the last
  // filter drops its section.
  const others = event.attendees.filter(({ is_self, role }) => !is_self && role !== 'resource')
  const title = event.title ?? 'this meeting'
  prep.status = 'processed'
  // A fresh id and empty feedback keep a rating of an earlier brief from sticking to this one.
  prep.generation = {
    generation_id: crypto.randomUUID(),
    feedback: null,
    content: {
      headline: `Get ready for ${title}.`,
      sections: [
        { title: 'Who is coming', markdown: others.map(({ name, email }) => `- ${name ?? email}`).join('\n') },
        { title: 'Worth asking', markdown: `- What should be decided by the end?\n- Who takes the next step?` },
      ].filter(({ markdown }) => markdown),
    },
  }
}
