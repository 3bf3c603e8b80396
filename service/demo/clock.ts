/** An instant on the day this many days from today, at the local time. */
export type Clock = (day: number, time?: string) => string

export const clockFrom =
  (now: Date): Clock =>
  (day, time = '09:00') => {
    const [hours, minutes] = time.split(':').map(Number) as [number, number]
    const moment = new Date(now)
    moment.setDate(moment.getDate() + day)
    moment.setHours(hours, minutes, 0, 0)
    return moment.toISOString()
  }
