/*
 * Turns a draft into the list of changes that the service is to carry out. Speaker changes come
 * first, then the runs, which are captions whose lines were cut or joined, and then captions that
 * were only retyped. The order counts, because a new speaker is introduced by the first change in
 * the list that mentions them and is referred to by id afterwards.
 */
import type { TranscriptCaption, TranscriptChange } from '~/api/index.ts'
import { normalizeCaptionText } from '../captionGroups.ts'
import { buildCaptionTextChanges, existingSpeaker, markNewSpeakerFirstUse } from './transcriptChanges.ts'
import { splitTimeRange, type DraftRun, type TranscriptDraft } from './transcriptDraft.ts'

/** What the service has to do for the draft to become the transcript. */
export function buildTranscriptChanges(
  captions: readonly TranscriptCaption[],
  draft: TranscriptDraft,
): TranscriptChange[] {
  // A caption in a run gets its text from the run's lines. An older entry in `texts` would send a
  // second, conflicting change for it.
  const texts = new Map([...draft.texts].filter(([id]) => !draft.runs.has(id)))
  return markNewSpeakerFirstUse(
    [...draft.speakerChanges, ...buildRunChanges(captions, draft), ...buildCaptionTextChanges(captions, texts)],
    draft.newSpeakers,
  )
}

export function buildRunChanges(captions: readonly TranscriptCaption[], draft: TranscriptDraft): TranscriptChange[] {
  // The captions of a run share one `DraftRun` object, which serves as the key here. Captions that
  // are no longer in the transcript are passed over, and a run that has lost them all yields
  // nothing.
  const present = new Map<DraftRun, TranscriptCaption[]>()
  if (draft.runs.size === 0) return []
  for (const caption of captions) {
    const run = draft.runs.get(caption.id)
    if (run) present.set(run, [...(present.get(run) ?? []), caption])
  }
  return [...present].flatMap(([run, own]) => changesOfRun(run, own, draft))
}

function changesOfRun(
  run: DraftRun,
  captions: readonly TranscriptCaption[],
  { speakers }: TranscriptDraft,
): TranscriptChange[] {
  const lines = run.lines
    .map((line) => ({ ...line, text: normalizeCaptionText(line.text) }))
    .filter(({ text }) => text !== '')
  const remove = ({ id }: TranscriptCaption): TranscriptChange => ({ type: 'delete_caption', caption_id: id })
  // The cast holds because a run is entered in `present` only together with a caption.
  const [first, ...others] = captions as [TranscriptCaption, ...TranscriptCaption[]]
  const [line] = lines
  if (!line) return captions.map(remove)
  // One line can live on in the first caption, which keeps its id, and the others are deleted.
  // Joining captions 1 and 2 thus sends an update of 1 and a deletion of 2.
  if (lines.length === 1) {
    const changes: TranscriptChange[] = []
    const { id } = first
    if (line.text !== normalizeCaptionText(first.text)) {
      changes.push({ type: 'update_caption', caption_id: id, text: line.text })
    }
    // Compared with the speaker the draft has already given this caption, since that change is
    // sent earlier in the list and need not be repeated.
    if (line.speaker.id !== (speakers.get(id) ?? first).speaker_id) {
      changes.push({ type: 'assign_captions', caption_ids: [id], speaker: existingSpeaker(line.speaker.id) })
    }
    return [...changes, ...others.map(remove)]
  }
  // The service puts them in the place of the captions whose time they cover.
  const ranges = splitTimeRange(
    first.start,
    captions.at(-1)!.end,
    lines.map(({ text }) => text),
  )
  return lines.map(({ text, speaker }, index) => ({
    type: 'insert_caption',
    range: ranges[index]!,
    text,
    speaker: existingSpeaker(speaker.id),
  }))
}
