import { parseMinutesOfDay } from '~/ui/format/format.ts'

/** The minutes of a time that has been typed to its end: "17:" is still on its way to one. */
export const readWholeTime = (text: string): number | null =>
  /\d\s*:\s*\d/.test(text) ? parseMinutesOfDay(text) : null
