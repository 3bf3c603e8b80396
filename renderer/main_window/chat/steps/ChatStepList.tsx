import type { MessagePart } from '~/api/index.ts'
import { ReasoningStep } from './ReasoningStep.tsx'
import { ToolStepRow } from './ToolStepRow.tsx'

/** The tools and thoughts among the parts. */
export function ChatStepList({ parts }: { parts: readonly MessagePart[] }) {
  return parts.map((part, index) => {
    if (part.type === 'tool') return <ToolStepRow key={part.tool_call_id} part={part} />
    // A thought is known by its place: its text grows, and its other marks may come late.
    // oxlint-disable-next-line react/no-array-index-key
    return part.type === 'reasoning' && part.text !== '' ? <ReasoningStep key={index}>{part.text}</ReasoningStep> : null
  })
}
