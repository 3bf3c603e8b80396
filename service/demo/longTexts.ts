/*
 * Writes two long Markdown documents from short lists of phrases. A table maps a file's id to the
 * function that writes its text, and that function counts its dates back from the file's last
 * change. Both documents go from the newest entry to the oldest.
 */
import type { FileRow } from '../data.ts'
import { choose, numberFor, times } from './year/choose.ts'
import { clinicName } from './year/names.ts'

const DAY = 86_400_000

/**
 * No time zone is given, so the day is that of the machine's own zone, and the heading carries no
 * year.
 */
const dayBefore = ({ updated_at }: FileRow, days: number) =>
  new Date(Date.parse(updated_at) - days * DAY).toLocaleDateString('en-GB', {
    weekday: 'long',
    day: 'numeric',
    month: 'long',
  })

const CALLS = [
  'couldn’t open the calendar after the update',
  'asked how to print tomorrow’s list',
  'wants reminders an hour earlier on Mondays',
  'lễ tân mới cần hướng dẫn dời lịch',
  'saw one patient twice in the search',
  'needs a second room in the week view',
  'muốn gửi tin nhắn bằng tiếng Việt không dấu',
  'had no internet from eight to nine',
  'lost the filter when going back',
  'is happy with the new export',
]
const ENDINGS = [
  'Solved on the phone.',
  'Called back within the hour, **solved**.',
  'Đã gọi lại, ổn rồi.',
  'Passed on to Bảo.',
  'Wrote it down for the next planning.',
  'Restarting the browser was enough.',
]

/** Every working day of a year, as long as documents get. */
const supportDiary = (file: FileRow) =>
  times(235, (day) => {
    const calls = times(7, (call) => {
      const index = day * 7 + call
      // Of the six values, 0 becomes a checkbox, 1 to 3 a bullet and 4 or 5 a plain paragraph.
      // Boxes of the first four entries, the newest, stay unticked.
      const kind = numberFor(index, 3) % 6
      const line = `${clinicName(index)} ${choose(CALLS, index, 1)}. ${choose(ENDINGS, index, 2)}`
      return kind === 0 ? `- [${day > 3 ? 'x' : ' '}] Call ${clinicName(index)} again` : kind < 4 ? `- ${line}` : line
    })
    // Five working days take seven calendar days, hence 1.4: entries 0 to 5 fall 0, 1, 2, 4, 5 and
    // 7 days back.
    return [`## ${dayBefore(file, Math.floor(day * 1.4))}`, ...calls].join('\n\n')
  }).join('\n\n')

/**
 * A week takes two to four neighbours from here and starts five further on than the week before:
 * weeks 0 to 3 start at 0, 5, 10 and 3. With twelve entries, nothing repeats within a week or in
 * the one next to it.
 */
const CHANGES = [
  'Moved appointments keep their reminder',
  'The list of today opens **twice as fast**',
  'Names with tone marks are sorted as people expect',
  'Sign-in links are good for an hour',
  'An export no longer stops at the 31st of a month',
  'Receptionists can hide rooms that they don’t use',
  'The week view remembers its first day',
  'Patients see the clinic’s phone number first',
  'Searching finds phone numbers with and without spaces',
  'Printing a day fits on one page',
  'Cancelled appointments can be brought back for a day',
  'Tin nhắn nhắc hẹn có tên phòng khám',
]
const INTRODUCTIONS = [
  'A quiet week: mostly repairs.',
  'Thank you to *Phòng khám An Bình* for trying this first.',
  'Everything here is live in all clinics.',
  'Two clinics get this on Thursday, the others next week.',
]

/** One section for each of the last weeks. */
const releaseNotes = (file: FileRow) =>
  times(45, (week) =>
    [
      `## ${dayBefore(file, week * 7)}`,
      choose(INTRODUCTIONS, week),
      ...times(2 + (numberFor(week) % 3), (change) => `- ${CHANGES[(week * 5 + change) % CHANGES.length]}`),
    ].join('\n\n'),
  ).join('\n\n')

/** Texts that are only written when someone opens them. */
export const LONG_TEXTS: Record<string, (file: FileRow) => string> = {
  'doc-release-notes': releaseNotes,
  'doc-support-diary': supportDiary,
}
