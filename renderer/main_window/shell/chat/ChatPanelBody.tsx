import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { XIcon } from '@phosphor-icons/react/X'
import * as stylex from '@stylexjs/stylex'
import { AppLayoutHeader } from '~/ui/app-layout/AppLayoutHeader.tsx'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { ChatDrawerContainerContext } from '../../chat/ChatDrawer.tsx'
import { ChatLanding } from '../../chat/ChatLanding.tsx'
import { useChatSession } from '../../chat/ChatSession.ts'
import { ChatThreadLoader } from '../../chat/ChatThreadLoader.tsx'

/** The side panel's content. */
export function ChatPanelBody() {
  const { t } = useLingui()
  const { threadId, setPanelOpen } = useChatSession()
  const [container, setContainer] = useState<HTMLElement | null>(null)
  const close = () => setPanelOpen(false)
  return (
    <Column
      fill="vertical"
      onKeyDown={({ key, currentTarget, target, defaultPrevented }) => {
        // Menus and dialogs that were opened from here stand elsewhere in the page.
        const isOwn = currentTarget.contains(target as Node) && !defaultPrevented
        if (key === 'Escape' && isOwn) close()
      }}
    >
      <AppLayoutHeader style={styles.header}>
        <Text variant="label2" truncate style={styles.title}>
          Tavrin AI
        </Text>
        <IconButton Icon={XIcon} label={t`Close`} onClick={close} />
      </AppLayoutHeader>
      <Column ref={setContainer} fill="vertical" style={styles.body}>
        <ChatDrawerContainerContext value={container}>
          {threadId ? <ChatThreadLoader key={threadId} threadId={threadId} /> : <ChatLanding />}
        </ChatDrawerContainerContext>
      </Column>
    </Column>
  )
}

const styles = stylex.create({
  header: { paddingInlineStart: spacing.lg, backgroundColor: 'transparent' },
  title: { flexGrow: 1 },
  body: { position: 'relative', overflow: 'hidden' },
})
