import type { TranscriptCaption } from '~/api/index.ts'
import { groupCaptions, type CaptionLike } from './captionGroups.ts'

/** What stands in the transcript as one line: a caption, or a piece of a text that is being cut anew. */
export interface TranscriptLine extends CaptionLike {
  /** The one that the line stands for. */
  caption: TranscriptCaption
  key: string
  /** Its text was cut anew in the editor. */
  drafted: boolean
}

export interface TranscriptParagraph extends CaptionLike {
  lines: TranscriptLine[]
}

const linesOfCaptions = new WeakMap<TranscriptCaption, TranscriptLine>()

/** A caption as it is. The same one always gives the same line, so that nothing is drawn again for it. */
export function captionLine(caption: TranscriptCaption): TranscriptLine {
  const known = linesOfCaptions.get(caption)
  if (known) return known
  const { id, text, speaker_id, speaker_name, start, end } = caption
  const line = { caption, key: String(id), drafted: false, text, speaker_id, speaker_name, start, end }
  linesOfCaptions.set(caption, line)
  return line
}

/** The line that has the caret, and the text that it had before it was typed into. */
export interface HeldLine {
  key: string
  text: string | null
}

/** Typing moves no line into another paragraph while the caret is in it: the held line counts with its old text. */
export const buildParagraphs = (
  lines: readonly TranscriptLine[],
  held?: HeldLine | null,
): readonly TranscriptParagraph[] =>
  groupCaptions(lines, {
    isIsolated: ({ drafted }) => drafted,
    measuredText: held ? ({ key, text }) => (key === held.key ? (held.text ?? text) : text) : undefined,
  }).map(({ segments, ...paragraph }) => ({ ...paragraph, lines: segments }))

const isSameLine = (a: TranscriptLine, b: TranscriptLine): boolean =>
  a === b ||
  (a.key === b.key &&
    a.caption === b.caption &&
    a.drafted === b.drafted &&
    a.text === b.text &&
    a.speaker_id === b.speaker_id &&
    a.speaker_name === b.speaker_name &&
    a.start === b.start &&
    a.end === b.end)

const isSameParagraph = (a: TranscriptParagraph, b: TranscriptParagraph): boolean =>
  a.lines.length === b.lines.length && a.lines.every((line, index) => isSameLine(line, b.lines[index]!))

export const paragraphKey = ({ lines }: TranscriptParagraph): string => lines[0]!.key

type Paragraphs = readonly TranscriptParagraph[]

/** Takes over every paragraph that hasn't changed, so that only the others are drawn again. */
function keepParagraphs(previous: Paragraphs, next: Paragraphs): Paragraphs {
  const known = new Map(previous.map((paragraph) => [paragraphKey(paragraph), paragraph]))
  const kept = next.map((paragraph) => {
    const before = known.get(paragraphKey(paragraph))
    return before && isSameParagraph(before, paragraph) ? before : paragraph
  })
  const isUnchanged = kept.length === previous.length && kept.every((paragraph, index) => paragraph === previous[index])
  return isUnchanged ? previous : kept
}

/** `buildParagraphs` for a transcript that changes: what stays the same stays the same object. */
export function createParagraphBuilder(): typeof buildParagraphs {
  let previous: Paragraphs = []
  return (lines, held) => (previous = keepParagraphs(previous, buildParagraphs(lines, held)))
}
