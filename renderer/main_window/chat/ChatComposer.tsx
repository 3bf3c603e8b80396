import { useRef } from 'react'
import * as stylex from '@stylexjs/stylex'
import type { ChatInput } from '~/api/index.ts'
import { whenComposed } from '~/ui/field/composition.ts'
import { goOnFromBox } from '~/ui/focus/goOnIn.ts'
import { colors, motion, radii, shadows, spacing, windowHeights } from '~/ui/tokens.stylex'
import { useSendWithFiles } from '../core/drafts/useSendWithFiles.ts'
import { ChatAttachmentList, type ChatAttachmentListProps } from './attachments/ChatAttachmentList.tsx'
import type { ChatAttachment } from './chatAttachments.ts'
import { parseChatInput } from './chatInput.ts'
import { useChatSession } from './session/ChatSession.ts'
import { ChatTextBox, type ChatTextBoxProps } from './composer/ChatTextBox.tsx'
import { ComposerButton } from './composer/ComposerButton.tsx'
import { ComposerOptionsMenu } from './composer/ComposerOptionsMenu.tsx'
import { useDraftAccess, useDraftPart, type DraftAccess } from './composer/draftAccess.ts'
import { useAttachmentActions } from './composer/useAttachmentActions.ts'
import { isReadyDraft, isUploadingDraft } from './session/chatDraft.ts'

export interface ChatSendOptions {
  webSearch: boolean
  attachments: ChatAttachment[]
}

export interface ChatComposerProps {
  /** Tells whether the message was accepted. Otherwise it comes back into the composer. */
  onSend: (input: ChatInput, options: ChatSendOptions) => boolean | Promise<boolean>
  onStop?: () => void
  /** An answer or a new thread is on its way. */
  pending: boolean
  /** Composers with the same key share one draft, which stays while none of them is there. */
  draftKey: string
  autoFocus?: boolean
  /** Text and button on one line. */
  inline?: boolean
}

/** Where a member writes to the assistant. Typing draws the text box alone. */
export function ChatComposer(props: ChatComposerProps) {
  const { onSend, onStop, pending, draftKey, autoFocus, inline = false } = props
  const { drafts, webSearch } = useChatSession()
  const draft = useDraftAccess(draftKey)
  const actions = useAttachmentActions(draft)
  const composer = useRef<HTMLDivElement>(null)
  const { isWaiting, send } = useSendWithFiles(useDraftPart(draft, isUploadingDraft), (text) => void submit(text))
  const goOnWriting = () => composer.current?.querySelector('textarea')?.focus()
  const press = () => {
    // From the button, which would take what is typed next, and stop the answer with a space.
    goOnWriting()
    send(draft.get().text)
  }

  async function submit(text: string) {
    await whenComposed()
    const latest = draft.get()
    const written = { text, attachments: latest.attachments }
    // It may have been changed while its files were on their way.
    if (!latest.text.startsWith(text) || !isReadyDraft(written)) return
    // What has been typed since is the next one.
    draft.change(() => ({ ...latest, text: latest.text.slice(text.length), attachments: [] }))
    const endSending = drafts.keepSent(draftKey, written)
    const isAccepted = await onSend(parseChatInput(text), { webSearch, attachments: written.attachments })
    if (!isAccepted) {
      await whenComposed()
      drafts.giveBack(draftKey, written)
    }
    endSending()
  }

  const textBox = (
    <DraftText
      draft={draft}
      onSend={press}
      onPaste={actions.paste}
      // oxlint-disable-next-line jsx-a11y/no-autofocus -- asked for by whoever opens it to write
      autoFocus={autoFocus}
      inline={inline}
    />
  )
  const button = <ComposerButton {...{ draft, pending, inline, onStop }} loading={isWaiting} onSend={press} />
  return (
    <div
      role="presentation"
      ref={composer}
      onMouseDown={goOnFromBox}
      {...stylex.props(styles.composer, inline ? styles.inline : styles.block)}
    >
      <DraftAttachments draft={draft} onRemove={actions.remove} />
      {inline ? (
        <div {...stylex.props(styles.line)}>
          {textBox}
          {button}
        </div>
      ) : (
        <>
          {textBox}
          <div {...stylex.props(styles.actions)}>
            <ComposerOptionsMenu draft={draft} actions={actions} onAttached={goOnWriting} />
            {button}
          </div>
        </>
      )}
    </div>
  )
}

function DraftText({ draft, ...box }: { draft: DraftAccess } & Omit<ChatTextBoxProps, 'text' | 'onChange'>) {
  const text = useDraftPart(draft, (written) => written.text)
  return <ChatTextBox {...box} text={text} onChange={(next) => draft.change((latest) => ({ ...latest, text: next }))} />
}

function DraftAttachments({ draft, ...list }: { draft: DraftAccess } & Omit<ChatAttachmentListProps, 'attachments'>) {
  return <ChatAttachmentList {...list} attachments={useDraftPart(draft, ({ attachments }) => attachments)} />
}

const styles = stylex.create({
  composer: {
    display: 'flex',
    flexDirection: 'column',
    gap: spacing.md,
    boxSizing: 'border-box',
    width: '100%',
    paddingBlock: spacing.lg,
    paddingInline: spacing.lg,
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: { default: colors.border, ':focus-within': colors.borderStrong },
    borderRadius: radii.xl3,
    backgroundColor: colors.bgElevated,
    boxShadow: shadows.shadowMd,
    cursor: 'text',
    transitionProperty: 'border-color',
    transitionDuration: motion.durationFast,
    transitionTimingFunction: motion.easingOut,
  },
  // On one line in a low window, where the answers need the room.
  block: {
    flexDirection: { default: 'column', [windowHeights.low]: 'row' },
    flexWrap: { default: 'nowrap', [windowHeights.low]: 'wrap' },
    alignItems: { default: 'stretch', [windowHeights.low]: 'center' },
    paddingBlock: { default: spacing.lg, [windowHeights.low]: spacing.sm },
  },
  inline: { paddingBlock: spacing.sm, paddingInlineEnd: spacing.sm, borderRadius: radii.xl2 },
  line: { display: 'flex', alignItems: 'flex-end', gap: spacing.md },
  actions: {
    display: 'flex',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginInline: -4,
    marginBlockEnd: { default: -4, [windowHeights.low]: 0 },
  },
})
