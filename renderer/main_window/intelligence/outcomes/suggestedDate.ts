import { readLocalDay } from '../../core/navigation/localDays.ts'

const DAY_LENGTH = 'yyyy-MM-dd'.length

/** A text without a time means that day here, where `Date` would take it for midnight in London. */
export const suggestedDate = (text: string | null | undefined): Date | null =>
  text ? (text.length === DAY_LENGTH ? readLocalDay(text) : new Date(text)) : null
