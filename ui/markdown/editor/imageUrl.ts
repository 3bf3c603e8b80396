/**
 * Reads and writes the display width that an attachment address carries in its query. Other
 * addresses pass through the parser whole.
 */
const SCHEME = 'attachment:'

/** The address and the width, in per cent, of a stored image. */
export function parseImageUrl(text: string): { src: string; width: number | null } {
  const url = URL.canParse(text) ? new URL(text) : null
  if (url?.protocol !== SCHEME) return { src: text, width: null }
  const written = url.searchParams.get('width') ?? ''
  // "007" becomes 7; "-5" and "5.5" fail the pattern and become 0, which the range check below
  // turns into null.
  const width = /^\d+$/.test(written) ? Number(written) : 0
  return { src: SCHEME + url.pathname, width: width >= 1 && width <= 100 ? width : null }
}

export function imageUrlWithWidth({ attrs }: { attrs: { src?: string; width?: number | null } }): string {
  const { src = '', width = null } = attrs
  if (width === null || !URL.canParse(src)) return src
  const url = new URL(src)
  url.searchParams.set('width', String(width))
  return url.href
}
