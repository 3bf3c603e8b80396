/*
 * Builds the value that a thread's components share. The stored messages of all branches are
 * merged with those of the exchanges in this window, one leaf is chosen, and the path down to it
 * becomes the visible list. Sending, editing and retrying go through the session, while choosing a
 * branch only sets the leaf in its store. An answer is pending when it streams here or when the
 * stored messages show one in the making; in the second case alone the messages are polled.
 */
import { useEffect, useMemo, type ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { ChatMessage, ChatThread, Id } from '~/api/index.ts'
import { useToastManager } from '~/ui/toast/toast-manager.ts'
import { useFailureToast } from '../core/errors/useFailureToast.ts'
import { useOperationCaches } from '../core/query/useOperation.ts'
import { useChatSession, useChatThreadState } from './ChatSession.ts'
import { ChatThreadContext, type ChatThreadActions, type ChatThreadValue } from './ChatThreadContext.ts'
import { isAssistantGenerating, type ShownMessage } from './liveExchange.ts'
import { useStopMessage } from './threadMutations.ts'
import { chosenLeaf, deepestLeaf, mergeMessages, pathToLeaf, siblingMessages } from './threadTree.ts'

/** How often an answer that is written for another window is read again. */
const POLL_MS = 10_000

export interface ChatThreadProviderProps {
  thread: ChatThread
  /** All messages of all branches, as the service has them. */
  messages: ChatMessage[]
  children: ReactNode
}

/** Joins a thread's stored messages with what this window sends and receives. */
export function ChatThreadProvider({ thread, messages: stored, children }: ChatThreadProviderProps) {
  const { send } = useChatSession()
  const { leafId, exchanges, dispatch } = useChatThreadState(thread.id)
  const isStreaming = dispatch.status === 'streaming'
  const generating = useMemo(() => findGenerating(stored), [stored])
  // While this window streams an answer itself, its words arrive that way and nothing is polled.
  usePolling(thread, generating !== undefined && !isStreaming)

  const actions = useThreadActions(thread, stored, isStreaming || generating !== undefined)
  // The answer that streams here goes first. If its id isn't known yet, the stored one is taken,
  // and without either there is nothing to stop.
  const stopMessage = useStop(thread, (isStreaming && dispatch.assistantMessageId) || generating?.id)
  const live = exchanges.flatMap((exchange) => exchange.messages)
  const messages = mergeMessages<ShownMessage>(stored, live)
  // An answer may arrive more slowly than those behind it, which are complete then.
  const leaf = chosenLeaf(messages, thread, live.at(-1)?.id ?? leafId)
  const value: ChatThreadValue = {
    ...actions,
    actions,
    messages: pathToLeaf(messages, leaf),
    anchorMessageId: exchanges[0]?.messages.find(({ author_role }) => author_role === 'user')?.id ?? null,
    // The visible leaf goes along as the current message, so that the branch on screen is named as
    // the one to continue.
    sendMessage: (input, options) =>
      send({ type: 'send', ...placeOf(thread), input, currentMessageId: leaf, ...options }),
    stopMessage,
  }
  return <ChatThreadContext value={value}>{children}</ChatThreadContext>
}

const placeOf = ({ workspace_id, id }: ChatThread) => ({ workspaceId: workspace_id, threadId: id })

/**
 * A running answer wins wherever it stands in the list. Only without one is the last message taken
 * that counts as generating.
 */
const findGenerating = (messages: ChatMessage[]): ChatMessage | undefined =>
  messages.find(({ author_role, status }) => author_role === 'assistant' && status === 'running') ??
  messages.findLast(isAssistantGenerating)

/**
 * The first reading comes a full interval after the start, not at once. The timer ends with the
 * answer, with a change of thread or with the provider.
 */
function usePolling({ workspace_id, id }: ChatThread, isGenerating: boolean): void {
  const caches = useOperationCaches()
  useEffect(() => {
    if (!isGenerating) return undefined
    const read = () => caches.invalidate(['listThreadMessages'], { path: { workspace_id, thread_id: id } })
    const timer = setInterval(read, POLL_MS)
    return () => clearInterval(timer)
  }, [caches, workspace_id, id, isGenerating])
}

/**
 * Live messages are no dependency here, so the object stays the same while words arrive. It
 * changes when `pending` does, at the beginning and the end of an answer.
 */
function useThreadActions(thread: ChatThread, stored: ChatMessage[], pending: boolean): ChatThreadActions {
  const { send, store, webSearch } = useChatSession()
  return useMemo(
    () => ({
      thread,
      pending,
      // While an answer is pending, this and the next one send nothing and return false, which
      // tells the caller that the message wasn't accepted.
      editMessage: (message, text) => !pending && send({ type: 'edit', ...placeOf(thread), message, text, webSearch }),
      retryMessage: (message) => !pending && send({ type: 'retry', ...placeOf(thread), message, webSearch }),
      getSiblings: (message) => siblingMessages(stored, message),
      selectBranch(messageId) {
        // The leaf must be the end of a branch, as the path is drawn no further than to it.
        // Choosing an earlier version of a question thus leads to the end of what followed it,
        // instead of stopping at the question.
        if (!pending) store.selectLeaf(thread.id, deepestLeaf(stored, messageId))
      },
    }),
    [thread, stored, pending, send, store, webSearch],
  )
}

/** Asks the service to end an answer. What it has written so far still arrives. */
function useStop({ workspace_id, id }: ChatThread, message_id: Id | undefined): () => void {
  const { t } = useLingui()
  const toasts = useToastManager()
  const showFailure = useFailureToast()
  const { mutateAsync: stop, isPending } = useStopMessage()
  // The declared type returns nothing, so callers don't wait for the promise. Errors are therefore
  // caught inside and shown, and a second call during a running request is dropped.
  return async () => {
    if (!message_id || isPending) return
    try {
      await stop({ path: { workspace_id, thread_id: id, message_id } })
      toasts.add({ title: t`Response stopped` })
    } catch (error) {
      showFailure(t`Couldn't stop response`, error)
    }
  }
}
