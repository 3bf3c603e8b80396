import { toDayBoundary, type DayBoundary } from '~/ui/format/date.ts'
import { readLocalDay } from '../../core/navigation/localDays.ts'

const DAY_LENGTH = 'yyyy-MM-dd'.length

/** A text without a time means that day here, where `Date` would take it for midnight in London. */
export function suggestedDate(text: string | null | undefined, boundary: DayBoundary = 'start'): Date | null {
  if (!text) return null
  if (text.length !== DAY_LENGTH) return new Date(text)
  const day = readLocalDay(text)
  return day && toDayBoundary(day, boundary)
}
