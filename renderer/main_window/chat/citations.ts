import type { TextPart } from '~/api/index.ts'
import { hostnameWithoutWww } from '../core/limits/strings.ts'

/** A source that a message cites. Its number is the same wherever the message cites it. */
export interface CitationRef {
  number: number
  source: string
  title: string | null | undefined
  citedText: string | null | undefined
}
/** The refs of one message by their source. */
export type CitationSources = Map<string, CitationRef>

export const CITATION_HREF_PREFIX = '#cite-'

/** A link in the text, which the view turns into a marker. */
export const citationMarker = (number: number): string => `[${number}](${CITATION_HREF_PREFIX}${number})`

export function citationNumberFromHref(href: string | null | undefined): number | null {
  if (!href?.startsWith(CITATION_HREF_PREFIX)) return null
  const digits = href.slice(CITATION_HREF_PREFIX.length)
  const number = /^\d+$/.test(digits) ? Number(digits) : 0
  return number > 0 ? number : null
}

export const sourceHostname = (url: string): string => (URL.canParse(url) ? hostnameWithoutWww(url) : url)

const TRAILING = -1

/** The part's text with its markers. New sources are added to `refs` and `sources`, which all parts of a message share. */
export function insertCitationMarkers(
  { text, citations }: TextPart,
  refs: CitationRef[],
  sources: CitationSources,
): string {
  const numbersAt = new Map<number, Set<number>>()
  for (const { source, title, cited_text, end_index } of citations ?? []) {
    if (!source.startsWith('http')) continue
    let ref = sources.get(source)
    if (!ref) {
      ref = { number: refs.length + 1, source, title, citedText: cited_text }
      refs.push(ref)
      sources.set(source, ref)
    }
    const inText = typeof end_index === 'number' && end_index > 0 && end_index <= text.length
    const position = inText ? end_index : TRAILING
    numbersAt.set(position, (numbersAt.get(position) ?? new Set()).add(ref.number))
  }
  if (numbersAt.size === 0) return text

  const markersAt = (position: number) => [...(numbersAt.get(position) ?? [])].map(citationMarker).join('')
  const positions = [...numbersAt.keys()].filter((position) => position !== TRAILING).sort((a, b) => a - b)
  let marked = ''
  let cut = 0
  for (const position of positions) {
    marked += text.slice(cut, position) + markersAt(position)
    cut = position
  }
  const rest = text.slice(cut)
  const body = rest.trimEnd()
  return marked + body + markersAt(TRAILING) + rest.slice(body.length)
}
