/*
 * Merges the stored messages of a thread with the live exchanges of this window, chooses a leaf,
 * and hands down the path to that leaf. One context carries the thread and its actions, the other
 * the shown messages, so a growing answer changes only the second as long as the stored list stays
 * the same. When an answer is under way that no stream here brings, the stored list is read again
 * at growing intervals. The actions compute their leaf when called, from the session store.
 */
import { useCallback, useEffect, useMemo, useRef, useState, type ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { ChatMessage, ChatThread, Id } from '~/api/index.ts'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { errorMessage } from '../../core/errors/errorMessage.ts'
import { useOperationCaches } from '../../core/query/useOperation.ts'
import type { ChatOperation } from '../session/chatOperations.ts'
import { useChatSession, useChatThreadState } from '../session/ChatSession.ts'
import { ChatThreadContext, ShownMessagesContext, type ChatThreadValue } from './ChatThreadContext.ts'
import { isAssistantGenerating, type ShownMessage } from '../session/liveExchange.ts'
import { useStopMessage } from './threadMutations.ts'
import { chosenLeaf, deepestLeaf, mergeMessages, pathToLeaf, siblingMessages } from './threadTree.ts'

/** When an answer that no stream brings is read again, in ms: soon at first, as after a line was cut. */
const READ_AGAIN_MS = { first: 1000, longest: 10_000 }

export interface ChatThreadProviderProps {
  thread: ChatThread
  /** All messages of all branches, as the service has them. */
  messages: ChatMessage[]
  children: ReactNode
}

/** Joins a thread's stored messages with what this window sends and receives. */
export function ChatThreadProvider({ thread: latest, messages: stored, children }: ChatThreadProviderProps) {
  // Everything below uses this thread rather than the latest one, whose current message may not be
  // in the stored list yet.
  const thread = useThreadInStep(latest, stored)
  const { leafId, exchanges, dispatch } = useChatThreadState(thread.id)
  const isStreaming = dispatch.status === 'streaming'
  const generating = useMemo(() => findGenerating(stored), [stored])
  // A stream already brings the answer, so polling gets no id while one runs.
  usePolling(thread, isStreaming ? undefined : generating?.id)
  const value = useThreadValue(thread, stored, isStreaming, generating)

  const live = exchanges.flatMap((exchange) => exchange.messages)
  const messages = mergeMessages<ShownMessage>(stored, live)
  // An answer may arrive more slowly than those behind it, which are complete then.
  const leaf = chosenLeaf(messages, thread, live.at(-1)?.id ?? leafId)
  // The anchor is the first question of the first live exchange, or null when there is none. Later
  // exchanges don't move it.
  const shown = {
    messages: pathToLeaf(messages, leaf),
    anchorMessageId: exchanges[0]?.messages.find(({ author_role }) => author_role === 'user')?.id ?? null,
  }
  return (
    <ChatThreadContext value={value}>
      <ShownMessagesContext value={shown}>{children}</ShownMessagesContext>
    </ChatThreadContext>
  )
}

/** A thread may be read before the messages that were written elsewhere. Until they are here it ends where it did. */
function useThreadInStep(thread: ChatThread, messages: ChatMessage[]): ChatThread {
  const { current_message_id: latest } = thread
  const [current_message_id, setCurrent] = useState(latest)
  // A null current message belongs to an empty thread and has nothing to wait for.
  const isHere = latest === null || messages.some(({ id }) => id === latest)
  // Setting state during render makes React render again at once, before the children. The second
  // check ends this, since both ids are equal then.
  if (isHere && latest !== current_message_id) setCurrent(latest)
  return useMemo(() => ({ ...thread, current_message_id }), [thread, current_message_id])
}

/**
 * The first running assistant message wins, as answers may be queued behind it. Without one, the
 * last message that counts as generating is taken.
 */
const findGenerating = (messages: ChatMessage[]): ChatMessage | undefined =>
  messages.find(({ author_role, status }) => author_role === 'assistant' && status === 'running') ??
  messages.findLast(isAssistantGenerating)

/**
 * Invalidates the message list after 1, 2, 4 and 8 seconds, then every 10: twice 8000 is 16000,
 * which the limit cuts to 10000. Another answer id starts again at 1 second.
 */
function usePolling({ workspace_id, id }: ChatThread, answerId: Id | undefined): void {
  const caches = useOperationCaches()
  useEffect(() => {
    if (answerId === undefined) return undefined
    let timer: ReturnType<typeof setTimeout>
    const readAfter = (delay: number) => {
      timer = setTimeout(() => {
        caches.invalidate(['listThreadMessages'], { path: { workspace_id, thread_id: id } })
        readAfter(Math.min(2 * delay, READ_AGAIN_MS.longest))
      }, delay)
    }
    readAfter(READ_AGAIN_MS.first)
    // Runs when the answer is done, when another takes its place and on unmount. The variable
    // holds the newest timer, so clearing it ends the whole chain.
    return () => {
      clearTimeout(timer)
      // The answer may have given the thread its title.
      caches.invalidate(['getThread'], { path: { workspace_id, thread_id: id } })
    }
  }, [caches, workspace_id, id, answerId])
}

function useThreadValue(
  thread: ChatThread,
  stored: ChatMessage[],
  isStreaming: boolean,
  generating: ChatMessage | undefined,
): ChatThreadValue {
  const { send, store, webSearch } = useChatSession()
  const stop = useStop(thread)
  const composer = useRef<HTMLDivElement>(null)
  // Covers both an answer streamed here and one known only from the stored messages.
  const pending = isStreaming || generating !== undefined
  return useMemo(() => {
    const place = { workspaceId: thread.workspace_id, threadId: thread.id }
    // Reads the leaf from the store on each call, so an action that runs before the next render
    // still sees the latest choice.
    const currentLeaf = () => chosenLeaf(stored, thread, store.getState(thread.id).leafId)
    const focusComposer = () => composer.current?.querySelector('textarea')?.focus()
    // Shared by edit and retry. Both are refused with false while an answer is pending, whereas
    // sendMessage hands its question on even then.
    function sendAgain(operation: ChatOperation): boolean {
      const hasSent = !pending && send(operation)
      if (hasSent) focusComposer()
      return hasSent
    }
    return {
      thread,
      pending,
      sendMessage(input, options) {
        // The options are spread last and so win over the fields before them.
        return send({ type: 'send', ...place, input, currentMessageId: currentLeaf(), ...options })
      },
      editMessage: (message, text) => sendAgain({ type: 'edit', ...place, message, text, webSearch }),
      retryMessage: (message) => sendAgain({ type: 'retry', ...place, message, webSearch }),
      stopMessage() {
        // The answer may not have an id yet, so this waits for the store. If that yields none, the
        // stored generating message is stopped, and without either no request is made.
        void store.whenAnswering(thread.id).then((answering) => {
          const messageId = answering ?? generating?.id
          if (messageId) void stop(messageId)
        })
        // Doesn't wait for the stop, so typing can go on at once.
        focusComposer()
      },
      getSiblings: (message) => siblingMessages(stored, message),
      selectBranch(messageId) {
        // The chosen message may have replies, so the branch is followed down to its end. While an
        // answer is pending the choice is ignored.
        if (!pending) store.selectLeaf(thread.id, deepestLeaf(stored, messageId))
      },
      // Stores the leaf that is in force now as an explicit choice. An empty thread has none to
      // store.
      stayOnBranch() {
        const leaf = currentLeaf()
        if (leaf !== null && !pending) store.selectLeaf(thread.id, leaf)
      },
      composer,
      focusComposer,
    }
  }, [thread, stored, pending, generating, send, store, webSearch, stop])
}

/** Asks the service to end an answer, once at a time. What it has written so far still arrives. */
function useStop({ workspace_id, id }: ChatThread): (messageId: Id) => Promise<void> {
  const { t } = useLingui()
  const toasts = useToastManager()
  const { mutateAsync: stop, isPending } = useStopMessage()
  return useCallback(
    async (message_id) => {
      if (isPending) return
      // Failures end in a toast, so the caller can drop the promise without an unhandled
      // rejection.
      try {
        await stop({ path: { workspace_id, thread_id: id, message_id } })
        toasts.add({ title: t`Response stopped` })
      } catch (error) {
        toasts.add({ title: t`Couldn't stop response`, description: errorMessage(t, error), type: 'danger' })
      }
    },
    [workspace_id, id, stop, isPending, toasts, t],
  )
}
