/*
 * Draws one message of the user, or an editor in its place while it is being changed. The stored
 * Markdown is what gets rendered, while copying and editing work on the same text without its hard
 * breaks, which are put back on submit. Local state says whether the editor shows, and the draft
 * under the message's edit key holds its text, so both have to agree. Everything that writes goes
 * through the thread state and is offered only where the thread allows new messages.
 */
import { memo, useCallback, useState, type ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import { ArrowClockwiseIcon } from '@phosphor-icons/react/ArrowClockwise'
import { CheckIcon } from '@phosphor-icons/react/Check'
import { CopyIcon } from '@phosphor-icons/react/Copy'
import { PencilSimpleIcon } from '@phosphor-icons/react/PencilSimple'
import type { ChatAction } from '~/api/index.ts'
import { useCopy } from '~/ui/clipboard/useCopy.ts'
import { MarkdownView } from '~/ui/markdown/MarkdownView.tsx'
import { slashCommandRanges } from '../chatInput.ts'
import type { ChatThreadValue } from '../thread/ChatThreadContext.ts'
import { withHardBreaks, withoutHardBreaks } from '../hardBreaks.ts'
import { useChatSession } from '../session/ChatSession.ts'
import type { ShownMessage } from '../session/liveExchange.ts'
import { messagePlainText } from '../messageParts.ts'
import { CHAT_MARKDOWN } from '../sources/ChatMarkdownRun.tsx'
import { BranchNavigation } from './BranchNavigation.tsx'
import { ChatMessageBubble, ChatMessageFooter, ChatMessageFrame, QuietActions } from './ChatMessageLayout.tsx'
import { MessageActionButton } from './MessageActionButton.tsx'
import { MessageActionsMenu } from './MessageActionsMenu.tsx'
import { editDraftKey, UserMessageEditor } from './UserMessageEditor.tsx'

export interface UserMessageProps {
  message: ShownMessage
  threadState: ChatThreadValue
  renderAttachments: (message: ShownMessage) => ReactNode
}

export function UserMessage({ message, threadState, renderAttachments }: UserMessageProps) {
  const { t } = useLingui()
  const { thread, pending, stayOnBranch, editMessage, retryMessage, focusComposer } = threadState
  const { copy, copied } = useCopy()
  const { getDraft, setDraft } = useChatSession()
  const draftKey = editDraftKey(message.id)
  // Read once, when the message mounts: a draft that still has text reopens the editor, so an edit
  // goes on after the chat was left. Later changes of the draft don't switch the mode by
  // themselves.
  const [isEditing, setEditing] = useState(() => getDraft(draftKey).text !== '')
  const canWrite = thread.capabilities.can_create_message
  const markdown = messagePlainText(message.content)
  const text = withoutHardBreaks(markdown)

  // Has to stay below the hooks, since React needs the same ones in both modes.
  if (isEditing) {
    return (
      <UserMessageEditor
        messageId={message.id}
        disabled={pending}
        onSubmit={(edited) => editMessage(message, withHardBreaks(edited.trim()))}
        onClose={() => {
          // Runs after a cancelled edit as well as an accepted one. The editor goes away with its
          // text box, so the focus is handed to the composer.
          setEditing(false)
          focusComposer()
        }}
      />
    )
  }
  const edit = () => {
    stayOnBranch()
    // The editor gets no text from its props but reads this draft by the same key, so it must be
    // filled by the time the editor shows.
    setDraft(draftKey, { text, attachments: [] })
    setEditing(true)
  }
  const retry = () => void retryMessage(message)
  const copyText = () => void copy(text)
  return (
    <ChatMessageFrame align="end">
      {renderAttachments(message)}
      {markdown !== '' && (
        <MessageActionsMenu
          render={
            <ChatMessageBubble>
              <MessageText markdown={markdown} actions={message.actions} />
            </ChatMessageBubble>
          }
          onEdit={canWrite ? edit : undefined}
          onRetry={canWrite ? retry : undefined}
          onCopy={copyText}
          disabled={pending}
        />
      )}
      <ChatMessageFooter>
        <BranchNavigation message={message} threadState={threadState} />
        <QuietActions>
          {canWrite && (
            <MessageActionButton label={t`Retry`} Icon={ArrowClockwiseIcon} disabled={pending} onClick={retry} />
          )}
          {canWrite && text !== '' && (
            <MessageActionButton label={t`Edit`} Icon={PencilSimpleIcon} disabled={pending} onClick={edit} />
          )}
          {text !== '' && (
            <MessageActionButton label={t`Copy`} Icon={copied ? CheckIcon : CopyIcon} onClick={copyText} />
          )}
        </QuietActions>
      </ChatMessageFooter>
    </ChatMessageFrame>
  )
}

/** Marks the commands that the message was sent with. */
const MessageText = memo(function MessageText({ markdown, actions }: { markdown: string; actions: ChatAction[] }) {
  // Keeps its identity while `actions` does, so a redraw of the message hands the Markdown view no
  // new function. Without actions none is passed at all.
  const getHighlights = useCallback(
    (source: string, shown: string) => slashCommandRanges(source, shown, actions),
    [actions],
  )
  return (
    <MarkdownView
      variant="transparent"
      size="lg"
      components={CHAT_MARKDOWN}
      getHighlights={actions.length > 0 ? getHighlights : undefined}
    >
      {markdown}
    </MarkdownView>
  )
})
