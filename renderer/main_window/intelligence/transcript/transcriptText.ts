/*
 * Writes transcript paragraphs out as plain text, with a blank line between them.
 */
import { formatTimestamp } from '../timestamps.ts'
import type { TranscriptParagraph } from './transcriptLines.ts'

const HOUR = 3600

/** The transcript as it is copied. */
export function buildTranscriptText(paragraphs: readonly TranscriptParagraph[]): string {
  // One paragraph at 3600 seconds or later changes the time format of all.
  const hasHours = paragraphs.some(({ start }) => start >= HOUR)
  return paragraphs
    .map(({ start, speaker_name, text }) => `[${formatTimestamp(start, hasHours)}] ${speaker_name}: ${text}`)
    .join('\n\n')
}
