/** Positions in a recording as people write them: 12:34 or 1:02:03. */

const CLOCK_TEXT = /\b(?:\d{1,2}:)?\d{1,2}:\d{2}\b/g
/**
 * Lets signs and exponents through, so "-1" and "1e999" pass here and are refused by the checks on
 * the number.
 */
const DECIMAL = /^\s*[+-]?(?:\d+\.?\d*|\.\d+)(?:e[+-]?\d+)?\s*$/i

export type TimestampToken = { type: 'text'; value: string } | { type: 'timestamp'; label: string; seconds: number }

const twoDigits = (value: number) => String(value).padStart(2, '0')

export function formatTimestamp(seconds: number, forceHours = false): string {
  // Infinity and NaN become 0, as do negative values, so the divisions below get a whole number
  // from 0 up.
  const whole = Number.isFinite(seconds) ? Math.max(0, Math.floor(seconds)) : 0
  const [hours, minutes, rest] = [Math.floor(whole / 3600), Math.floor((whole % 3600) / 60), whole % 60]
  return forceHours || hours > 0 ? `${hours}:${twoDigits(minutes)}:${twoDigits(rest)}` : `${minutes}:${twoDigits(rest)}`
}

/** The seconds that the `t` of an address names. */
export function parseTimeParam(value: string | null): number | null {
  if (!value) return null
  if (value.trim() === '') return 0
  const seconds = DECIMAL.test(value) ? Number(value) : Number.NaN
  return Number.isFinite(seconds) && seconds >= 0 ? seconds : null
}

/** The text cut at every clock text; nothing when it has none. */
export function splitTimestamps(text: string): TimestampToken[] | null {
  const tokens: TimestampToken[] = []
  let end = 0
  for (const { 0: label, index } of text.matchAll(CLOCK_TEXT)) {
    if (index > end) tokens.push({ type: 'text', value: text.slice(end, index) })
    // Each part multiplies what came before by 60: 1:02:03 goes 1, 62, 3723.
    const seconds = label.split(':').reduce((total, part) => total * 60 + Number(part), 0)
    tokens.push({ type: 'timestamp', label, seconds })
    // Marks where the next plain text starts. Labels and text values joined in order give back the
    // input.
    end = index + label.length
  }
  // Checked before the remaining text is added, so a text without clock texts gives null and not a
  // single token.
  if (tokens.length === 0) return null
  if (end < text.length) tokens.push({ type: 'text', value: text.slice(end) })
  return tokens
}
