/*
 * Carries a draft over to a newer transcript. Each edit is compared with what its writer saw, kept
 * in `draft.seen`, and with what the transcript says now. It is kept if its captions and speakers
 * are still as seen, dropped quietly if the transcript already says the same, and otherwise
 * reported as overtaken, with its text handed back. Retyped captions, runs and speaker changes are
 * judged separately, and the speaker changes are then repeated on the new transcript where needed.
 */
import type { Id, TranscriptCaption, TranscriptChange } from '~/api/index.ts'
import { isBlank, normalizeCaptionText } from '../captionGroups.ts'
import { buildRunChanges, buildTranscriptChanges } from './draftChanges.ts'
import { repeatSpeakerChanges, type TranscriptText } from '../speakers/speakerEdits.ts'
import { captionsById, type DraftRun, type TranscriptDraft } from './transcriptDraft.ts'

export interface MovedDraft {
  /** The edits that still fit. */
  draft: TranscriptDraft
  /** Some don't: somebody else has changed the same captions or speakers. */
  isOvertaken: boolean
  /** What was written in those. */
  leftTexts: readonly string[]
}

const isSameText = (a: string, b: string): boolean => normalizeCaptionText(a) === normalizeCaptionText(b)

/** Brings the edits to the transcript as it is by now. What it says already counts as saved. */
export function moveDraft(draft: TranscriptDraft, transcript: TranscriptText): MovedDraft {
  const names = new Map(transcript.speakers.map(({ id, name }) => [id, name]))
  // A made-up speaker who is among the transcript's speakers by now has been stored, and must not
  // be introduced a second time.
  const newSpeakers = new Map([...draft.newSpeakers].filter(([id]) => !names.has(id)))
  const isKnown = (id: Id) => names.has(id) || newSpeakers.has(id)

  const texts = moveTexts(draft, transcript)
  const runs = moveRuns(draft, transcript, isKnown)
  const speakerChanges = draft.speakerChanges.flatMap((change) => {
    const fitting = fittingChange(change, draft, transcript, isKnown)
    return fitting ? [fitting] : []
  })
  // `fittingChange` returns the same object when a change fits whole and a copy when it was cut
  // down. A dropped change shows in the length, a shortened one in the identity.
  const keepsSpeakers =
    speakerChanges.length === draft.speakerChanges.length &&
    speakerChanges.every((change, index) => change === draft.speakerChanges[index])

  // Others may give more captions to a speaker whom the draft merges into another.
  const hasMore = transcript.captions.some((caption) => {
    const { speaker_id } = draft.speakers.get(caption.id) ?? caption
    return draft.speakerOptions.get(speaker_id)?.type === 'merged'
  })

  // What is no longer edited may be changed by anyone, and then edited anew.
  const isEdited = (id: number) => texts.fitting.has(id) || runs.fitting.has(id)
  // Captions that are still edited must keep their entry, because `moveTexts` and `moveRuns` look
  // it up without a check the next time the draft is moved.
  const captions = new Map([...draft.seen.captions].filter(([id]) => isEdited(id)))
  const seen = { ...draft.seen, captions }
  const moved = { ...draft, newSpeakers, texts: texts.fitting, runs: runs.fitting, seen }
  const leftTexts = [...texts.left, ...runs.left]
  // Counted before blank texts are filtered out: a caption emptied here and rewritten by somebody
  // else is a conflict too, though it leaves nothing to copy.
  return {
    draft: keepsSpeakers && !hasMore ? moved : repeatSpeakerChanges(moved, transcript, speakerChanges),
    isOvertaken: leftTexts.length > 0 || !keepsSpeakers,
    leftTexts: leftTexts.filter((text) => !isBlank(text)),
  }
}

/** What there is to save, and whether something else is in its way. */
export function collectEdits(draft: TranscriptDraft, transcript: TranscriptText) {
  // Built from the moved draft, so edits that no longer fit are not among the changes.
  // `isOvertaken` is what tells the caller about them.
  const { draft: moved, isOvertaken } = moveDraft(draft, transcript)
  return { changes: buildTranscriptChanges(transcript.captions, moved), isOvertaken }
}

function moveTexts({ texts, runs, seen }: TranscriptDraft, { captions }: TranscriptText) {
  const present = captionsById(captions)
  const fitting = new Map<number, string>()
  const left: string[] = []
  for (const [id, text] of texts) {
    const before = seen.captions.get(id)!.text
    const now = present.get(id)?.text
    // Runs are handled in `moveRuns`. A caption that has gone counts as empty text, so emptying
    // one that somebody else deleted is already done.
    if (runs.has(id) || isSameText(text, before) || isSameText(text, now ?? '')) continue
    // With "Good morning" seen and "Good evening" typed, the edit fits while the caption still
    // says "Good morning", and is left over once it says "Hi" or is gone.
    if (now !== undefined && isSameText(now, before)) fitting.set(id, text)
    else left.push(text)
  }
  return { fitting, left }
}

