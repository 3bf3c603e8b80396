/*
 * Writes points in time, durations, byte sizes and minutes of a day as text, and reads such
 * minutes back. Dates pass through `formatDate`, which gives an empty text for an invalid one and
 * keeps its `Intl` formatters in a map shared by the whole module. `takeOverTimeZone` has to be
 * called for that map to follow a change of time zone. Relative and compact durations pick their
 * unit in `inLargestUnit`, whereas `formatDuration` has its own limits and takes its words from
 * translated messages.
 */
import type { I18n, MessageDescriptor } from '@lingui/core'
import { msg, plural } from '@lingui/core/macro'

/** What can be read as a point in time: an ISO text, milliseconds or a `Date`. */
export type DateValue = Date | number | string

/**
 * A `Date` is handed back itself, not copied, so callers must not change the result. Unreadable
 * text gives an invalid `Date` and doesn't throw.
 */
export const toDate = (value: DateValue) => (value instanceof Date ? value : new Date(value))

/** One odd date in a record is shown as nothing: the formatters would fail, and the page with them. */
export const isDate = (value: DateValue): boolean => !Number.isNaN(toDate(value).getTime())

const dateFormatters = new Map<string, Intl.DateTimeFormat>()
/**
 * These depend on no time zone and so outlive a change of it.
 */
const relativeFormatters = new Map<string, Intl.RelativeTimeFormat>()

/**
 * Calls `build` only for a key that is new. The key must name everything that `build` depends on,
 * or one caller would get the formatter of another.
 */
function cached<Formatter>(formatters: Map<string, Formatter>, key: string, build: () => Formatter): Formatter {
  let formatter = formatters.get(key)
  if (!formatter) formatters.set(key, (formatter = build()))
  return formatter
}

/**
 * Asks a new formatter each time, since an existing one would go on naming its old zone.
 */
const localZone = () => new Intl.DateTimeFormat().resolvedOptions().timeZone
let writtenZone = localZone()

/** Tells once when the computer has come into another time zone: a formatter keeps that in which it was made. */
export function takeOverTimeZone(): boolean {
  const zone = localZone()
  if (zone === writtenZone) return false
  writtenZone = zone
  dateFormatters.clear()
  return true
}

/** Nothing where a record holds no date, or no real one. */
export const readDate = (value: DateValue | null | undefined): Date | undefined =>
  value && isDate(value) ? toDate(value) : undefined

export function formatDate(i18n: I18n, date: DateValue, options: Intl.DateTimeFormatOptions = {}): string {
  if (!isDate(date)) return ''
  // `JSON.stringify` drops undefined options, so `year: undefined` shares a formatter with options
  // that have no year.
  const key = `${i18n.locale}:${JSON.stringify(options)}`
  return cached(dateFormatters, key, () => new Intl.DateTimeFormat(i18n.locale, options)).format(toDate(date))
}

export function formatTime(i18n: I18n, date: DateValue): string {
  return formatDate(i18n, date, { hour: 'numeric', minute: '2-digit' })
}

export function formatDateTime(date: DateValue, i18n: I18n): string {
  if (!isDate(date)) return ''
  const day = formatDate(i18n, date, { month: 'short', day: 'numeric', year: 'numeric' })
  return `${day} · ${formatTime(i18n, date)}`
}

/** Each unit with the factor that leads to the next one. */
const UNITS = [
  ['seconds', 60],
  ['minutes', 60],
  ['hours', 24],
  ['days', 7],
  ['weeks', 4.34524],
  ['months', 12],
  ['years', Infinity],
] as const

type Unit = (typeof UNITS)[number][0]

/**
 * Divides until the value is below the factor of its unit, and rounds only then: 90 seconds are
 * 1.5 minutes and give 2, while 3599 seconds give 60 minutes, not 1 hour.
 */
function inLargestUnit(seconds: number): [value: number, unit: Unit] {
  let value = seconds
  for (const [unit, factor] of UNITS) {
    if (Math.abs(value) < factor) return [Math.round(value), unit]
    value /= factor
  }
  // Reached only by NaN and infinite values, as any finite one is below the factor of years.
  return [Math.round(value), 'years']
}

