/*
 * Puts the sidebar, the chat panel, the footer and the recorder card around the pages of a
 * workspace. The page and the chat share a resizable group, and the width that the user gives the
 * chat is stored. The chat session and the move confirmation span the whole layout, while the
 * frame dialogs and the library provider enclose the sidebar alone. The route fills the frame with
 * the router's outlet.
 */
import type { ReactNode } from 'react'
import { Outlet } from '@tanstack/react-router'
import * as stylex from '@stylexjs/stylex'
import { Group, Panel, usePanelRef } from 'react-resizable-panels'
import {
  AppLayoutFooter,
  AppLayoutFooterLeading,
  AppLayoutFooterTrailing,
  AppLayoutInset,
  AppLayoutMain,
} from '~/ui/app-layout/AppLayout.tsx'
import { toastGround } from '~/ui/toast/ToastProvider.tsx'
import { ChatSessionProvider } from '../chat/session/ChatSessionProvider.tsx'
import { DesktopAppLayout } from '../core/window/DesktopAppLayout.tsx'
import { MoveConfirmationProvider } from '../library/MoveConfirmationProvider.tsx'
import { LibrarySidebarProvider } from '../library/sidebar/LibrarySidebarProvider.tsx'
import { ChatSidePanel } from './chat/ChatSidePanel.tsx'
import { ChatToggle } from './chat/ChatToggle.tsx'
import { storeChatPanelWidth } from './chat/chatPanelWidth.ts'
import { FrameDialogsProvider } from './FrameDialogs.tsx'
import { HelpMenu } from './help/HelpMenu.tsx'
import { RecorderStatusCard } from './recorder/RecorderStatusCard.tsx'
import { AppSidebar } from './sidebar/AppSidebar.tsx'

/** In per cent of the room that the page shares with the chat. */
const PAGE_MIN_WIDTH = '35'

/** Everything around the pages of a workspace. */
export function WorkspaceFrame({ children }: { children: ReactNode }) {
  // Empty while the panel isn't mounted. It can also go before the next frame is drawn, hence the
  // check inside the callback.
  const chatPanel = usePanelRef()
  // A change of layout that the user didn't make mustn't replace the width they chose.
  const keepWidth = (byUser: boolean) => {
    // The panel has its new size only once it is drawn.
    if (byUser)
      requestAnimationFrame(() => chatPanel.current && storeChatPanelWidth(chatPanel.current.getSize().inPixels))
  }
  // `FrameDialogsProvider` stands outside `AppSidebar`, so its dialogs stay when the sidebar is
  // drawn anew. The pages are not below it and can't use `useFrameDialogs`.
  return (
    <ChatSessionProvider>
      <MoveConfirmationProvider>
        <DesktopAppLayout>
          <FrameDialogsProvider>
            <LibrarySidebarProvider>
              <AppSidebar />
            </LibrarySidebarProvider>
          </FrameDialogsProvider>
          <AppLayoutMain>
            <Group
              id="app-body"
              onLayoutChanged={(_, { isUserInteraction }) => keepWidth(isUserInteraction)}
              {...stylex.props(styles.body)}
            >
              <Panel id="content" minSize={PAGE_MIN_WIDTH} {...stylex.props(styles.page)}>
                <AppLayoutInset>{children}</AppLayoutInset>
              </Panel>
              <ChatSidePanel panelRef={chatPanel} />
            </Group>
            <AppLayoutFooter>
              <AppLayoutFooterLeading>
                <HelpMenu />
              </AppLayoutFooterLeading>
              <AppLayoutFooterTrailing style={toastGround}>
                <ChatToggle />
              </AppLayoutFooterTrailing>
            </AppLayoutFooter>
          </AppLayoutMain>
          <RecorderStatusCard />
        </DesktopAppLayout>
      </MoveConfirmationProvider>
    </ChatSessionProvider>
  )
}

/**
 * Going from one page to another swaps only the outlet, so the frame and its chat session stay
 * mounted.
 */
function WorkspaceAppRoute() {
  return (
    <WorkspaceFrame>
      <Outlet />
    </WorkspaceFrame>
  )
}

/**
 * `minHeight: 0` lets the body shrink below the height of its contents, which leaves the footer
 * its room.
 */
const styles = stylex.create({
  body: { flexGrow: 1, flexShrink: 1, minHeight: 0 },
  page: { display: 'flex', flexDirection: 'column', height: '100%', overflow: 'hidden' },
})

export { WorkspaceAppRoute as component }
