import { parseISO } from 'date-fns'

const DATE_LENGTH = 'yyyy-mm-dd'.length

/** A date without a time is a day here; `Date.parse` alone would take it for midnight in Greenwich. */
export const readReportTime = (date: string): number =>
  date.length > DATE_LENGTH ? Date.parse(date) : parseISO(date).getTime()
