import { memo } from 'react'
import { Plural, useLingui } from '@lingui/react/macro'
import type { ReasoningPart, ToolPart } from '~/api/index.ts'
import { ChatStepList } from './ChatStepList.tsx'
import { ChatStepsDisclosure } from './ChatStepsDisclosure.tsx'

export interface ChatStepsGroupProps {
  parts: (ReasoningPart | ToolPart)[]
  isStreaming: boolean
}

/** What the assistant did between two pieces of its answer. */
export const ChatStepsGroup = memo(function ChatStepsGroup({ parts, isStreaming }: ChatStepsGroupProps) {
  const { t } = useLingui()
  const count = parts.length
  const label = isStreaming ? parts.at(-1)?.label || t`Working` : <Plural value={count} one="# step" other="# steps" />
  return (
    <ChatStepsDisclosure label={label} working={isStreaming}>
      <ChatStepList parts={parts} />
    </ChatStepsDisclosure>
  )
}, isSameGroup)

/** The text behind it grows, and its parts are put together anew each time. */
function isSameGroup(before: ChatStepsGroupProps, next: ChatStepsGroupProps): boolean {
  return (
    before.isStreaming === next.isStreaming &&
    before.parts.length === next.parts.length &&
    before.parts.every((part, index) => part === next.parts[index])
  )
}
