/*
 * Shows the start of a new chat: a heading, the composer and, depending on the session's context
 * source, either a chip for that item or a set of suggested prompts. Both the composer and the
 * prompts end in the session's `startChat`, which gets the surface along with the input. While a
 * thread is being created, the composer is marked as pending and the prompts are disabled.
 */
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { ScrollArea } from '~/ui/scroll-area/ScrollArea.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { ChatComposer } from './ChatComposer.tsx'
import { renderItemLink } from './ChatItemLink.tsx'
import { ChatContextSourceChip } from './ChatScopeChip.tsx'
import { useChatSession } from './session/ChatSession.ts'
import { landingDraftKey } from './contextSource.ts'
import { SuggestedPrompts } from './SuggestedPrompts.tsx'

/** Where a new chat begins: about the item that the page shows, or about the whole workspace. */
export function ChatLanding() {
  const { t } = useLingui()
  const { contextSource, isCreatingThread, startChat, surface } = useChatSession()
  // One key serves two ends: it names the draft, and as React's key it gives the composer a fresh
  // start when the context source leads to another key, so that state held for one item isn't
  // carried over to the next. A composed message takes the key along to `startChat`; a suggested
  // prompt doesn't, as its text never was a draft.
  const draftKey = landingDraftKey(contextSource)
  return (
    <ScrollArea fillViewport style={styles.area}>
      <div {...stylex.props(styles.landing)}>
        <Text as="h1" variant="heading2" align="center" style={styles.title}>
          {t`How can I help?`}
        </Text>
        {contextSource && <ChatContextSourceChip source={contextSource} renderLink={renderItemLink} />}
        <ChatComposer
          key={draftKey}
          draftKey={draftKey}
          onSend={(input, options) => startChat({ input, ...options, surface, draftKey })}
          pending={isCreatingThread}
          // oxlint-disable-next-line jsx-a11y/no-autofocus -- who opens a chat comes to write
          autoFocus
        />
        {!contextSource && (
          <SuggestedPrompts
            disabled={isCreatingThread}
            onSend={(text) => void startChat({ input: { text, actions: [] }, surface })}
          />
        )}
      </div>
    </ScrollArea>
  )
}

/**
 * The column grows to the height of the scroll area and centres its content in it. Its 672 pixels
 * include the padding, because of `border-box`.
 */
const styles = stylex.create({
  area: { flexGrow: 1, flexShrink: 1 },
  landing: {
    display: 'flex',
    flexDirection: 'column',
    justifyContent: 'center',
    flexGrow: 1,
    gap: spacing.xl,
    boxSizing: 'border-box',
    width: '100%',
    maxWidth: 672,
    marginInline: 'auto',
    paddingInline: spacing.xl,
    // The eye's middle lies above the measured one.
    paddingBlock: `${spacing.xl4} 12vh`,
  },
  title: { marginBlock: 0, marginBlockEnd: spacing.md },
})
