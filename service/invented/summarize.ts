/*
 * Makes a summary out of quoted captions. `summarize` only reads the recording and returns
 * sections, under the headings of its template or, if none is found, under fixed ones in
 * Vietnamese or English. `replaceSummary` writes sections to the row along with version, time and
 * status, and `storeSummary` does both in turn.
 */
import type { RecordingRow, SummaryTemplateRow } from '../data.ts'

const TEXTS = {
  en: {
    overview: 'Overview',
    said: 'What was said',
    open: 'Open questions',
    length: (minutes: number) => `${minutes} min`,
  },
  vi: {
    overview: 'Tổng quan',
    said: 'Nội dung trao đổi',
    open: 'Câu hỏi còn mở',
    length: (minutes: number) => `${minutes} phút`,
  },
}

/**
 * Cuts the time out of an ISO date and drops empty hours and one leading zero: 75 gives `1:15`, 5
 * gives `0:05` and 3675 gives `1:01:15`. It holds for moments within the first day.
 */
const clock = (seconds: number) =>
  new Date(seconds * 1000)
    .toISOString()
    .slice(11, 19)
    .replace(/^(00:)?0?/, '')

/** Nothing here understands a meeting, but what it quotes was said in it. The template gives the headings. */
export function summarize(recording: RecordingRow, templates: SummaryTemplateRow[]): RecordingRow['summary'] {
  const template = templates.find(({ id }) => id === recording.summary_template_id)
  const { language, speakers, transcript } = recording
  const texts = TEXTS[language === 'vi' ? 'vi' : 'en']
  const { captions } = transcript
  const names = new Map(speakers.map(({ id, name }) => [id, name]))
  // Holds the five longest captions as objects, not texts. Filtering the captions by it later
  // keeps the order in which they were said, and `toSorted` leaves the transcript itself alone.
  const longest = new Set(captions.toSorted((a, b) => b.text.length - a.text.length).slice(0, 5))
  const quote = ({ start, text, speaker_id }: (typeof captions)[number]) =>
    `- **${names.get(speaker_id) ?? ''}** (${clock(start)}): ${text}`
  const questions = captions.filter(({ text }) => text.endsWith('?')).slice(-3)
  if (template) {
    // Each section quotes from its own stretch: 12 captions over 4 sections make 3 each. With 2
    // captions over 3 sections the minimum of 1 applies, and the last heading stays with empty
    // content.
    const each = Math.max(1, Math.floor(captions.length / template.sections.length))
    return template.sections.map((section, index) => {
      const own = captions.slice(index * each, (index + 1) * each)
      // The three longest lines are chosen first and put back in order of time afterwards.
      const quoted = own.toSorted((a, b) => b.text.length - a.text.length).slice(0, 3)
      return {
        title: section.title,
        content: quoted
          .toSorted((a, b) => a.start - b.start)
          .map(quote)
          .join('\n'),
      }
    })
  }
  const people = speakers.map(({ name }) => name).join(', ')
  return [
    { title: texts.overview, content: `${texts.length(Math.ceil((captions.at(-1)?.end ?? 0) / 60))}: ${people}.` },
    {
      title: texts.said,
      content: captions
        .filter((caption) => longest.has(caption))
        .map(quote)
        .join('\n'),
    },
    ...(questions.length ? [{ title: texts.open, content: questions.map(quote).join('\n') }] : []),
  ]
}

/** Ratings belong to the summary that they were given for. */
export function replaceSummary(recording: RecordingRow, summary: RecordingRow['summary']): void {
  recording.summary = summary
  recording.summary_version += 1
  recording.summarized_at = new Date().toISOString()
  // `resumeTranscriptions` takes a summary still in `processing` for unfinished work, so this ends
  // it.
  recording.summary_status = 'processed'
}

export const storeSummary = (recording: RecordingRow, templates: SummaryTemplateRow[]): void =>
  replaceSummary(recording, summarize(recording, templates))
