import { useState } from 'react'
import type { TranscriptParagraph } from './transcriptLines.ts'

/** Its last moment counts too. */
export const isPlayed = ({ start, end }: { start: number; end: number }, time: number | undefined): boolean =>
  time !== undefined && start <= time && time <= end

/** The player's position, as old as it may be for the same lines to be marked: it changes four times a second. */
export function usePlayedTime(
  paragraphs: readonly TranscriptParagraph[],
  currentTime: number | undefined,
): number | undefined {
  const [time, setTime] = useState(currentTime)
  const isAlike = (span: { start: number; end: number }) => isPlayed(span, time) === isPlayed(span, currentTime)
  if (
    time === currentTime ||
    paragraphs.every((paragraph) => isAlike(paragraph) && paragraph.lines.every(({ caption }) => isAlike(caption)))
  ) {
    return time
  }
  setTime(currentTime)
  return currentTime
}
