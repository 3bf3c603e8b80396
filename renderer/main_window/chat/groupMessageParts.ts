import type { AudioPart, ImagePart, MessagePart, ReasoningPart, SourcePart, TextPart, ToolPart } from '~/api/index.ts'
import {
  findCitations,
  insertCitationMarkers,
  type CitationMark,
  type CitationRef,
  type CitationSources,
} from './citations.ts'

type AnswerPart = TextPart | ImagePart | AudioPart

/** Text that is drawn as one piece of markdown, or a picture or sound. */
export type AnswerRun =
  | { type: 'markdown'; markdown: string; key: number }
  | { type: 'part'; part: ImagePart | AudioPart; key: number }

export type MessagePartGroup =
  | { kind: 'answer'; key: number; runs: AnswerRun[] }
  | { kind: 'source'; key: number; part: SourcePart; groups: MessagePartGroup[] }
  | { kind: 'steps'; key: number; parts: (ReasoningPart | ToolPart)[] }

export const isAnswerPart = (part: MessagePart): part is AnswerPart =>
  part.type === 'text' || part.type === 'image' || part.type === 'audio'

export function buildAnswerRuns(parts: AnswerPart[], refs: CitationRef[], sources: CitationSources): AnswerRun[] {
  const runs: (AnswerRun & { marks: CitationMark[] })[] = []
  parts.forEach((part, key) => {
    if (part.type !== 'text') {
      runs.push({ type: 'part', part, key, marks: [] })
      return
    }
    let run = runs.at(-1)
    if (run?.type !== 'markdown') runs.push((run = { type: 'markdown', markdown: '', key, marks: [] }))
    const start = run.markdown.length
    run.marks.push(...findCitations(part, refs, sources).map((mark) => ({ ...mark, position: start + mark.position })))
    run.markdown += part.text
  })
  // Only the whole text tells what a marker would stand in.
  return runs.map(({ marks, ...run }) =>
    run.type === 'markdown' ? { ...run, markdown: insertCitationMarkers(run.markdown, marks) } : run,
  )
}

/**
 * A message as its view shows it: answers, what the assistant did between them, and quoted sources. `refs` and
 * `sources` begin empty for each message and are filled with what it cites, in the order of display.
 */
export function groupMessageParts(
  parts: MessagePart[],
  refs: CitationRef[],
  sources: CitationSources,
): MessagePartGroup[] {
  const groups: MessagePartGroup[] = []
  let answer: AnswerPart[] = []
  const endAnswer = (end: number) => {
    if (answer.length > 0) {
      groups.push({ kind: 'answer', key: end - answer.length, runs: buildAnswerRuns(answer, refs, sources) })
    }
    answer = []
  }

  parts.forEach((part, key) => {
    if (isAnswerPart(part)) {
      answer.push(part)
      return
    }
    endAnswer(key)
    const last = groups.at(-1)
    if (part.type === 'source') {
      groups.push({ kind: 'source', key, part, groups: groupMessageParts(part.content, refs, sources) })
    } else if (last?.kind === 'steps') last.parts.push(part)
    else groups.push({ kind: 'steps', key, parts: [part] })
  })
  endAnswer(parts.length)
  return groups
}
