/*
 * Lays out a chat page: the app's header above, the content below, and the history in a drawer
 * from the left. The shell owns whether the history is open, while the thread itself belongs to
 * the chat session, to which selecting and deleting are passed on. The content's element is shared
 * with the drawer and, through a context, with the children, so that what they open can be placed
 * inside it.
 */
import { useState, type ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { ChatThread, Id } from '~/api/index.ts'
import { AppLayoutContent } from '~/ui/app-layout/AppLayout.tsx'
import { AppHeader } from '../../core/page/AppHeader.tsx'
import { ChatDrawer, ChatDrawerBody, ChatDrawerContainerContext, ChatDrawerPopup } from '../ChatDrawer.tsx'
import { ChatHistoryList } from '../ChatHistoryList.tsx'
import { useChatSession } from '../session/ChatSession.ts'

export interface ChatShellProps {
  /** Stands at the start of the page's header. */
  header: ReactNode
  children: ReactNode
}

/** The frame of the chat's pages, over which the history and the sources of an answer open. */
export function ChatShell({ header, children }: ChatShellProps) {
  const { threadId, openThread, discardThread } = useChatSession()
  const [historyOpen, setHistoryOpen] = useState(false)
  // State instead of a ref, because the drawers have to be drawn again once the element exists. On
  // the first render it is still null.
  const [container, setContainer] = useState<HTMLElement | null>(null)
  return (
    <ChatDrawer modal={false} open={historyOpen} onOpenChange={setHistoryOpen}>
      <AppHeader leading={header} />
      <ChatHistoryDrawer
        activeThreadId={threadId}
        container={container}
        onSelect={({ id }) => {
          setHistoryOpen(false)
          openThread(id)
        }}
        onDeleted={({ id }) => discardThread(id)}
      />
      <AppLayoutContent fill ref={setContainer} style={styles.content}>
        <ChatDrawerContainerContext value={container}>{children}</ChatDrawerContainerContext>
      </AppLayoutContent>
    </ChatDrawer>
  )
}

interface ChatHistoryDrawerProps {
  activeThreadId: Id | null
  container: HTMLElement | null
  onSelect: (thread: ChatThread) => void
  onDeleted: (thread: ChatThread) => void
}

/**
 * Takes the container for the popup and hands the rest to the list untouched. Until the container
 * is there, the popup isn't marked as contained.
 */
function ChatHistoryDrawer({ container, ...list }: ChatHistoryDrawerProps) {
  const { t } = useLingui()
  return (
    <ChatDrawerPopup
      side="left"
      container={container}
      contained={container !== null}
      showCloseButton={false}
      aria-label={t`Chats`}
    >
      <ChatDrawerBody>
        <ChatHistoryList {...list} />
      </ChatDrawerBody>
    </ChatDrawerPopup>
  )
}

/**
 * Makes the content the reference for whatever is absolutely placed in it, and cuts off what
 * reaches beyond its edges.
 */
const styles = stylex.create({ content: { position: 'relative', overflow: 'hidden' } })
