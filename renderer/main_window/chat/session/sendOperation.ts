/*
 * Starts a chat operation and ties its stream to the query caches, the drafts and the toasts. What
 * isn't worth sending is turned away; the rest goes to the store, which calls back as events
 * arrive. A copy of the draft is kept from the start and ends with the first message that comes
 * back. When nothing does, the stored thread is searched, and the text returns to the composer
 * only if the message isn't found there.
 */
import { msg } from '@lingui/core/macro'
import { notifyManager, type QueryClient } from '@tanstack/react-query'
import type { OperationCaches } from '~/api/caches.ts'
import { api, type ApiClient, type ChatMessage } from '~/api/index.ts'
import { Logger } from '~/bridge/logger.ts'
import { isAuthorizationError } from '~/bridge/signInErrors.ts'
import { whenComposed } from '~/ui/field/composition.ts'
import type { Translate } from '~/ui/format/format.ts'
import type { ToastManager } from '~/ui/toast/toastManager.ts'
import { errorMessage } from '../../core/errors/errorMessage.ts'
import { refreshAfterFileWritten, refreshAfterTool } from './chatCacheEffects.ts'
import { draftOfOperation, type ChatOperation } from './chatOperations.ts'
import type { ChatDispatchCallbacks, ChatSessionStore } from './ChatSessionStore.ts'
import type { ChatDrafts } from './chatDraft.ts'
import type { ShownMessage } from './liveExchange.ts'
import { messagePlainText } from '../messageParts.ts'
import { ChatStreamError } from './streamChatMessages.ts'
import { mergeLiveMessages, mergeStoredMessages, updateThreadInCaches } from '../thread/threadCaches.ts'
import { siblingMessages } from '../thread/threadTree.ts'

const logger = new Logger('chat')

/** On a line that has gone silent the text comes back to its writer after this. */
const CHECK_MS = 10_000

export interface ChatSurroundings {
  store: ChatSessionStore
  drafts: ChatDrafts
  client: ApiClient
  cache: QueryClient
  caches: OperationCaches
  toasts: ToastManager
  translate: Translate
}

/**
 * Text made of spaces alone counts as empty, but attachments are enough without text. An edit
 * counts those of the message that it changes.
 */
function isWorthSending(operation: ChatOperation): boolean {
  switch (operation.type) {
    case 'send':
      return operation.input.text.trim() !== '' || operation.attachments.length > 0
    case 'edit':
      return operation.text.trim() !== '' || operation.message.attachments.length > 0
    case 'retry':
      return true
  }
}

/** Sends, edits or retries a message, and tells whether it did. The outcome shows in the thread or as a toast. */
export function sendOperation(surroundings: ChatSurroundings, operation: ChatOperation): boolean {
  const { store } = surroundings
  if (!isWorthSending(operation)) return false
  // A send may join a thread that is streaming, because the store lets it wait for its turn. It
  // has no such queue for edits and retries, so they are refused here.
  if (operation.type !== 'send' && store.isStreaming(operation.threadId)) return false
  // The result isn't awaited: true means that the operation was handed over, not that it has
  // arrived.
  void store.dispatch(callbacksFor(surroundings, operation), operation)
  return true
}

