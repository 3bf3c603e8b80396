/*
 * Draws the path of messages the provider shows, with a thinking line below while an answer is
 * awaited. The first render holds only the end of a long thread; deferred renders bring the rest
 * and then switch on the texts context. The thread, its actions and the shown messages come from
 * two contexts, so the components here take no thread as a prop from outside.
 */
import { memo, useDeferredValue } from 'react'
import { useLingui } from '@lingui/react/macro'
import { ChatAttachmentList } from '../attachments/ChatAttachmentList.tsx'
import { renderItemLink } from '../ChatItemLink.tsx'
import { useChatThreadState } from '../session/ChatSession.ts'
import { useChatThread, useShownMessages, type ChatThreadValue } from './ChatThreadContext.ts'
import type { ShownMessage } from '../session/liveExchange.ts'
import { ChatMessageList, ChatMessageListItem } from '../messages/ChatMessageList.tsx'
import { TextsDrawnContext } from '../messages/ChatMessageLayout.tsx'
import { ChatMessageView } from '../messages/ChatMessageView.tsx'
import { ChatThinkingIndicator } from '../messages/ChatThinkingIndicator.tsx'

/** As many as fill a window: a long thread shows its end at once, and the rest is drawn above it. */
const RECENT = 20

/**
 * The key makes another thread mount a new list, so its deferred drawing starts over from false.
 */
export function ChatThreadMessages() {
  const { t } = useLingui()
  const { thread } = useChatThread()
  return (
    <ChatMessageList key={thread.id} scrollButtonLabel={t`Scroll to latest`}>
      <Messages />
    </ChatMessageList>
  )
}

function Messages() {
  const { t } = useLingui()
  const threadValue = useChatThread()
  const { thread, pending } = threadValue
  const { messages, anchorMessageId } = useShownMessages()
  // A message found in this map keeps its earlier id as React key, so a changed id doesn't mount
  // it anew.
  const { firstIds } = useChatThreadState(thread.id)
  // False in the first render, then true in a deferred one. The texts value follows this one and
  // can't turn true before it.
  const isOpen = useDeferredValue(true, false)
  const areTextsDrawn = useDeferredValue(isOpen, false)
  // Of 50 messages, the first render takes indexes 30 to 49. Message 30 has no parent prop until
  // all are drawn.
  const shown = isOpen ? messages : messages.slice(-RECENT)
  return (
    <TextsDrawnContext value={areTextsDrawn}>
      {shown.map((message, index) => (
        <Message
          key={firstIds.get(message.id) ?? message.id}
          message={message}
          parent={message.parent_id === null ? undefined : shown[index - 1]}
          thread={threadValue}
          isAnchor={message.id === anchorMessageId}
        />
      ))}
      {pending && messages.at(-1)?.author_role === 'user' && (
        <ChatMessageListItem>
          <ChatThinkingIndicator>{t`Thinking`}</ChatThinkingIndicator>
        </ChatMessageListItem>
      )}
    </TextsDrawnContext>
  )
}

interface MessageProps {
  message: ShownMessage
  parent: ShownMessage | undefined
  /**
   * Compared by identity in memo, so a new context value draws every message again.
   */
  thread: ChatThreadValue
  isAnchor: boolean
}

/** A growing answer draws no other message anew. */
const Message = memo(function Message({ isAnchor, ...message }: MessageProps) {
  return (
    <ChatMessageListItem anchor={isAnchor} parentId={message.message.parent_id}>
      <ChatMessageView {...message} renderAttachments={renderAttachments} renderFileLink={renderItemLink} />
    </ChatMessageListItem>
  )
})

/**
 * Kept outside the components so that its identity is stable. An empty draft list still wins over
 * the stored attachments, as only null or undefined falls through.
 */
const renderAttachments = ({ draftAttachments, attachments }: ShownMessage) => (
  <ChatAttachmentList attachments={draftAttachments ?? attachments} align="end" />
)
