/*
 * Draws the chat's landing page in the shared shell; given no thread, the header offers the
 * history instead of a title.
 */
import { DocumentTitle } from '../../core/window/DocumentTitle.tsx'
import { ChatLanding } from '../ChatLanding.tsx'
import { ChatShell } from './ChatShell.tsx'
import { ChatThreadHeader } from './ChatThreadHeader.tsx'

function ChatIndexPage() {
  return (
    <ChatShell header={<ChatThreadHeader />}>
      <DocumentTitle title="Tavrin AI" />
      <ChatLanding />
    </ChatShell>
  )
}

export { ChatIndexPage as component }
