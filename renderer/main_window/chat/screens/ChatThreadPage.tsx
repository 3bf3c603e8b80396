/*
 * Shows the thread that the route names. The page reads the thread for its header and title, while
 * the loader gets just the id and takes care of the content.
 */
import { WholePageContext } from '~/ui/state/StateParts.tsx'
import { useRouteParam } from '../../core/navigation/routeParams.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { DocumentTitle } from '../../core/window/DocumentTitle.tsx'
import { ChatThreadLoader } from '../thread/ChatThreadLoader.tsx'
import { useThread } from '../thread/threadQueries.ts'
import { ChatShell } from './ChatShell.tsx'
import { ChatThreadHeader } from './ChatThreadHeader.tsx'

function ChatThreadPage() {
  const threadId = useRouteParam('thread_id')
  // Undefined until the data is there; header, window title and the whole-page state all hang on
  // that.
  const { data: thread } = useThread(useWorkspace().id, threadId)
  return (
    <ChatShell header={<ChatThreadHeader thread={thread} />}>
      <DocumentTitle title={thread ? thread.title : 'Tavrin AI'} />
      {/* Without the chat its page has no title. */}
      <WholePageContext value={!thread}>
        <ChatThreadLoader threadId={threadId} />
      </WholePageContext>
    </ChatShell>
  )
}

export { ChatThreadPage as component }