export function formatRelativeTime(
  date: DateValue,
  reference: DateValue,
  locale: string,
  style: 'long' | 'short' = 'long',
): string {
  if (!isDate(date) || !isDate(reference)) return ''
  // Negative for the past. Rounding down turns half a second ago into -1, but half a second ahead
  // into 0, which is "now".
  const [value, unit] = inLargestUnit(Math.floor((toDate(date).getTime() - toDate(reference).getTime()) / 1000))
  // With `numeric: 'auto'` a day back is "yesterday" rather than "1 day ago".
  const build = () => new Intl.RelativeTimeFormat(locale, { numeric: 'auto', style })
  const text = cached(relativeFormatters, `${locale}:${style}`, build).format(value, unit)
  // Vietnamese has "Hôm kia" beside "3 ngày trước".
  return text.charAt(0).toLocaleLowerCase(locale) + text.slice(1)
}

const ENGLISH_SUFFIXES: Record<Unit, string> = {
  seconds: 's',
  minutes: 'm',
  hours: 'h',
  days: 'd',
  weeks: 'w',
  months: 'mo',
  years: 'y',
}

/**
 * The suffix follows the number directly, so those that are whole words bring their own space.
 */
const VIETNAMESE_SUFFIXES: Record<Unit, string> = {
  seconds: 's',
  minutes: 'ph',
  hours: 'g',
  days: ' ngày',
  weeks: ' tuần',
  months: 'th',
  years: ' năm',
}

export function formatCompactDuration(seconds: number, locale: string): string {
  const [value, unit] = inLargestUnit(seconds)
  // Only exactly "vi" gets the Vietnamese suffixes; any other locale gets the English ones.
  return `${value}${(locale === 'vi' ? VIETNAMESE_SUFFIXES : ENGLISH_SUFFIXES)[unit]}`
}

export type Translate = (message: MessageDescriptor) => string

/** The length in words, such as "45 seconds" or, when short, "2 hr". */
export function formatDuration(length: number, translate: Translate, short = false): string {
  // Rounded before the unit is chosen, so 59.6 becomes 60 and is written as 1 minute, not as 60
  // seconds.
  const seconds = Math.round(length)
  if (seconds < 60) {
    return translate(
      short ? msg`${{ seconds }} sec` : msg({ message: plural({ seconds }, { one: '# second', other: '# seconds' }) }),
    )
  }
  if (seconds < 3600) {
    const minutes = Math.round(seconds / 60)
    return translate(
      short ? msg`${{ minutes }} min` : msg({ message: plural({ minutes }, { one: '# minute', other: '# minutes' }) }),
    )
  }
  // No unit follows, so two days are 48 hours.
  const hours = Math.round(seconds / 3600)
  return translate(
    short ? msg`${{ hours }} hr` : msg({ message: plural({ hours }, { one: '# hour', other: '# hours' }) }),
  )
}

export function formatByteSize(bytes: number, locale: string): string {
  const units = ['B', 'KB', 'MB', 'GB', 'TB']
  let value = bytes
  let unit = 0
  // Stops at the last unit however large the value is: 2e15 bytes are 2,000 TB.
  while (value >= 1000 && unit < units.length - 1) {
    value /= 1000
    unit += 1
  }
  // Whole bytes have no fraction, and from 10 on a decimal is dropped: 1500 gives 1.5 KB, 10,500
  // gives 11 KB.
  const maximumFractionDigits = unit > 0 && value < 10 ? 1 : 0
  return `${value.toLocaleString(locale, { maximumFractionDigits })} ${units[unit]}`
}

const LAST_MINUTE_OF_DAY = 24 * 60 - 1

export function formatMinutesOfDay(minutes: number): string {
  // The end of a day, 1440, becomes 23:59 too, as 24:00 is not a time that `parseMinutesOfDay`
  // accepts.
  const inDay = Math.min(Math.max(minutes, 0), LAST_MINUTE_OF_DAY)
  return [Math.floor(inDay / 60), inDay % 60].map((part) => String(part).padStart(2, '0')).join(':')
}

/** Reads half-typed times too: an empty part counts as 0. */
export function parseMinutesOfDay(text: string): number | null {
  const parts = text.split(':').map((part) => part.trim())
  // Only digits pass, as `Number` would also take "1e1" or "-1". Parts after the second are
  // ignored, so "09:30:15" gives 570.
  if (text === '' || parts.length < 2 || !parts.slice(0, 2).every((part) => /^\d*$/.test(part))) return null
  // `Number('')` is 0, which makes "12:" 720 and ":30" 30.
  const [hours, minutes] = parts.map(Number) as [number, number]
  return hours <= 23 && minutes <= 59 ? hours * 60 + minutes : null
}
