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
 * One character for each, underscores at the end included, so that "sales_team" can be typed:
 * "My Team!" gives "my_team_".
 */
export function toIdentifier(text: string): string {
  return text.toLowerCase().replace(/[^a-z0-9_]/g, '_')
}

export function hostnameWithoutWww(url: string): string {
  return new URL(url).hostname.replace(/^www\./, '')
}
