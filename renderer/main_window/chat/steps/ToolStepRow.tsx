import type { ToolPart } from '~/api/index.ts'
import { ChatStepRow } from './ChatStepRow.tsx'
import { toolStepStatus } from './toolStepStatus.ts'
import { WebSearchStep } from './WebSearchStep.tsx'

/** A tool that the assistant uses; the service says in the label what it does with it. */
export function ToolStepRow({ part: { call, result, label } }: { part: ToolPart }) {
  if (call.type === 'web_search') return <WebSearchStep {...{ call, result, label }} />
  return <ChatStepRow status={toolStepStatus(result)}>{label}</ChatStepRow>
}
