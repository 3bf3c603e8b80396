/*
 * Chooses the view of a message by the role of its author and passes the thread on to it.
 */
import type { ReactNode } from 'react'
import type { ChatThreadValue } from '../thread/ChatThreadContext.ts'
import type { ShownMessage } from '../session/liveExchange.ts'
import { AssistantMessage, type AssistantMessageProps } from './AssistantMessage.tsx'
import { UserMessage } from './UserMessage.tsx'

export interface ChatMessageViewProps {
  message: ShownMessage
  /** The message that it follows, if it is on the shown branch. */
  parent: ShownMessage | undefined
  thread: ChatThreadValue
  renderAttachments: (message: ShownMessage) => ReactNode
  /** Gives the link to a page. */
  renderFileLink: AssistantMessageProps['renderFileLink']
}

export function ChatMessageView({ message, parent, thread, renderAttachments, renderFileLink }: ChatMessageViewProps) {
  // Any role other than 'user' is drawn as an answer. Its parent then serves as the question that
  // a retry sends again. Attachments are rendered only for the user's messages, file links only
  // for answers.
  if (message.author_role === 'user') {
    return <UserMessage message={message} threadState={thread} renderAttachments={renderAttachments} />
  }
  return <AssistantMessage message={message} question={parent} threadState={thread} renderFileLink={renderFileLink} />
}
