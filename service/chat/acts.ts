import type { ApiError } from '~/api/errors.ts'
import type { Citation, FileRecord, ImagePart, ToolCall, ToolResult } from '~/api/records.ts'

/** One thing that the assistant does on its way to an answer. It happens when its turn has come. */
export type Act =
  | { type: 'think'; label: string; text: string }
  /** `run` really does it; what it throws makes the step fail. */
  | { type: 'use'; call: ToolCall; label: string; done: string; run: () => ToolResult['result'] | void | Promise<void> }
  | { type: 'say'; text: string; citations: Citation[] }
  | { type: 'show'; image: ImagePart }
  | { type: 'write'; write: () => FileRecord }
  /** Nothing comes of the answer. */
  | { type: 'fail' }

/** An answer as a plan, which hears after each step whether it went well. */
export type Plan = Generator<Act, ApiError | void, ApiError | undefined>

export const think = (label: string, text: string): Act => ({ type: 'think', label, text })
export const say = (text: string, citations: Citation[] = []): Act => ({ type: 'say', text, citations })

export const runTool = (
  name: string,
  args: ToolCall['args'],
  labels: { doing: string; done: string },
  run: Extract<Act, { type: 'use' }>['run'] = () => {},
): Act => ({ type: 'use', call: { type: 'function', name, args }, label: labels.doing, done: labels.done, run })