function callbacksFor(surroundings: ChatSurroundings, operation: ChatOperation): ChatDispatchCallbacks {
  const { client, cache, caches, drafts } = surroundings
  const { workspaceId, threadId } = operation
  const path = { workspace_id: workspaceId, thread_id: threadId }
  // Taken before anything is sent, so that findStored can tell a question that was there already
  // from the one that this operation stores.
  const known = new Set(caches.get('listThreadMessages', { path }).flatMap((list) => list.map(({ id }) => id)))
  const draft = draftOfOperation(operation)
  // Ends the kept copy. Several callbacks of one exchange call it, so calling it again has to be
  // harmless.
  const endSent = draft ? drafts.keepSent(threadId, draft) : () => {}

  /** The service may have got the message, and only its answer was lost: gives what it has of the exchange. */
  async function findStored(message: ShownMessage): Promise<ChatMessage[]> {
    // A read that yields no data is treated like an empty thread.
    const { data = [] } = await api.listThreadMessages({ client, path, signal: AbortSignal.timeout(CHECK_MS) })
    // What was sent after it without knowing of it has taken its place in the conversation.
    const question = siblingMessages(data, message).at(-1)
    // Take the retry of a message m1 that never reached the service: the last sibling is m1
    // itself, with the same text. Its id is known, so nothing counts as stored.
    if (!question || known.has(question.id) || !isSameText(question, message)) return []
    // The store receives these in order, so the question has to come before its answers. Only
    // direct replies belong to the exchange.
    return [question, ...data.filter(({ parent_id }) => parent_id === question.id)]
  }

  return {
    client,
    // After a failure without any reply this also runs with an empty list, once onUnanswered has
    // dealt with the draft.
    updateMessages(messages) {
      endSent()
      mergeLiveMessages(client, cache, operation, messages)
    },
    // The store removes its live exchange as soon as this is done. The stored messages have to be
    // in the caches and on the screens by then, or the exchange would briefly vanish from the
    // thread.
    async onResponse(messages, thread) {
      endSent()
      mergeStoredMessages(caches, operation, messages)
      updateThreadInCaches(caches, thread)
      await untilShown()
    },
    invalidateThread: () => caches.invalidate(['getThread'], { path }),
    invalidateMessages: () => caches.invalidate(['listThreadMessages'], { path }),
    onFileWritten: (file) => refreshAfterFileWritten(caches, file),
    onToolSettled: (workspace, part) => refreshAfterTool(caches, workspace, part),
    // The kept copy ends only after both waits, directly before the stored messages or the
    // returned draft take its place, so the text is held somewhere throughout. A retry has no
    // draft to give back.
    async onUnanswered(message) {
      const stored = await findStored(message)
      await whenComposed()
      endSent()
      if (stored.length > 0) {
        mergeStoredMessages(caches, operation, stored)
        await untilShown()
      } else if (draft) drafts.giveBack(threadId, draft)
      return stored
    },
    onError: (error, wasSent) => showFailure(surroundings, error, wasSent),
    captureError: (error, { responded, webSearch }) =>
      logger.error(error, 'Chat stream failed', {
        operation: operation.type,
        workspace_id: workspaceId,
        thread_id: threadId,
        responded,
        web_search: webSearch,
      }),
  }
}

/** Until every screen has heard of what was written to the caches. */
const untilShown = () => new Promise<void>((resolve) => notifyManager.schedule(resolve))

/**
 * Compares text alone, since the message that was sent may still hold its files as
 * draftAttachments.
 */
const isSameText = (stored: ChatMessage, sent: ShownMessage): boolean =>
  messagePlainText(stored.content) === messagePlainText(sent.content)

/**
 * The store doesn't call for this when the line merely went silent after something had arrived.
 */
function showFailure({ toasts, translate }: ChatSurroundings, error: unknown, wasSent: boolean): void {
  toasts.add({
    title: translate(msg`Couldn't send message`),
    description: describeFailure(translate, error, wasSent),
    type: 'danger',
  })
}

/**
 * The order decides the wording: first the error that the stream reported from the service, then a
 * failed authorization, and only then the connection. If the line breaks after the first message,
 * wasSent is true and the user is told to wait for the answer.
 */
function describeFailure(translate: Translate, error: unknown, wasSent: boolean): string {
  if (error instanceof ChatStreamError) return errorMessage(translate, error.apiError)
  if (isAuthorizationError(error)) return errorMessage(translate, error)
  // What the service didn't say itself is the line's fault. Nobody is to send twice what has arrived.
  return translate(
    wasSent
      ? msg`The connection was lost. The answer appears here once it is complete.`
      : msg`Check your internet connection, then try again.`,
  )
}
