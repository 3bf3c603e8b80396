import type { Attachment, AttachmentInput } from './attachments.ts'
import type { ApiError } from '../errors.ts'
import type { Id, Timestamp } from './base.ts'
import type { EntityItem } from './entities.ts'
import type { FileRecord } from './files.ts'
import type { AiFeedback } from './intelligence.ts'
import type { Project } from './projects.ts'
import type { Task } from './tasks.ts'

/** Where a text comes from, cited behind the character at `end_index`. */
export interface Citation {
  source: string
  title?: string | null
  cited_text?: string | null
  start_index?: number | null
  end_index?: number | null
  signature?: string | null
}

export interface TextPart {
  type: 'text'
  /** Markdown. */
  text: string
  citations?: Citation[]
}

export interface ReasoningPart {
  type: 'reasoning'
  text: string
  signature?: string | null
  id?: string | null
  /** What the step is about at present. */
  label?: string | null
}

export interface ImagePart {
  type: 'image'
  /** Base64; empty for an image that is served at `url`. */
  data: string
  mime_type: string
  width?: number | null
  height?: number | null
  id?: string | null
  url?: string | null
}

export interface AudioPart {
  type: 'audio'
  /** Base64. */
  data: string
  format: string
  channels?: number | null
  sample_rate?: number | null
  transcript?: string | null
  id?: string | null
}

export interface ToolCall {
  type: 'function' | 'web_search'
  name: string
  args: Record<string, unknown>
  status?: string | null
}

export interface WebSource {
  url: string
  title: string | null
  page_age?: string | null
}

export interface ToolResult {
  status: string
  result?: { type: 'web_search'; sources: WebSource[] } | { type: string; [field: string]: unknown } | null
}

/** A step of the assistant; it runs until it has a result. */
export interface ToolPart {
  type: 'tool'
  tool_call_id: string
  call: ToolCall
  label?: string | null
  result?: ToolResult | null
}

/** Content that is quoted from one source. */
export interface SourcePart {
  type: 'source'
  content: MessagePart[]
  source?: string | null
  title?: string | null
}

export type MessagePart = TextPart | ReasoningPart | ImagePart | AudioPart | ToolPart | SourcePart

type Delta<Part extends MessagePart> = Pick<Part, 'type'> & Partial<Omit<Part, 'type'>>

/** More of a part. A text brings one citation at a time. */
export type MessagePartDelta =
  | { type: 'text'; text?: string | null; citation?: Partial<Citation> | null }
  | Delta<ReasoningPart>
  | Delta<ImagePart>
  | Delta<AudioPart>

/** A step that began or changed; a later one may leave out the call. */
export interface ToolUpdate {
  tool_call_id: string
  call?: ToolCall | null
  label?: string | null
  result?: ToolResult | null
}

export type ChatAttachmentInput = AttachmentInput | { recording_id: Id }

export interface RecordingAttachment {
  id: Id
  title: string
  /** Hours, minutes and seconds, two digits each. */
  duration: string
  start_time: Timestamp
  /** The path of its page. */
  url: string
}

/** An attachment of a message that was sent. */
export type StoredChatAttachment =
  | { type: 'attachment'; data: Attachment }
  | { type: 'recording'; data: RecordingAttachment }
  | { type: 'unavailable'; data: { id: Id } }

export type ChatMessageStatus = 'pending' | 'running' | 'completed' | 'failed'

export interface ChatAction {
  type: 'autofill'
}

export interface ChatMessage {
  id: Id
  thread_id: Id
  /** Messages with the same parent are versions of each other. */
  parent_id: Id | null
  author_role: 'user' | 'assistant'
  status: ChatMessageStatus
  content: MessagePart[]
  actions: ChatAction[]
  attachments: StoredChatAttachment[]
  /** What the assistant wrote while it answered. */
  files: FileRecord[]
  created_at: Timestamp
  generation_id: Id | null
  feedback: AiFeedback | null
}

export interface ChatInput {
  /** Markdown with hard breaks. */
  text: string
  actions: ChatAction[]
}

interface WebSearchChoice {
  web_search: { enabled: boolean }
}

export type ChatSendBody = WebSearchChoice &
  (
    | { type: 'send'; input: ChatInput; current_message_id: Id | null; attachments: ChatAttachmentInput[] }
    | { type: 'edit'; message_id: Id; text: string }
    | { type: 'retry'; message_id: Id }
  )

export type ChatStreamEvent =
  /** Replaces an earlier one of the same message. */
  | { type: 'message'; message: ChatMessage }
  | { type: 'file-written'; message_id: Id; file: FileRecord }
  | { type: 'delta'; index: number; part: MessagePartDelta }
  | ({ type: 'tool' } & ToolUpdate)
  | { type: 'response'; new_messages: ChatMessage[]; thread: ChatThread }
  | ({ type: 'error' } & ApiError)

export type ThreadScopeItem =
  | { type: 'task'; data: Task }
  | { type: 'project'; data: Project }
  | { type: 'entity'; data: EntityItem }

/** The one item that a thread is about, where it is about one. */
export interface ThreadScope {
  task_id?: Id
  project_id?: Id
  entity_id?: Id
}

export interface ChatThread {
  id: Id
  workspace_id: Id
  /** Empty until someone names it. */
  title: string
  current_message_id: Id | null
  /** What the thread was opened on; at most one of the ids below is set. */
  scope_item: ThreadScopeItem | null
  task_id: Id | null
  project_id: Id | null
  entity_id: Id | null
  updated_at: Timestamp
  capabilities: { can_create_message: boolean; can_update: boolean; can_delete: boolean }
}
