/*
 * Generates 140 recordings, one every five days back from day -14. For each, the index settles
 * language, kind and outcome; then people are picked, lines are put in their mouths, and
 * transcript and summary are made from those same lines. A meeting that didn't go well gets
 * neither.
 */
import type { RecordingStatus } from '~/api/records.ts'
import type { RecordingRow } from '../../data.ts'
import { createRecordingRow, forEveryone } from '../../rows.ts'
import type { Clock } from '../clock.ts'
import { everyone, participantOf } from '../people.ts'
import { transcribe } from '../transcribe.ts'
import { choose, numberFor, times } from './choose.ts'
import { otherTeams } from './colleagues.ts'
import { clinicName } from './names.ts'
import { TALK } from './talk.ts'

/** Has many meetings, as whoever signs in first. */
const linh = everyone[0]!

/** Every state that a meeting can end up in; the others went well. */
const REST: RecordingStatus[] = ['failed', 'cancelled', 'joining_failed']

/**
 * Both titles are made, the team's first and the clinic's second, and createMeetings takes one by
 * position. An even index stays even after % 54, so Vietnamese meetings get clinics with
 * Vietnamese names.
 */
const TITLES = {
  en: (index: number) => [`Weekly: ${choose(otherTeams, index).name}`, `Check-in with ${clinicName(index % 54)}`],
  vi: (index: number) => [`Họp tuần: ${choose(otherTeams, index).name}`, `Đào tạo: ${clinicName(index % 54)}`],
}

/** Meetings over two years, in both languages. They lie in the library below the two documents that collect them. */
export const createMeetings = (at: Clock): RecordingRow[] =>
  times(140, (index) => {
    const language = index % 2 === 0 ? 'vi' : 'en'
    const withClinic = index % 3 === 0
    // Every twentieth meeting goes wrong, and REST takes turns: index 19 failed, 39 was cancelled,
    // 59 is joining_failed, 79 failed again.
    const status = index % 20 === 19 ? REST[Math.floor(index / 20) % REST.length]! : 'processed'
    const went = status === 'processed'
    const others = times(2 + (index % 4), (place) => choose(everyone, index, place))
    // Picks can repeat, and the Set drops the doubles. The first person becomes the owner, so
    // putting linh in front also makes her the owner of those meetings.
    const people = [...new Set(index % 4 === 2 ? [linh, ...others] : others)]
    // At least twelve lines, because the summary reads the fourth and the eighth.
    const lines = times(12 + (numberFor(index) % 30), (line) => {
      // The shift by 0 or 1 breaks the strict round, so somebody may speak twice in a row or be
      // skipped.
      const speaker = people[(line + (numberFor(line, index) % 2)) % people.length]!
      return `${speaker.id}: ${choose(TALK[language], line, index)}`
    })
    const start_time = at(-14 - 5 * index, `${9 + (index % 8)}:${index % 2 ? '30' : '00'}`)
    return createRecordingRow({
      id: `meeting-${index + 1}`,
      workspace_id: 'senna',
      title: TITLES[language](index)[withClinic ? 1 : 0]!,
      start_time,
      created_at: start_time,
      updated_at: start_time,
      owner_id: people[0]!.id,
      location: { type: 'parent', parent_id: withClinic ? 'doc-clinic-calls' : 'doc-meetings' },
      permissions: [forEveryone('senna', 'viewer')],
      participants: people.map(participantOf),
      language,
      has_video: index % 4 === 1,
      status,
      transcription_status: went ? 'processed' : 'failed',
      summary_status: went ? 'processed' : 'failed',
      ...(went && transcribe(lines, 15 + (numberFor(index, 1) % 45))),
      ...(went && { summary: [summaryIn[language](lines)] }),
    })
  })

/**
 * Cuts at the first colon and space, so “linh: Good” becomes “Good” and later colons stay in the
 * text.
 */
const textOf = (line: string) => line.slice(line.indexOf(': ') + 2)
const summaryIn = {
  en: (lines: string[]) => ({
    title: 'Decisions',
    content: `- ${textOf(lines[3]!)}\n- ${textOf(lines[7]!)}`,
  }),
  vi: (lines: string[]) => ({ title: 'Quyết định', content: `- ${textOf(lines[3]!)}\n- ${textOf(lines[7]!)}` }),
}
