/*
 * Lays out a thread as a column: the messages take the free height, and the scope chip and
 * composer stay below them. Thread, actions and the composer's ref come from the thread context,
 * while the session tells on which surface this stands and so which background is used. The
 * provider finds the text field through that ref when it moves the focus.
 */
import * as stylex from '@stylexjs/stylex'
import { panelWritingGround, writingGround } from '~/ui/floating/WritingGround.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { ChatComposer } from '../ChatComposer.tsx'
import { renderItemLink } from '../ChatItemLink.tsx'
import { ChatScopeChip } from '../ChatScopeChip.tsx'
import { useChatSession } from '../session/ChatSession.ts'
import { useChatThread } from './ChatThreadContext.ts'
import { ChatThreadMessages } from './ChatThreadMessages.tsx'

/** A conversation with the place to go on with it. */
export function ChatThreadView() {
  const { thread, pending, sendMessage, stopMessage, composer } = useChatThread()
  const { surface } = useChatSession()
  const { scope_item: scopeItem, capabilities } = thread
  // The bottom part is left out when there is neither a scope item nor the right to write. The ref
  // is null then, and focusing does nothing. The composer's key gives each thread a composer of
  // its own.
  return (
    <div {...stylex.props(styles.view)}>
      <ChatThreadMessages />
      {(scopeItem || capabilities.can_create_message) && (
        <div ref={composer} {...stylex.props(styles.bottom, surface === 'page' ? writingGround : panelWritingGround)}>
          {scopeItem && <ChatScopeChip item={scopeItem} renderLink={renderItemLink} />}
          {capabilities.can_create_message && (
            <ChatComposer
              key={thread.id}
              draftKey={thread.id}
              onSend={sendMessage}
              onStop={stopMessage}
              pending={pending}
              // oxlint-disable-next-line jsx-a11y/no-autofocus -- who opens a chat comes to write
              autoFocus
            />
          )}
        </div>
      )}
    </div>
  )
}

/**
 * A minHeight of 0 lets the view get shorter than its content, and the bottom part doesn't shrink
 * with it.
 */
const styles = stylex.create({
  view: { display: 'flex', flexDirection: 'column', flexGrow: 1, flexShrink: 1, minHeight: 0 },
  bottom: {
    display: 'flex',
    flexDirection: 'column',
    flexShrink: 0,
    gap: spacing.md,
    boxSizing: 'border-box',
    width: '100%',
    maxWidth: 768,
    marginInline: 'auto',
    paddingInline: spacing.lg,
    paddingBlockEnd: spacing.lg,
  },
})
