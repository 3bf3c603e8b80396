import type { ChatMessage, ChatStreamEvent, FileRecord, Id } from '~/api/index.ts'
import type { ChatAttachment } from '../chatAttachments.ts'
import { applyMessagePartDelta, upsertToolPart, type IndexedPart } from '../messageParts.ts'

/** A message as the thread shows it. Those of a running exchange know more than the service's record does. */
export interface ShownMessage extends Omit<ChatMessage, 'attachments'> {
  attachments: ChatAttachment[]
  /** Its answer arrives in this window. */
  isStreaming?: boolean
  /** What the composer held, shown until the service has stored it. */
  draftAttachments?: ChatAttachment[]
}

export const isAssistantGenerating = ({ author_role, status, isStreaming }: ShownMessage): boolean =>
  author_role === 'assistant' && (isStreaming === true || status === 'pending' || status === 'running')

/** What has arrived of one exchange so far. */
export interface ReceivedExchange {
  messages: ShownMessage[]
  /** The parts of the latest message, to which deltas add. */
  parts: IndexedPart[]
  latestId: Id | null
}

export const NOTHING_RECEIVED: ReceivedExchange = { messages: [], parts: [], latestId: null }

function putById<Item extends { id: Id }>(items: Item[], item: Item): Item[] {
  return items.some(({ id }) => id === item.id)
    ? items.map((other) => (other.id === item.id ? item : other))
    : [...items, item]
}

const changeMessage = (
  received: ReceivedExchange,
  id: Id | null,
  change: (message: ShownMessage) => Partial<ShownMessage>,
): ShownMessage[] =>
  received.messages.map((message) => (message.id === id ? { ...message, ...change(message) } : message))

const withParts = (received: ReceivedExchange, parts: IndexedPart[]): ReceivedExchange =>
  parts === received.parts
    ? received
    : {
        ...received,
        parts,
        messages: changeMessage(received, received.latestId, () => ({ content: parts.map(({ part }) => part) })),
      }

export type ReceivedEvent = Exclude<ChatStreamEvent, { type: 'error' | 'response' }>

/** Images that were sent from here go on showing while the service's copies load. */
function withPreviews(message: ChatMessage, { draftAttachments = [] }: ShownMessage): ShownMessage {
  const previews = draftAttachments.flatMap((draft) => (draft.type === 'upload' ? [draft.previewUri] : []))
  const attachments = message.attachments.map((attachment) =>
    attachment.type === 'attachment' && attachment.data.source.type === 'upload'
      ? { ...attachment, previewUri: previews.shift() }
      : attachment,
  )
  return { ...message, attachments }
}

/** `sent` is the message as it showed until now. */
export function receiveEvent(received: ReceivedExchange, event: ReceivedEvent, sent: ShownMessage): ReceivedExchange {
  switch (event.type) {
    case 'message': {
      const { message } = event
      const shown =
        message.author_role === 'assistant'
          ? { ...message, isStreaming: message.status === 'running' }
          : withPreviews(message, sent)
      return { messages: putById<ShownMessage>(received.messages, shown), parts: [], latestId: message.id }
    }
    case 'file-written':
      return {
        ...received,
        messages: changeMessage(received, event.message_id, ({ files }) => ({
          files: putById<FileRecord>(files, event.file),
        })),
      }
    case 'delta':
      return withParts(received, applyMessagePartDelta(received.parts, event))
    case 'tool':
      return withParts(received, upsertToolPart(received.parts, event))
  }
}
