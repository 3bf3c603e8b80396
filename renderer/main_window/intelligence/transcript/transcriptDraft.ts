import type { Id, TranscriptCaption, TranscriptChange, TranscriptSpeaker } from '~/api/index.ts'
import { isBlank } from './captionGroups.ts'
import { captionLine, type TranscriptLine } from './transcriptLines.ts'

export interface DraftLine {
  /** The caption's id where the line came from one. */
  key: string
  /** As it was typed. */
  text: string
  speaker: TranscriptSpeaker
}

/** Captions in a row whose text was cut into new lines. */
export interface DraftRun {
  /** In the order of the captions. */
  captionIds: readonly number[]
  lines: readonly DraftLine[]
}

/** How a speaker is listed that isn't as the transcript has them. */
export type SpeakerOption = { type: 'named'; speaker: TranscriptSpeaker } | { type: 'merged' }

/** All edits that haven't been saved. The captions themselves stay as they are. */
export interface TranscriptDraft {
  /** The new texts of captions that belong to no run. */
  texts: ReadonlyMap<number, string>
  speakers: ReadonlyMap<number, Pick<TranscriptCaption, 'speaker_id' | 'speaker_name'>>
  speakerOptions: ReadonlyMap<Id, SpeakerOption>
  /** The names of those whom the service doesn't know. */
  newSpeakers: ReadonlyMap<Id, string>
  /** In the order in which they were made. */
  speakerChanges: readonly TranscriptChange[]
  /** Every caption of a run has the same one. */
  runs: ReadonlyMap<number, DraftRun>
}

export const EMPTY_DRAFT: TranscriptDraft = {
  texts: new Map(),
  speakers: new Map(),
  speakerOptions: new Map(),
  newSpeakers: new Map(),
  speakerChanges: [],
  runs: new Map(),
}

/** Shares a span of time among texts, by their length. */
export function splitTimeRange(start: number, end: number, texts: readonly string[]): { start: number; end: number }[] {
  const isEmpty = texts.every((text) => text === '')
  const shares = texts.map((text) => (isEmpty ? 1 : text.length))
  const total = shares.reduce((sum, share) => sum + share, 0)
  let covered = 0
  let from = start
  return shares.map((share, index) => {
    covered += share
    const to = index === shares.length - 1 ? end : start + ((end - start) * covered) / total
    const range = { start: from, end: to }
    from = to
    return range
  })
}

type FindCaption = (id: number) => TranscriptCaption | undefined

function finderOf(captions: readonly TranscriptCaption[]): FindCaption {
  let byId: Map<number, TranscriptCaption> | undefined
  return (id) => (byId ??= new Map(captions.map((caption) => [caption.id, caption]))).get(id)
}

/** The lines of the transcript with the edits of the draft. */
export function buildDraftLines(captions: readonly TranscriptCaption[], draft: TranscriptDraft): TranscriptLine[] {
  const findCaption = finderOf(captions)
  const shown = new Set<DraftRun>()
  return captions.flatMap((caption) => {
    const run = draft.runs.get(caption.id)
    if (run) {
      // Its first caption may have gone from a transcript that still changes: the next one stands for it.
      if (shown.has(run)) return []
      shown.add(run)
      return linesOfRun(run, caption, findCaption)
    }
    const text = draft.texts.get(caption.id)
    const speaker = draft.speakers.get(caption.id)
    const line = captionLine(caption)
    return text === undefined && !speaker ? line : { ...line, text: text ?? line.text, ...speaker }
  })
}

function linesOfRun(run: DraftRun, caption: TranscriptCaption, findCaption: FindCaption): TranscriptLine[] {
  const last = findCaption(run.captionIds.at(-1)!) ?? caption
  const ranges = splitTimeRange(
    caption.start,
    last.end,
    run.lines.map(({ text }) => text),
  )
  return run.lines.map(({ key, text, speaker }, index) => ({
    caption,
    key,
    drafted: true,
    text,
    speaker_id: speaker.id,
    speaker_name: speaker.name,
    ...ranges[index]!,
  }))
}

/** A caption that was emptied. It can be restored until the draft is saved. */
export const isCleared = ({ drafted, text }: TranscriptLine): boolean => !drafted && isBlank(text)

export const speakerOf = ({ speaker_id, speaker_name }: Pick<TranscriptLine, 'speaker_id' | 'speaker_name'>) => ({
  id: speaker_id,
  name: speaker_name,
})

/** The run that a line belongs to, or the one that begins with it. */
export function runOf(draft: TranscriptDraft, line: TranscriptLine): DraftRun {
  const run = line.drafted ? draft.runs.get(line.caption.id) : undefined
  return run ?? { captionIds: [line.caption.id], lines: [{ key: line.key, text: line.text, speaker: speakerOf(line) }] }
}

export const withRun = (draft: TranscriptDraft, run: DraftRun): TranscriptDraft => ({
  ...draft,
  runs: new Map([...draft.runs, ...run.captionIds.map((id) => [id, run] as const)]),
})
