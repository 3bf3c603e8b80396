import { isBlank } from '../captionGroups.ts'
import { runOf, speakerOf, withRun, withSeenCaptions, type TranscriptDraft } from './transcriptDraft.ts'
import type { TranscriptLine } from '../transcriptLines.ts'

/** Where the caret is to go. */
export interface FocusRequest {
  /** Names the line. */
  key: string
  offset: number
}

/** A draft after an edit, and the caret's place in it. Nothing when there was nothing to do. */
export type LineEdit = { draft: TranscriptDraft; focus: FocusRequest } | null

export function typeIntoLine(draft: TranscriptDraft, line: TranscriptLine, text: string): TranscriptDraft {
  if (!line.drafted) {
    return { ...withSeenCaptions(draft, [line]), texts: new Map(draft.texts).set(line.caption.id, text) }
  }
  const run = runOf(draft, line)
  return withRun(draft, { ...run, lines: run.lines.map((own) => (own.key === line.key ? { ...own, text } : own)) })
}

/** Cuts a line in two. What was selected is left out. */
export function splitLine(draft: TranscriptDraft, line: TranscriptLine, before: string, after: string): LineEdit {
  if (isBlank(before)) return null
  const run = runOf(draft, line)
  const index = run.lines.findIndex(({ key }) => key === line.key)
  const [own, next] = [run.lines[index]!, run.lines[index + 1]]
  if (isBlank(after) && next && isBlank(next.text)) return null
  const added = { key: crypto.randomUUID(), text: after, speaker: own.speaker }
  const lines = run.lines.toSpliced(index, 1, { ...own, text: before }, added)
  return { draft: withRun(withSeenCaptions(draft, [line]), { ...run, lines }), focus: { key: added.key, offset: 0 } }
}

/** Appends a line to the one before it, which may belong to another caption. */
export function joinLine(
  draft: TranscriptDraft,
  lines: readonly TranscriptLine[],
  line: TranscriptLine,
  text: string,
): LineEdit {
  const previous = lines[lines.findIndex(({ key }) => key === line.key) - 1]
  if (!previous) return null
  const joined = { key: previous.key, text: previous.text + text, speaker: speakerOf(previous) }
  const focus = { key: previous.key, offset: previous.text.length }
  const own = runOf(draft, line)
  const index = own.lines.findIndex(({ key }) => key === line.key)
  if (index > 0) {
    return { draft: withRun(draft, { ...own, lines: own.lines.toSpliced(index - 1, 2, joined) }), focus }
  }
  const before = runOf(draft, previous)
  const run = {
    captionIds: [...before.captionIds, ...own.captionIds],
    lines: [...before.lines.slice(0, -1), joined, ...own.lines.slice(1)],
  }
  return { draft: withRun(withSeenCaptions(draft, [previous, line]), run), focus }
}

export function restoreLine(draft: TranscriptDraft, line: TranscriptLine): TranscriptDraft {
  const texts = new Map(draft.texts)
  texts.delete(line.caption.id)
  // The next edit begins with what is there by then.
  const captions = new Map(draft.seen.captions)
  captions.delete(line.caption.id)
  return { ...draft, texts, seen: { ...draft.seen, captions } }
}
