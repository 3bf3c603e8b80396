/*
 * Shows the chat session within a live panel: the landing while no thread is chosen, else the
 * thread with the session's id.
 */
import { memo, useState } from 'react'
import * as stylex from '@stylexjs/stylex'
import { ChatDrawerContainerContext } from '../../chat/ChatDrawer.tsx'
import { ChatLanding } from '../../chat/ChatLanding.tsx'
import { useChatSession } from '../../chat/session/ChatSession.ts'
import { ChatThreadLoader } from '../../chat/thread/ChatThreadLoader.tsx'

export const LiveAskPanel = memo(function LiveAskPanel() {
  const { threadId } = useChatSession()
  // State and not a ref: the element is null on the first render, and setting it renders again, so
  // that the context hands the real element to its consumers.
  const [container, setContainer] = useState<HTMLElement | null>(null)
  return (
    <div ref={setContainer} {...stylex.props(styles.panel)}>
      <ChatDrawerContainerContext value={container}>
        {threadId === null ? <ChatLanding /> : <ChatThreadLoader threadId={threadId} />}
      </ChatDrawerContainerContext>
    </div>
  )
})

const styles = stylex.create({
  panel: {
    position: 'relative',
    display: 'flex',
    flexDirection: 'column',
    flexGrow: 1,
    minHeight: 0,
  },
})
