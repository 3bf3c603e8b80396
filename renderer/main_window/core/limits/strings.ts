export function escapeRegExp(text: string): string {
  return text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')
}

export interface SlugOptions {
  separator?: string
  maxLength?: number
}

/** The letters a-z and digits of a text, joined by separators: "Sales & Customers" gives "sales-customers". */
export function slugify(text: string, { separator = '-', maxLength = Infinity }: SlugOptions = {}): string {
  const slug = (text.toLowerCase().match(/[a-z0-9]+/g) ?? []).join(separator)
  const cut = slug.slice(0, maxLength)
  return cut.endsWith(separator) ? cut.slice(0, -separator.length) : cut
}

/**
 * Replaces one character by one, and leaves no underscore at the end. A field that follows the keyboard passes
 * `typing`, or nobody could type the underscore in the middle of "sales_team".
 */
export function toIdentifier(text: string, { typing = false } = {}): string {
  const identifier = text.toLowerCase().replace(/[^a-z0-9_]/g, '_')
  return typing ? identifier : identifier.replace(/_+$/, '')
}

export function hostnameWithoutWww(url: string): string {
  return new URL(url).hostname.replace(/^www\./, '')
}
