/*
 * Fills the chat's side panel with a header and, below it, either the open thread or the landing
 * view for a new chat. Which of them shows follows from threadId in the shared chat session: the
 * header's buttons and the history list change the session, and header and body both render from
 * it. Leaving, by the X button or by Escape, first moves the focus out and then closes the panel.
 * The body also hands its own element down as the container for chat drawers.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { ArrowsOutSimpleIcon } from '@phosphor-icons/react/ArrowsOutSimple'
import { CaretDownIcon } from '@phosphor-icons/react/CaretDown'
import { ClockCounterClockwiseIcon } from '@phosphor-icons/react/ClockCounterClockwise'
import { NotePencilIcon } from '@phosphor-icons/react/NotePencil'
import { XIcon } from '@phosphor-icons/react/X'
import * as stylex from '@stylexjs/stylex'
import type { ChatThread } from '~/api/index.ts'
import { AppLayoutHeader } from '~/ui/app-layout/AppLayoutHeader.tsx'
import { Button } from '~/ui/button/Button.tsx'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Popover, PopoverContent, PopoverTrigger } from '~/ui/popover/Popover.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { ChatDrawerContainerContext } from '../../chat/ChatDrawer.tsx'
import { ChatHistoryList } from '../../chat/ChatHistoryList.tsx'
import { ChatLanding } from '../../chat/ChatLanding.tsx'
import { useChatSession } from '../../chat/session/ChatSession.ts'
import { ChatThreadLoader } from '../../chat/thread/ChatThreadLoader.tsx'
import { ThreadActionsMenu } from '../../chat/thread/ThreadActionsMenu.tsx'
import { useThread } from '../../chat/thread/threadQueries.ts'
import { AppLink } from '../../core/navigation/AppLink.tsx'
import { useWorkspace } from '../../core/session/session.ts'

/** Closes the panel from within, and goes on at the button that opens it. */
function useLeavePanel() {
  // Both ways out use this hook, so that the focus is handled alike.
  const { setPanelOpen } = useChatSession()
  return () => {
    // The toggle is found by its aria-controls attribute, which must keep the value chat. The
    // focus moves before the panel closes, because closing unmounts the focused element and would
    // leave the focus nowhere. If no toggle is on the page, the panel closes all the same.
    document.querySelector<HTMLElement>('[aria-controls=chat]')?.focus()
    setPanelOpen(false)
  }
}

/** The side panel's content. */
export function ChatPanelBody() {
  // The thread's id is also the loader's key, so switching from one thread to another mounts a
  // fresh loader and carries no local state over.
  const { threadId } = useChatSession()
  const leave = useLeavePanel()
  // Kept in state and not in a ref, because the drawers' context must render again once the
  // element exists. It is null on the first render.
  const [container, setContainer] = useState<HTMLElement | null>(null)
  return (
    <Column
      fill="vertical"
      onKeyDown={({ key, currentTarget, target, defaultPrevented, nativeEvent }) => {
        // Menus and dialogs that were opened from here stand elsewhere in the page.
        const isOwn = currentTarget.contains(target as Node) && !defaultPrevented
        // An Escape pressed during text composition belongs to the input method, where it drops
        // the unfinished word, and must not close the panel.
        if (key === 'Escape' && isOwn && !nativeEvent.isComposing) leave()
      }}
    >
      <ChatPanelHeader />
      <Column ref={setContainer} fill="vertical" style={styles.body}>
        <ChatDrawerContainerContext value={container}>
          {threadId ? <ChatThreadLoader key={threadId} threadId={threadId} /> : <ChatLanding />}
        </ChatDrawerContainerContext>
      </Column>
    </Column>
  )
}

function ChatPanelHeader() {
  const { t } = useLingui()
  // The id serves the query, while url_key builds the links.
  const { id, url_key } = useWorkspace()
  const { threadId, openThread, discardThread } = useChatSession()
  const leave = useLeavePanel()
  // With no chat open the query is switched off. The checks for a null threadId below also keep
  // any data it may still hold from being shown.
  const { data: thread } = useThread(id, threadId ?? '', { enabled: threadId !== null })
  // In a workspace with the url_key acme, thread t1 leads to /acme/chat/t1, and a new chat to
  // /acme/chat.
  const fullPage = threadId ? `/${url_key}/chat/${threadId}` : `/${url_key}/chat`
  return (
    <AppLayoutHeader style={styles.header}>
      <ChatThreadPicker thread={threadId === null ? undefined : thread} />
      {threadId !== null && thread && <ThreadActionsMenu thread={thread} onDeleted={() => discardThread(thread.id)} />}
      <IconButton Icon={NotePencilIcon} label={t`New chat`} onClick={() => openThread(null)} />
      <IconButton
        Icon={ArrowsOutSimpleIcon}
        label={t`Open full page`}
        nativeButton={false}
        render={<AppLink href={fullPage} />}
      />
      <IconButton Icon={XIcon} label={t`Close`} onClick={leave} />
    </AppLayoutHeader>
  )
}

/** Names the chat that is open, and leads to the others about the same. */
function ChatThreadPicker({ thread }: { thread: ChatThread | undefined }) {
  const { t } = useLingui()
  // A thread deleted from the list is reported to the session by its id, and need not be the one
  // that is open.
  const { contextSource, openThread, discardThread } = useChatSession()
  // The popover is controlled so that choosing a thread can close it. Without a thread, for a new
  // chat or one still loading, the trigger is a history icon beside a fixed name. With one, the
  // title itself is the trigger.
  const [open, setOpen] = useState(false)
  return (
    <Popover open={open} onOpenChange={setOpen}>
      {thread ? (
        <span {...stylex.props(styles.title)}>
          <PopoverTrigger
            render={
              <Button variant="ghost" size="sm" IconEnd={CaretDownIcon} style={styles.picker}>
                {thread.title || t`New chat`}
              </Button>
            }
          />
        </span>
      ) : (
        <>
          <PopoverTrigger render={<IconButton Icon={ClockCounterClockwiseIcon} label={t`Chat history`} />} />
          <Text variant="label2" truncate style={styles.title}>
            Tavrin AI
          </Text>
        </>
      )}
      <PopoverContent align="start" aria-label={t`Chat history`} style={styles.history}>
        <ChatHistoryList
          activeThreadId={thread?.id}
          contextSource={contextSource}
          onSelect={({ id }) => {
            // A press inside the popover doesn't close it, so the choice has to.
            setOpen(false)
            openThread(id)
          }}
          onDeleted={({ id }) => discardThread(id)}
        />
      </PopoverContent>
    </Popover>
  )
}

/**
 * The title takes the width that the buttons leave. Its minWidth of 0 lets a long title shrink
 * instead of pushing them out of the header.
 */
const styles = stylex.create({
  header: { gap: spacing.half, paddingInline: spacing.sm, backgroundColor: 'transparent' },
  title: { display: 'flex', flexGrow: 1, flexShrink: 1, flexBasis: 0, minWidth: 0 },
  picker: { minWidth: 0, maxWidth: '100%' },
  history: { width: 340, minHeight: 140, maxHeight: 'min(480px, var(--available-height))', padding: spacing.sm },
  body: { position: 'relative', overflow: 'hidden' },
})
