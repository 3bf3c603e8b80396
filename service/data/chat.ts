import type { ChatMessage, ChatThread, Id } from '~/api/records.ts'

export interface ChatData {
  threads: ThreadRow[]
  /** Oldest first, in all branches. */
  chatMessages: ChatMessageRow[]
}

export type ThreadRow = Omit<ChatThread, 'scope_item' | 'capabilities'> & {
  user_id: Id
  /** It can only be read. */
  is_closed?: boolean
}

export type ChatMessageRow = Omit<ChatMessage, 'attachments' | 'files' | 'feedback' | 'generation_id'> & {
  attachments: { type: 'attachment' | 'recording'; id: Id }[]
  file_ids: Id[]
}
