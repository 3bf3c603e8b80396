import type { ChatThread, Id } from '~/api/records.ts'

export interface ChatData {
  threads: ThreadRow[]
}

export type ThreadRow = Omit<ChatThread, 'scope_item' | 'capabilities'> & { user_id: Id }
