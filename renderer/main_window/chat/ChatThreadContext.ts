import { createContext } from 'react'
import type { ChatInput, ChatMessage, ChatThread, Id } from '~/api/index.ts'
import { useRequiredContext } from '../core/useRequiredContext.ts'
import type { ChatSendOptions } from './ChatComposer.tsx'
import type { ShownMessage } from './liveExchange.ts'

/** What a message needs of its thread. It stays the same while an answer arrives. */
export interface ChatThreadActions {
  thread: ChatThread
  /** An answer is being written, here or elsewhere. */
  pending: boolean
  /** Like the next one it makes another version of a message of the user's, and tells whether it was accepted. */
  editMessage: (message: ShownMessage, text: string) => boolean
  retryMessage: (message: ShownMessage) => boolean
  /** All versions of a message. */
  getSiblings: (message: ShownMessage) => ChatMessage[]
  selectBranch: (messageId: Id) => void
}

export interface ChatThreadValue extends ChatThreadActions {
  /** From the first one down to the end of the chosen branch. */
  messages: ShownMessage[]
  /** The question that is being answered, which the list keeps in view. */
  anchorMessageId: Id | null
  sendMessage: (input: ChatInput, options: ChatSendOptions) => boolean
  stopMessage: () => void
  /** The same without what changes with every word of an answer. */
  actions: ChatThreadActions
}

export const ChatThreadContext = createContext<ChatThreadValue | null>(null)

export const useChatThread = () => useRequiredContext(ChatThreadContext, 'useChatThread', 'a ChatThreadProvider')
