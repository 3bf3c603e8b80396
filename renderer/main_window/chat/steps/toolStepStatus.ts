import type { ToolResult } from '~/api/index.ts'
import type { ChatStepStatus } from './ChatStepRow.tsx'

const TOOL_STATUS_TONES: Record<string, ChatStepStatus> = {
  completed: 'success',
  failed: 'error',
  cancelled: 'cancelled',
}

/** A step runs until it has a result. One that ended in a way that this version doesn't know has ended all the same. */
export const toolStepStatus = (result: ToolResult | null | undefined): ChatStepStatus =>
  result?.status ? (TOOL_STATUS_TONES[result.status] ?? 'success') : 'running'
