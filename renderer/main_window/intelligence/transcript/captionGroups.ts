import type { TranscriptCaption } from '~/api/index.ts'

const MAX_SENTENCES = 4
const MAX_WORDS = 150

/** The form in which the text of a caption is compared and sent. */
export const normalizeCaptionText = (text: string): string => text.normalize('NFC').replaceAll(/\s+/gu, ' ').trim()

export const isBlank = (text: string): boolean => !/\S/u.test(text)

export type CaptionLike = Pick<TranscriptCaption, 'speaker_id' | 'speaker_name' | 'start' | 'end' | 'text'>

/** One paragraph of a transcript. */
export interface CaptionGroup<Item extends CaptionLike = TranscriptCaption> extends CaptionLike {
  /** The texts of the segments, with a blank between each two. */
  text: string
  segments: Item[]
}

export interface GroupingOptions<Item> {
  /** Stands in a paragraph of its own. */
  isIsolated?: (item: Item) => boolean
  /** The text by which an item's length is judged, when it isn't its own. */
  measuredText?: (item: Item) => string
}

interface Size {
  sentences: number
  words: number
}

/** Transcripts are grouped anew at every letter that is typed into them. */
const knownSizes = new WeakMap<CaptionLike, Size>()

function sizeOf(item: CaptionLike, text: string): Size {
  if (text !== item.text) return measure(text)
  const known = knownSizes.get(item) ?? measure(text)
  knownSizes.set(item, known)
  return known
}

function measure(text: string): Size {
  const sentences = text.split(/[.?!]+/u).filter((piece) => !isBlank(piece)).length
  return { sentences: Math.max(1, sentences), words: text.match(/\S+/gu)?.length ?? 0 }
}

/** Joins what one speaker says in a row into paragraphs that are pleasant to read. */
export function groupCaptions<Item extends CaptionLike>(
  items: readonly Item[],
  { isIsolated = () => false, measuredText = ({ text }) => text }: GroupingOptions<Item> = {},
): CaptionGroup<Item>[] {
  const groups: CaptionGroup<Item>[] = []
  let size: Size = { sentences: 0, words: 0 }
  for (const item of items) {
    const added = sizeOf(item, measuredText(item))
    const group = groups.at(-1)
    const joined = { sentences: size.sentences + added.sentences, words: size.words + added.words }
    const fits =
      group !== undefined &&
      group.speaker_id === item.speaker_id &&
      group.speaker_name === item.speaker_name &&
      joined.sentences <= MAX_SENTENCES &&
      joined.words <= MAX_WORDS &&
      !isIsolated(item) &&
      !isIsolated(group.segments[0]!)
    if (fits) {
      group.end = item.end
      group.text += ` ${item.text}`
      group.segments.push(item)
      size = joined
    } else {
      const { speaker_id, speaker_name, start, end, text } = item
      groups.push({ speaker_id, speaker_name, start, end, text, segments: [item] })
      size = added
    }
  }
  return groups
}
