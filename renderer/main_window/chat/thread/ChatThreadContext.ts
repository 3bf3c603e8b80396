import { createContext, type RefObject } from 'react'
import type { ChatInput, ChatMessage, ChatThread, Id } from '~/api/index.ts'
import { useRequiredContext } from '../../core/useRequiredContext.ts'
import type { ChatSendOptions } from '../ChatComposer.tsx'
import type { ShownMessage } from '../session/liveExchange.ts'

/** An open thread and what can be done in it. It stays the same while an answer arrives. */
export interface ChatThreadValue {
  thread: ChatThread
  /** An answer is being written, here or elsewhere. */
  pending: boolean
  /** Like the next two it tells whether the message was accepted. */
  sendMessage: (input: ChatInput, options: ChatSendOptions) => boolean
  /** Makes another version of a message of the user's, as a retry does. */
  editMessage: (message: ShownMessage, text: string) => boolean
  retryMessage: (message: ShownMessage) => boolean
  stopMessage: () => void
  /** All versions of a message. */
  getSiblings: (message: ShownMessage) => ChatMessage[]
  selectBranch: (messageId: Id) => void
  /** Another window may begin a new branch, which must not replace the one that is being worked on. */
  stayOnBranch: () => void
  /** What the next message is written in. */
  composer: RefObject<HTMLDivElement | null>
  /** Takes the focus from a button that has done its work and goes. */
  focusComposer: () => void
}

/** What changes with every word of an answer. */
export interface ShownMessages {
  /** From the first one down to the end of the chosen branch. */
  messages: ShownMessage[]
  /** The question that is being answered, which the list keeps in view. */
  anchorMessageId: Id | null
}

export const ChatThreadContext = createContext<ChatThreadValue | null>(null)
export const ShownMessagesContext = createContext<ShownMessages | null>(null)

export const useChatThread = () => useRequiredContext(ChatThreadContext, 'useChatThread', 'a ChatThreadProvider')
export const useShownMessages = () =>
  useRequiredContext(ShownMessagesContext, 'useShownMessages', 'a ChatThreadProvider')
