/*
 * Draws the groups of an answer in order: steps, quoted sources and runs of markdown or pictures.
 * A source holds groups of its own, so the view calls itself for them. The flag for growing
 * content is narrowed at each level until at most one place is live.
 */
import * as stylex from '@stylexjs/stylex'
import type { ImagePart } from '~/api/index.ts'
import type { CitationRef } from '../citations.ts'
import type { AnswerRun, MessagePartGroup } from '../groupMessageParts.ts'
import { ChatMarkdownRun } from '../sources/ChatMarkdownRun.tsx'
import { ChatSourcePartFrame } from '../sources/ChatSourcePartFrame.tsx'
import { ChatStepsGroup } from '../steps/ChatStepsGroup.tsx'

export interface MessagePartGroupsViewProps {
  groups: readonly MessagePartGroup[]
  refs: readonly CitationRef[]
  /** The last group is still growing. */
  isGenerating: boolean
}

export const MessagePartGroupsView = ({ groups, refs, isGenerating }: MessagePartGroupsViewProps) =>
  groups.map((group, index) => {
    // Of three groups only the one at index 2 is live, and if it is an answer with two runs, only
    // the second is animated. Nested groups get this value as their isGenerating, so inside a
    // source that isn't last nothing is live.
    const isLive = isGenerating && index === groups.length - 1
    switch (group.kind) {
      case 'steps':
        return <ChatStepsGroup key={group.key} parts={group.parts} isStreaming={isLive} />
      case 'source':
        return (
          <ChatSourcePartFrame key={group.key} part={group.part}>
            <MessagePartGroupsView groups={group.groups} refs={refs} isGenerating={isLive} />
          </ChatSourcePartFrame>
        )
      case 'answer':
        return group.runs.map((run, place) => (
          <AnswerRunView
            key={`${group.key}:${run.key}`}
            run={run}
            refs={refs}
            isAnimating={isLive && place === group.runs.length - 1}
          />
        ))
    }
  })

interface AnswerRunViewProps {
  run: AnswerRun
  refs: readonly CitationRef[]
  isAnimating: boolean
}

function AnswerRunView({ run, refs, isAnimating }: AnswerRunViewProps) {
  if (run.type === 'markdown') return <ChatMarkdownRun markdown={run.markdown} refs={refs} isAnimating={isAnimating} />
  // Only a picture is drawn here; a run with a part of another type shows nothing.
  return run.part.type === 'image' ? <AnswerImage part={run.part} /> : null
}

function AnswerImage({ part: { data, mime_type, url, width, height } }: { part: ImagePart }) {
  // Embedded data comes before the url. With the type image/png and the data AAAA the source is
  // data:image/png;base64,AAAA. Empty data falls through to the url, and without either no image
  // is drawn.
  const source = data ? `data:${mime_type};base64,${data}` : url
  if (!source) return null
  return (
    <img src={source} width={width ?? undefined} height={height ?? undefined} alt="" {...stylex.props(styles.image)} />
  )
}

// A picture larger than the column would be cut off at its edge.
const styles = stylex.create({ image: { alignSelf: 'flex-start', maxWidth: '100%', height: 'auto' } })
