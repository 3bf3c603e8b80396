/** The parts of a time as they stand in their boxes: at most two digits each, or nothing. */
export type Segments = string[]

export const SEGMENTS = [
  { name: 'Hours', placeholder: 'HH', maximum: 23 },
  { name: 'Minutes', placeholder: 'MM', maximum: 59 },
  { name: 'Seconds', placeholder: 'SS', maximum: 59 },
] as const

export type SegmentKind = (typeof SEGMENTS)[number]

export function splitTime(value: string, withSeconds: boolean): Segments {
  const parts = value.split(':')
  return SEGMENTS.slice(0, withSeconds ? 3 : 2).map((_, index) => parts[index] ?? '')
}

/** Half-typed parts stay as they are; without any there is no time. */
export function joinTime(segments: Segments): string {
  return segments.some((text) => text !== '') ? segments.join(':') : ''
}

const twoDigits = (value: number) => String(value).padStart(2, '0')

export const pad = (text: string) => (text.length === 1 ? `0${text}` : text)

export function typeInto({ maximum }: SegmentKind, typed: string): { text: string; complete: boolean } {
  const digits = typed.replace(/\D/g, '').slice(0, 2)
  if (digits.length === 2) return { text: twoDigits(Math.min(Number(digits), maximum)), complete: true }
  // After a 7 no second digit can give an hour.
  return { text: digits, complete: digits !== '' && Number(digits) * 10 > maximum }
}

/** One up or down, and round at the ends. An empty part counts as 0 on the way up and as its maximum on the way down. */
export function step({ maximum }: SegmentKind, text: string, by: 1 | -1): string {
  const from = text === '' ? (by === 1 ? 0 : maximum) : Number(text)
  return twoDigits((from + by + maximum + 1) % (maximum + 1))
}
