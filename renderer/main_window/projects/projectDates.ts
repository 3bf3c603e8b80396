import { endOfDay, isSameDay } from 'date-fns'

/** The end that a chosen day stands for. A project that ends on the day on which it starts has the rest of that day. */
export const projectEnd = (day: Date | undefined, start: Date | undefined): Date | undefined =>
  day && start && isSameDay(day, start) && day <= start ? endOfDay(day) : day
