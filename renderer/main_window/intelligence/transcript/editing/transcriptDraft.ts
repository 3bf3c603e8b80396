import type { Id, TranscriptCaption, TranscriptChange, TranscriptSpeaker } from '~/api/index.ts'
import { inTime } from '../../../recordings/transcripts.ts'
import { isBlank } from '../captionGroups.ts'
import { captionLine, type TranscriptLine } from '../transcriptLines.ts'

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
  /** What stood there before the first edit: somebody else may change it until the draft is saved. */
  seen: {
    /** The captions that were retyped or cut. */
    captions: ReadonlyMap<number, TranscriptCaption>
    /** Who spoke the captions that were given to another speaker. */
    speakers: ReadonlyMap<number, Id>
    /** The names of those who were renamed or merged. */
    names: ReadonlyMap<Id, string>
  }
}

export const NO_EDITS: TranscriptDraft = {
  texts: new Map(),
  speakers: new Map(),
  speakerOptions: new Map(),
  newSpeakers: new Map(),
  speakerChanges: [],
  runs: new Map(),
  seen: { captions: new Map(), speakers: new Map(), names: new Map() },
}

/** What is known already stays as it is. */
export const withSeen = (draft: TranscriptDraft, added: Partial<TranscriptDraft['seen']>): TranscriptDraft => ({
  ...draft,
  seen: {
    captions: new Map([...(added.captions ?? []), ...draft.seen.captions]),
    speakers: new Map([...(added.speakers ?? []), ...draft.seen.speakers]),
    names: new Map([...(added.names ?? []), ...draft.seen.names]),
  },
})

export const withSeenCaptions = (draft: TranscriptDraft, lines: readonly TranscriptLine[]): TranscriptDraft =>
  withSeen(draft, { captions: new Map(lines.map(({ caption }) => [caption.id, caption])) })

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

type Captions = readonly TranscriptCaption[]

const indexes = new WeakMap<Captions, ReadonlyMap<number, TranscriptCaption>>()

/** They are looked up anew at every letter that is typed. */
export function captionsById(captions: Captions): ReadonlyMap<number, TranscriptCaption> {
  const known = indexes.get(captions) ?? new Map(captions.map((caption) => [caption.id, caption]))
  indexes.set(captions, known)
  return known
}

/** A caption that somebody else deletes or cuts stays in sight while there are edits of it. */
function withEdited(captions: Captions, { texts, runs, seen }: TranscriptDraft): Captions {
  const present = captionsById(captions)
  const gone = [...seen.captions.values()].filter(({ id }) => !present.has(id) && (texts.has(id) || runs.has(id)))
  return gone.length === 0 ? captions : [...captions, ...gone].toSorted(inTime)
}

/** The lines of the transcript with the edits of the draft. */
export function buildDraftLines(captions: Captions, draft: TranscriptDraft): TranscriptLine[] {
  const edited = withEdited(captions, draft)
  const shown = new Set<DraftRun>()
  return edited.flatMap((caption) => {
    const run = draft.runs.get(caption.id)
    if (run) {
      if (shown.has(run)) return []
      shown.add(run)
      return linesOfRun(run, caption, captionsById(edited))
    }
    const text = draft.texts.get(caption.id)
    const speaker = draft.speakers.get(caption.id)
    const line = captionLine(caption)
    return text === undefined && !speaker ? line : { ...line, text: text ?? line.text, ...speaker }
  })
}

function linesOfRun(
  run: DraftRun,
  caption: TranscriptCaption,
  captions: ReadonlyMap<number, TranscriptCaption>,
): TranscriptLine[] {
  const ranges = splitTimeRange(
    caption.start,
    captions.get(run.captionIds.at(-1)!)!.end,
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

/** Of a draft that was written down, which gives every caption of a run one of its own. */
export const withSharedRuns = (draft: TranscriptDraft): TranscriptDraft =>
  [...draft.runs.values()].reduce(withRun, draft)
