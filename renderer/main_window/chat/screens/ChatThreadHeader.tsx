/*
 * Fills the start of the header on the chat's pages. With a thread it shows a breadcrumb back to
 * the chat's landing page and a menu of actions, whose deletion is reported to the chat session.
 * Without one, which includes the time before its data has loaded, it shows the button for the
 * history.
 */
import { useLingui } from '@lingui/react/macro'
import { ClockCounterClockwiseIcon } from '@phosphor-icons/react/ClockCounterClockwise'
import type { ChatThread } from '~/api/index.ts'
import {
  Breadcrumb,
  BreadcrumbItem,
  BreadcrumbLink,
  BreadcrumbList,
  BreadcrumbPage,
  BreadcrumbSeparator,
} from '~/ui/breadcrumb/Breadcrumb.tsx'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { PAGE_HEADING } from '../../core/page/PageBreadcrumb.tsx'
import { AppLink } from '../../core/navigation/AppLink.tsx'
import { useWorkspace } from '../../core/session/session.ts'
import { ChatDrawerTrigger } from '../ChatDrawer.tsx'
import { useChatSession } from '../session/ChatSession.ts'
import { ThreadActionsMenu } from '../thread/ThreadActionsMenu.tsx'

/** Names the open chat. Before there is one it leads to the earlier ones. */
export function ChatThreadHeader({ thread }: { thread?: ChatThread }) {
  const { t } = useLingui()
  const { url_key } = useWorkspace()
  const { discardThread } = useChatSession()
  if (!thread) return <ChatLandingHeader />
  // Takes `||`, not `??`, since a thread is created with an empty title, which has to fall back
  // too.
  const title = thread.title || t`New chat`
  return (
    <>
      <Breadcrumb>
        <BreadcrumbList>
          <BreadcrumbItem>
            <BreadcrumbLink render={<AppLink href={`/${url_key}/chat`} />}>Tavrin AI</BreadcrumbLink>
          </BreadcrumbItem>
          <BreadcrumbSeparator />
          <BreadcrumbItem shrink>
            <BreadcrumbPage {...PAGE_HEADING}>{title}</BreadcrumbPage>
          </BreadcrumbItem>
        </BreadcrumbList>
      </Breadcrumb>
      <ThreadActionsMenu thread={thread} pageName={title} onDeleted={() => discardThread(thread.id)} />
    </>
  )
}

/**
 * Opens the history without a handler of its own: `ChatShell` draws its header inside the drawer
 * that this trigger belongs to.
 */
function ChatLandingHeader() {
  const { t } = useLingui()
  return <ChatDrawerTrigger render={<IconButton Icon={ClockCounterClockwiseIcon} label={t`Chat history`} />} />
}
