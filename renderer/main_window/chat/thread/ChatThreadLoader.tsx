/*
 * Loads a thread and its messages side by side and shows the conversation once both are there.
 * Until then it shows a loading state, and if loading fails, the error together with the texts
 * that the user had left unsent in this thread.
 */
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Id } from '~/api/index.ts'
import { PageErrorState } from '~/ui/state/ErrorState.tsx'
import { PageLoadingState } from '~/ui/state/LoadingState.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { LeftTexts } from '../../core/drafts/LeftTexts.tsx'
import { useWorkspace } from '../../core/session/session.ts'
import { editDraftKey } from '../messages/UserMessageEditor.tsx'
import { useChatSession } from '../session/ChatSession.ts'
import { ChatThreadProvider } from './ChatThreadProvider.tsx'
import { ChatThreadView } from './ChatThreadView.tsx'
import { useThread, useThreadMessages } from './threadQueries.ts'

/** One conversation of the workspace, wherever there is room for it. */
export function ChatThreadLoader({ threadId }: { threadId: Id }) {
  const { t } = useLingui()
  const { id: workspaceId } = useWorkspace()
  const thread = useThread(workspaceId, threadId)
  const messages = useThreadMessages(workspaceId, threadId)
  const { drafts } = useChatSession()
  const isLoading = thread.isPending || messages.isPending
  // Tested before loading and errors, so a conversation that has its data stays on screen even if
  // a query also reports an error.
  if (thread.data && messages.data) {
    return (
      <ChatThreadProvider thread={thread.data} messages={messages.data}>
        <ChatThreadView />
      </ChatThreadProvider>
    )
  }
  if (isLoading) return <PageLoadingState label={t`Loading chat`} />
  // The thread's own draft is kept under its id, and edits under a key for each message. With
  // three messages that makes four keys; if the messages didn't load, only the thread's draft can
  // be found. Empty texts are dropped below.
  const draftKeys = [threadId, ...(messages.data ?? []).map(({ id }) => editDraftKey(id))]
  return (
    <>
      <PageErrorState title={t`Couldn't load chat`} error={thread.error ?? messages.error} />
      <LeftTexts texts={draftKeys.flatMap((key) => drafts.get(key).text || [])} style={styles.texts} />
    </>
  )
}

const styles = stylex.create({ texts: { padding: spacing.xl } })
