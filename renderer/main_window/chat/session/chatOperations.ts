/*
 * Describes the three ways of asking the assistant, and derives from one operation the message
 * that is shown at once, the body that is sent and the draft that can be given back. The
 * optimistic message takes its parent from the operation, but toSendBody gets it as an argument: a
 * send that waited learns its actual parent only from the exchange before it.
 */
import type { ChatInput, ChatMessage, ChatSendBody, Id } from '~/api/index.ts'
import { toAttachmentInputs, type ChatAttachment } from '../chatAttachments.ts'
import type { ChatComposerDraft } from './chatDraft.ts'
import { withoutHardBreaks } from '../hardBreaks.ts'
import type { ShownMessage } from './liveExchange.ts'

interface OperationPlace {
  workspaceId: Id
  threadId: Id
  webSearch: boolean
}

export interface ChatSend extends OperationPlace {
  type: 'send'
  input: ChatInput
  /** The message that it follows. */
  currentMessageId: Id | null
  attachments: ChatAttachment[]
}

/** Edit and retry make another version of the message. */
export type ChatOperation =
  | ChatSend
  | (OperationPlace & { type: 'edit'; message: ShownMessage; text: string })
  | (OperationPlace & { type: 'retry'; message: ShownMessage })

/** The user's message as the thread shows it until the service has answered. */
export function createOptimisticMessage(operation: ChatOperation, id: Id): ShownMessage {
  // An edit or retry takes the parent of the message that it starts from, which makes the two
  // siblings: if the old one hangs under p, so does the new one.
  const base: Omit<ShownMessage, 'content' | 'actions' | 'attachments'> = {
    id,
    thread_id: operation.threadId,
    parent_id: operation.type === 'send' ? operation.currentMessageId : operation.message.parent_id,
    author_role: 'user',
    status: 'completed',
    files: [],
    created_at: new Date().toISOString(),
    generation_id: null,
    feedback: null,
  }
  if (operation.type === 'send') {
    const { input, attachments } = operation
    const content: ChatMessage['content'] = [{ type: 'text', text: input.text }]
    // The composer's files travel in draftAttachments, from which receiveEvent later takes the
    // previews for the service's copies.
    return { ...base, content, actions: input.actions, attachments: [], draftAttachments: attachments }
  }
  const { content, actions, attachments } = operation.message
  return {
    ...base,
    content: operation.type === 'edit' ? [{ type: 'text', text: operation.text }] : content,
    actions,
    attachments,
  }
}

/**
 * Only a send uses current_message_id; an edit or retry names the message that it starts from.
 */
export function toSendBody(operation: ChatOperation, current_message_id: Id | null): ChatSendBody {
  const web_search = { enabled: operation.webSearch }
  switch (operation.type) {
    case 'send': {
      const { input, attachments } = operation
      return {
        type: 'send',
        input,
        current_message_id,
        web_search,
        attachments: attachments.flatMap(toAttachmentInputs),
      }
    }
    case 'edit':
      return { type: 'edit', message_id: operation.message.id, text: operation.text, web_search }
    case 'retry':
      return { type: 'retry', message_id: operation.message.id, web_search }
  }
}

/** What the user wrote for it, ready to be put back into a composer. */
export function draftOfOperation(operation: ChatOperation): ChatComposerDraft | null {
  // An edit gives back its text alone, as its attachments are those of the old message. A retry
  // holds nothing newly written, so callers have to handle null.
  switch (operation.type) {
    case 'send':
      return { text: withoutHardBreaks(operation.input.text), attachments: operation.attachments }
    case 'edit':
      return { text: withoutHardBreaks(operation.text), attachments: [] }
    case 'retry':
      return null
  }
}
