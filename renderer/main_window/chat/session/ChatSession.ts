import { createContext, useCallback, useRef, useSyncExternalStore } from 'react'
import type { ChatInput, Id } from '~/api/index.ts'
import { useRequiredContext } from '../../core/useRequiredContext.ts'
import type { ChatAttachment } from '../chatAttachments.ts'
import type { ChatOperation } from './chatOperations.ts'
import type { ChatSessionStore, ChatThreadState } from './ChatSessionStore.ts'
import type { ChatContextSource } from '../contextSource.ts'
import type { ChatComposerDraft, ChatDrafts } from './chatDraft.ts'

/** Where the chat shows: as a page of its own, or beside another. */
export type ChatSurface = 'page' | 'panel'

export interface StartChatOptions {
  input: ChatInput
  surface: ChatSurface
  /** What the chat is about; by default the item that the page shows. */
  contextSource?: ChatContextSource
  /** Go on in the open thread if it is about the same. */
  reuseActiveThread?: boolean
  /** By default as the user has set it. */
  webSearch?: boolean
  attachments?: ChatAttachment[]
  /** Names the composer that it comes from: what is written there until the chat shows goes on in the chat. */
  draftKey?: string
}

/** What a window knows of the chat, for its pages, its side panel and whatever starts a chat. */
export interface ChatSession {
  threadId: Id | null
  surface: ChatSurface
  /** Whether the side panel is open; it stays out of view on the chat's own page. */
  panelOpen: boolean
  setPanelOpen: (open: boolean) => void
  /** Nothing shows the place where a new chat begins. */
  openThread: (threadId: Id | null) => void
  /** Tells whether a message was sent. The user has been told why when it wasn't. */
  startChat: (options: StartChatOptions) => Promise<boolean>
  isCreatingThread: boolean
  /** Leaves a thread that was deleted. */
  discardThread: (threadId: Id) => void
  contextSource: ChatContextSource | undefined
  webSearch: boolean
  setWebSearch: (enabled: boolean) => void
  getDraft: (key: string) => ChatComposerDraft
  setDraft: (key: string, draft: ChatComposerDraft) => void
  drafts: ChatDrafts
  /** Tells whether the message was accepted. */
  send: (operation: ChatOperation) => boolean
  store: ChatSessionStore
}

export const ChatSessionContext = createContext<ChatSession | null>(null)

export const useChatSession = () => useRequiredContext(ChatSessionContext, 'useChatSession', 'a ChatSessionProvider')

/** What this window sends and receives in a thread. */
export function useChatThreadState(threadId: Id): ChatThreadState {
  const { store } = useChatSession()
  const subscribe = useCallback(
    (listener: () => void) => {
      // An answer may arrive faster than a window draws.
      let frame = 0
      const tell = () => {
        frame = 0
        listener()
      }
      const unsubscribe = store.subscribe(threadId, () => (frame ||= requestAnimationFrame(tell)))
      return () => {
        cancelAnimationFrame(frame)
        unsubscribe()
      }
    },
    [store, threadId],
  )
  return useSyncExternalStore(subscribe, () => store.getState(threadId))
}

const isUnanswered = ({ dispatch }: ChatThreadState) =>
  dispatch.status === 'streaming' && dispatch.assistantMessageId === null

/** For a button that asks something by itself: it takes no more presses until the answer has begun. */
export function useAskOnce() {
  const { threadId, store, isCreatingThread, startChat } = useChatSession()
  const key = threadId ?? ''
  const subscribe = useCallback((listener: () => void) => store.subscribe(key, listener), [store, key])
  const isWaiting = useSyncExternalStore(subscribe, () => isUnanswered(store.getState(key)))
  const isStarting = useRef(false)
  async function ask(options: StartChatOptions): Promise<void> {
    if (isStarting.current || isUnanswered(store.getState(key))) return
    isStarting.current = true
    await startChat(options)
    isStarting.current = false
  }
  return { isAsking: isCreatingThread || isWaiting, ask: (options: StartChatOptions) => void ask(options) }
}
