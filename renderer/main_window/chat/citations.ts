import type { TextPart } from '~/api/index.ts'
import { hostnameWithoutWww } from '../core/limits/strings.ts'
import { createPlaceFinder, joinsLink, type CitationPlace } from './citationPlaces.ts'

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

/** A source that is cited behind some letters of a text. */
export interface CitationMark {
  position: number
  number: number
}

/** What a part cites. New sources are added to `refs` and `sources`, which all parts of a message share. */
export function findCitations(
  { text, citations }: TextPart,
  refs: CitationRef[],
  sources: CitationSources,
): CitationMark[] {
  const marks: CitationMark[] = []
  for (const { source, title, cited_text, end_index } of citations ?? []) {
    if (!source.startsWith('http')) continue
    let ref = sources.get(source)
    if (!ref) {
      ref = { number: refs.length + 1, source, title, citedText: cited_text }
      refs.push(ref)
      sources.set(source, ref)
    }
    const isInText = typeof end_index === 'number' && end_index > 0 && end_index <= text.length
    marks.push({ position: isInText ? end_index : text.trimEnd().length, number: ref.number })
  }
  return marks
}

/** Narrow, and the marker stays on the line of what it belongs to. */
const GAP = '\u202F'

const TEXT_BELOW = /^\n(?:[^\S\n]|>)*[^\s>]/

/** The text with its markers, which leave all around them as it is. */
export function insertCitationMarkers(text: string, marks: CitationMark[]): string {
  if (marks.length === 0) return text
  const findPlace = createPlaceFinder(text)
  const places = new Map<number, CitationPlace & { numbers: Set<number> }>()
  for (const { position, number } of marks) {
    const place = findPlace(position)
    if (!place) continue
    const known = places.get(place.position) ?? { ...place, numbers: new Set() }
    places.set(place.position, known)
    known.numbers.add(number)
  }
  let marked = ''
  let cut = 0
  for (const { position, paragraph, numbers } of [...places.values()].sort((a, b) => a.position - b.position)) {
    marked += text.slice(cut, position)
    cut = position
    const markers = [...numbers].map(citationMarker).join('')
    if (paragraph === null) marked += (joinsLink(marked) ? GAP : '') + markers
    else marked += `\n${paragraph.trimEnd()}\n${paragraph}${markers}${TEXT_BELOW.test(text.slice(cut)) ? '\n' : ''}`
  }
  return marked + text.slice(cut)
}
