/*
 * Draws the messages of the chosen branch, and an indicator below them while the last one is still
 * the user's and an answer is pending. Each message gets the thread's `actions` rather than the
 * whole context value, which changes with every word.
 */
import { useDeferredValue } from 'react'
import { useLingui } from '@lingui/react/macro'
import { ChatAttachmentList } from './attachments/ChatAttachmentList.tsx'
import { renderItemLink } from './ChatItemLink.tsx'
import { useChatThreadState } from './ChatSession.ts'
import { useChatThread } from './ChatThreadContext.ts'
import type { ShownMessage } from './liveExchange.ts'
import { ChatMessageList, ChatMessageListItem } from './messages/ChatMessageList.tsx'
import { ChatMessageView } from './messages/ChatMessageView.tsx'
import { ChatThinkingIndicator } from './messages/ChatThinkingIndicator.tsx'

/**
 * An empty list of draft attachments still counts: only null or undefined lets the stored ones
 * through.
 */
const renderAttachments = ({ draftAttachments, attachments }: ShownMessage) => (
  <ChatAttachmentList attachments={draftAttachments ?? attachments} align="end" />
)

/** As many as fill a window: a long thread shows its end at once, and the rest is drawn above it. */
const RECENT = 20

export function ChatThreadMessages() {
  const { t } = useLingui()
  const { thread, messages, pending, anchorMessageId, actions } = useChatThread()
  // A message with an entry here keeps that earlier id as its key, so its row isn't built anew
  // when the id changes.
  const { firstIds } = useChatThreadState(thread.id)
  // False in the first render, then true in a deferred one that React may interrupt. This happens
  // once for each mount.
  const isOpen = useDeferredValue(true, false)
  // Of 45 messages the first pass shows those at index 25 to 44. The one at 25 has no predecessor
  // in the cut list, so its parent is undefined until the second pass.
  const shown = isOpen ? messages : messages.slice(-RECENT)
  return (
    <ChatMessageList key={thread.id} scrollButtonLabel={t`Scroll to latest`}>
      {shown.map((message, index) => (
        <ChatMessageListItem key={firstIds.get(message.id) ?? message.id} anchor={message.id === anchorMessageId}>
          <ChatMessageView
            message={message}
            parent={message.parent_id === null ? undefined : shown[index - 1]}
            thread={actions}
            renderAttachments={renderAttachments}
            renderFileLink={renderItemLink}
          />
        </ChatMessageListItem>
      ))}
      {pending && messages.at(-1)?.author_role === 'user' && (
        <ChatThinkingIndicator>{t`Thinking`}</ChatThinkingIndicator>
      )}
    </ChatMessageList>
  )
}