function moveRuns(draft: TranscriptDraft, { captions }: TranscriptText, isKnown: (speaker: Id) => boolean) {
  const { runs, seen } = draft
  const present = captionsById(captions)
  const fitting = new Map(runs)
  const left: string[] = []
  // The map holds one entry for each caption of a run, so the set makes sure that a run is judged
  // once and its text left once.
  for (const run of new Set(runs.values())) {
    const before = run.captionIds.map((id) => seen.captions.get(id)!)
    const isAsSeen = before.every(({ id, text, speaker_id }) => {
      const now = present.get(id)
      return now?.speaker_id === speaker_id && isSameText(now.text, text)
    })
    // Its lines take the place of all that is said in their time.
    const start = captions.findIndex(({ id }) => id === run.captionIds[0])
    // The run's captions must still follow one another in the same order with nothing in between.
    // If the first has gone, `start` is -1, and the lookup finds no caption and fails as it
    // should.
    const isUnbroken = run.captionIds.every((id, index) => captions[start + index]?.id === id)
    // A line may keep a speaker from the captions as seen, even one who is not in the list of
    // speakers.
    const isOwn = (speaker: Id) => before.some(({ speaker_id }) => speaker_id === speaker)
    if (isAsSeen && isUnbroken && run.lines.every(({ speaker: { id } }) => isOwn(id) || isKnown(id))) continue
    for (const id of run.captionIds) fitting.delete(id)
    // Nothing is lost if the run came to no change against the captions as seen, or if its text is
    // already in the transcript under new ids.
    const isDone = buildRunChanges(before, draft).length === 0 || isInTranscript(run, before, captions)
    if (!isDone) left.push(run.lines.map(({ text }) => text).join('\n'))
  }
  return { fitting, left }
}

/** The lines have new captions, with other ids. */
function isInTranscript(
  { lines }: DraftRun,
  before: readonly TranscriptCaption[],
  captions: readonly TranscriptCaption[],
): boolean {
  const [from, to] = [before[0]!.start, before.at(-1)!.end]
  // The middle decides, so a caption need not match the old edges exactly. For a run from 0 to 10,
  // halves at 0 to 5 and 5 to 10 have their middles at 2.5 and 7.5 and count, while the next
  // caption, 10 to 20, has its middle at 15 and does not.
  const isWithin = ({ start, end }: TranscriptCaption) => from < (start + end) / 2 && (start + end) / 2 < to
  const textOf = (parts: readonly { text: string }[]) => parts.map(({ text }) => text).join(' ')
  return isSameText(textOf(lines), textOf(captions.filter(isWithin)))
}

/** A change of speakers, or what is left of it. */
function fittingChange(
  change: TranscriptChange,
  { seen }: TranscriptDraft,
  { captions, speakers }: TranscriptText,
  isKnown: (speaker: Id) => boolean,
): TranscriptChange | null {
  switch (change.type) {
    case 'assign_captions': {
      const wanted = change.speaker.speaker_id
      const caption_ids = change.caption_ids.filter((id) => {
        const now = captionsById(captions).get(id)?.speaker_id
        // A caption stays in the change if it already has the wanted speaker or still has the one
        // that was seen. If caption 2 of [1, 2] went to a third speaker meanwhile, only [1]
        // remains. A caption without a seen speaker counts as unchanged.
        return now !== undefined && (now === wanted || now === (seen.speakers.get(id) ?? now))
      })
      if (caption_ids.length === 0 || !isKnown(wanted)) return null
      return caption_ids.length === change.caption_ids.length ? change : { ...change, caption_ids }
    }
    case 'rename_speaker':
    case 'merge_speakers': {
      if (!isKnown(change.speaker_id)) return null
      // A speaker made up in the draft has no name in the transcript and normally none in `seen`
      // either, so both sides are undefined and count as unchanged.
      const now = speakers.find(({ id }) => id === change.speaker_id)?.name
      const isAsSeen = now === (seen.names.get(change.speaker_id) ?? now)
      // A rename also fits when somebody else chose the very same name. A merge needs the name as
      // it was seen and a target who still exists.
      const fits =
        change.type === 'rename_speaker' ? isAsSeen || now === change.name : isAsSeen && isKnown(change.target_id)
      return fits ? change : null
    }
    default:
      return change
  }
}
