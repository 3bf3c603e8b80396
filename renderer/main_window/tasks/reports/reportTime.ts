import { parseISO } from 'date-fns'

/** A date without a time is a day here; `new Date` would take it for midnight in Greenwich. */
export const readReportTime = (date: string): number => parseISO(date).getTime()
