import type { ApiError } from '../errors.ts'
import type { Id, Timestamp } from './base.ts'
import type { ReasoningPart, ToolUpdate } from './chat.ts'

/** What the assistant has to say on a running meeting. */
export interface LiveInsight {
  id: Id
  kind: string
  status: string
  title: string
  /** Markdown. */
  content: string
  follow_up_queries: string[]
  created_at: Timestamp
}

export interface LiveSummary {
  summary_sections: { title: string; content: string }[]
}

export interface LiveAssistSnapshot {
  /** Nothing more will come. */
  completed: boolean
  /** The oldest first. */
  insights: LiveInsight[]
  summary?: LiveSummary | null
}

export type LiveAssistEvent =
  /** The whole list. */
  | { event: 'insights'; insights: LiveInsight[] }
  | { event: 'summary'; summary: LiveSummary }
  | { event: 'completed' }
  | { event: 'error'; error: ApiError }
  | { event: 'reasoning'; index: number; delta: Partial<Omit<ReasoningPart, 'type'>> }
  | ({ event: 'tool' } & ToolUpdate)

/** How insights are made for one recording; null leaves it to the service. */
export interface LiveAssistCustomization {
  custom_instruction: string | null
  insight_interval_seconds: number | null
  use_entity_context: boolean | null
}
