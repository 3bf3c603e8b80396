/*
 * Turns choices of speakers into new drafts; the draft that is passed in stays as it was.
 * `applySpeaker` finds the paragraph's speaker in the list as the draft has it, then renames or
 * merges them throughout, or reassigns one drafted line or the paragraph's captions. What is shown
 * (`speakers`, `speakerOptions` and the lines of runs) is kept apart from `speakerChanges`, the
 * ordered list for the service. A speaker made up in the draft stands in `newSpeakers` and needs
 * an `assign_captions` change before a rename or merge can refer to them. `repeatSpeakerChanges`
 * replays changes through the same functions.
 */
import type { Id, TranscriptCaption, TranscriptChange, TranscriptSpeaker } from '~/api/index.ts'
import {
  buildSpeakerChange,
  existingSpeaker,
  newSpeakerId,
  type SpeakerChangeScope,
  type SpeakerChoice,
} from '../editing/transcriptChanges.ts'
import {
  runOf,
  speakerOf,
  withRun,
  withSeen,
  type DraftRun,
  type SpeakerOption,
  type TranscriptDraft,
} from '../editing/transcriptDraft.ts'
import { captionLine, type TranscriptParagraph } from '../transcriptLines.ts'

/** The speakers to choose from: the transcript's, with the draft's changes. */
export function resolveSpeakerList(
  speakers: readonly TranscriptSpeaker[],
  { speakerOptions }: Pick<TranscriptDraft, 'speakerOptions'>,
): readonly TranscriptSpeaker[] {
  if (speakerOptions.size === 0) return speakers
  const known = new Set(speakers.map(({ id }) => id))
  // A merged speaker gives an empty list, which `flatMap` drops.
  const named = (option: SpeakerOption | undefined) => (option?.type === 'named' ? [option.speaker] : [])
  // The transcript's speakers keep their places, and those known only to the draft follow. With a
  // and b in the transcript, and a merged into a made-up c, the result is b, c.
  return [
    ...speakers.flatMap((speaker) => {
      const option = speakerOptions.get(speaker.id)
      return option ? named(option) : [speaker]
    }),
    ...[...speakerOptions].flatMap(([id, option]) => (known.has(id) ? [] : named(option))),
  ]
}

const withOption = (draft: TranscriptDraft, id: Id, option: SpeakerOption): TranscriptDraft => ({
  ...draft,
  speakerOptions: new Map(draft.speakerOptions).set(id, option),
})

const withNewSpeaker = (draft: TranscriptDraft, { id, name }: TranscriptSpeaker): TranscriptDraft => ({
  ...draft,
  newSpeakers: new Map(draft.newSpeakers).set(id, name),
})

/** What the edits are made on. */
export interface TranscriptText {
  captions: readonly TranscriptCaption[]
  speakers: readonly TranscriptSpeaker[]
}

/** Gives a paragraph, or everything that its speaker says, to whom the user has chosen. */
export function applySpeaker(
  draft: TranscriptDraft,
  transcript: TranscriptText,
  paragraph: TranscriptParagraph,
  choice: SpeakerChoice,
  scope: SpeakerChangeScope,
): TranscriptDraft | null {
  // The draft's list has the latest name, which the change starts from. A speaker who isn't in it,
  // such as one merged away, gives null.
  const current = resolveSpeakerList(transcript.speakers, draft).find(({ id }) => id === paragraph.speaker_id)
  if (!current) return null
  if (scope === 'speaker') return changeSpeaker(draft, transcript, current, choice)
  return paragraph.lines[0]!.drafted
    ? assignDraftedLine(draft, paragraph, choice)
    : assignCaptions(draft, current, paragraph, choice)
}

/** Makes changes of speakers again, on a transcript that others have changed since. */
export function repeatSpeakerChanges(
  draft: TranscriptDraft,
  transcript: TranscriptText,
  changes: readonly TranscriptChange[],
): TranscriptDraft {
  // Made-up speakers aren't in the transcript's list. They start as options so that `find` meets
  // them when a change refers to them.
  const madeUp = [...draft.newSpeakers].map(([id, name]) => [id, { type: 'named', speaker: { id, name } }] as const)
  // The replay produces these parts again. Keeping the old `speakerChanges` would list the changes
  // twice.
  const first: TranscriptDraft = {
    ...draft,
    speakers: new Map(),
    speakerOptions: new Map(madeUp),
    speakerChanges: [],
    seen: { ...draft.seen, speakers: new Map(), names: new Map() },
  }
  return changes.reduce((next, change) => {
    const listed = resolveSpeakerList(transcript.speakers, next)
    // Each speaker that a change refers to must still be listed at that point: in the transcript
    // or made up, and not merged away by an earlier change.
    const find = (wanted: Id) => listed.find(({ id }) => id === wanted)!
    switch (change.type) {
      case 'assign_captions': {
        // Captions that have gone from the transcript drop out here, so the repeated change covers
        // only those that are left.
        const lines = transcript.captions.filter(({ id }) => change.caption_ids.includes(id)).map(captionLine)
        const speaker = find(change.speaker.speaker_id)
        return assignCaptions(next, speaker, { lines }, { type: 'existing', speaker })
      }
      case 'rename_speaker':
        return changeSpeaker(next, transcript, find(change.speaker_id), { type: 'new', name: change.name })
      case 'merge_speakers': {
        const choice = { type: 'existing', speaker: find(change.target_id) } as const
        return changeSpeaker(next, transcript, find(change.speaker_id), choice)
      }
      // Changes of other kinds don't concern speakers and leave the draft as it is.
      default:
        return next
    }
  }, first)
}

/** The run tells the service of it when it is saved. */
function assignDraftedLine(
  draft: TranscriptDraft,
  { lines: [line] }: TranscriptParagraph,
  choice: SpeakerChoice,
): TranscriptDraft {
  const speaker = choice.type === 'existing' ? choice.speaker : { id: newSpeakerId(), name: choice.name }
  const run = runOf(draft, line!)
  // The run's other lines keep their speakers.
  const lines = run.lines.map((own) => (own.key === line!.key ? { ...own, speaker } : own))
  const next = withRun(draft, { ...run, lines })
  // A new speaker needs both entries: the option puts them in the list, and `newSpeakers` makes
  // `isIntroduced` false until captions are assigned to them.
  return choice.type === 'existing'
    ? next
    : withNewSpeaker(withOption(next, speaker.id, { type: 'named', speaker }), speaker)
}

function assignCaptions(
  draft: TranscriptDraft,
  current: TranscriptSpeaker,
  { lines }: Pick<TranscriptParagraph, 'lines'>,
  choice: SpeakerChoice,
): TranscriptDraft {
  const ids = lines.map(({ caption }) => caption.id)
  const { change, speaker } = buildSpeakerChange(current, ids, choice, 'caption')
  // Read from the caption itself, so this is the transcript's speaker even where the draft already
  // shows another.
  const before = new Map(lines.map(({ caption }) => [caption.id, caption.speaker_id]))
  const assigned = withCaptionSpeaker(withSeen(draft, { speakers: before }), ids, speaker)
  const next = withOption(assigned, speaker.id, { type: 'named', speaker })
  const changed = { ...next, speakerChanges: [...draft.speakerChanges, change] }
  return choice.type === 'new' ? withNewSpeaker(changed, speaker) : changed
}

/**
 * Later entries replace earlier ones, so a caption that is assigned twice shows its last speaker.
 */
function withCaptionSpeaker(draft: TranscriptDraft, captionIds: readonly number[], speaker: TranscriptSpeaker) {
  const shown = { speaker_id: speaker.id, speaker_name: speaker.name }
  return { ...draft, speakers: new Map([...draft.speakers, ...captionIds.map((id) => [id, shown] as const)]) }
}

/** Renames the speaker, or merges them into another one. */
function changeSpeaker(
  draft: TranscriptDraft,
  { captions, speakers }: TranscriptText,
  current: TranscriptSpeaker,
  choice: SpeakerChoice,
): TranscriptDraft {
  // The draft's speaker goes before the caption's own: captions given to this speaker earlier in
  // the draft are included, and those taken from them are not.
  const affected = captions.filter((caption) => speakerOf(draft.speakers.get(caption.id) ?? caption).id === current.id)
  const ids = affected.map(({ id }) => id)
  const { change, speaker } = buildSpeakerChange(current, ids, choice, 'speaker')
  // Empty for a speaker made up in the draft, who has no name in the transcript.
  const names = new Map(speakers.filter(({ id }) => id === current.id).map(({ id, name }) => [id, name]))
  let next = withRunSpeaker(withCaptionSpeaker(withSeen(draft, { names }), ids, speaker), current.id, speaker)
  next = withOption(next, speaker.id, { type: 'named', speaker })
  // Another id means a merge, and the option takes the old speaker out of the list. The same id
  // means a rename.
  if (speaker.id !== current.id) next = withOption(next, current.id, { type: 'merged' })
  // It is introduced later, by the line that it was made for, and under its last name.
  else if (!isIntroduced(draft, current.id)) next = withNewSpeaker(next, speaker)
  // Gets the draft from before this change, so that only earlier changes count as introductions.
  return { ...next, speakerChanges: [...draft.speakerChanges, ...introduceFirst(draft, change, ids)] }
}

/** Runs that captions share stay shared. */
function withRunSpeaker(draft: TranscriptDraft, from: Id, speaker: TranscriptSpeaker): TranscriptDraft {
  // One replacement for each run, looked up by the old object. Copying the run anew for each of
  // its captions would split it into several.
  const changed = new Map<DraftRun, DraftRun>()
  for (const run of new Set(draft.runs.values())) {
    if (!run.lines.some((line) => line.speaker.id === from)) continue
    changed.set(run, {
      ...run,
      lines: run.lines.map((line) => (line.speaker.id === from ? { ...line, speaker } : line)),
    })
  }
  if (changed.size === 0) return draft
  return { ...draft, runs: new Map([...draft.runs].map(([id, run]) => [id, changed.get(run) ?? run])) }
}

/** Whether the service has met the speaker by the time of the next change. */
const isIntroduced = ({ newSpeakers, speakerChanges }: TranscriptDraft, id: Id): boolean =>
  !newSpeakers.has(id) ||
  speakerChanges.some((change) => change.type === 'assign_captions' && change.speaker.speaker_id === id)

/** A speaker made up for a drafted line is unknown to the service when it renames and merges speakers. */
function introduceFirst(
  draft: TranscriptDraft,
  change: TranscriptChange,
  caption_ids: readonly number[],
): TranscriptChange[] {
  if (change.type !== 'rename_speaker' && change.type !== 'merge_speakers') return [change]
  // The service can't rename or merge someone it hasn't met, so the change stays in the draft
  // alone.
  if (!isIntroduced(draft, change.speaker_id)) return []
  if (change.type === 'rename_speaker' || isIntroduced(draft, change.target_id)) return [change]
  // An introduction takes at least one caption to assign.
  if (caption_ids.length === 0) return []
  // If a says captions 3 and 7 and is merged into b, who was made up for a drafted line, the list
  // gets two changes: captions 3 and 7 are assigned to b, which introduces b, and then a is merged
  // into b.
  const speaker = existingSpeaker(change.target_id)
  return [{ type: 'assign_captions', caption_ids: [...caption_ids], speaker }, change]
}
