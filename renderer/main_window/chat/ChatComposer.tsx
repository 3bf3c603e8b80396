import { useRef, useState } from 'react'
import * as stylex from '@stylexjs/stylex'
import type { ChatInput } from '~/api/index.ts'
import { colors, motion, radii, shadows, spacing } from '~/ui/tokens.stylex'
import { FileChooser } from '../attachments/FileChooser.tsx'
import { useConnectIntegration } from '../integrations/useConnectIntegration.ts'
import type { ChatAttachmentTarget } from './attachments/ChatAttachMenuItems.tsx'
import { ChatAttachmentList } from './attachments/ChatAttachmentList.tsx'
import { ChatAttachmentPickerDialog } from './attachments/ChatAttachmentPickerDialog.tsx'
import { CHAT_FILE_ACCEPT } from './attachments/chatFileTypes.ts'
import { hasPendingUploads, recordingAttachmentIds, type ChatAttachment } from './chatAttachments.ts'
import { parseChatInput } from './chatInput.ts'
import { useChatSession } from './ChatSession.ts'
import { ChatTextBox } from './composer/ChatTextBox.tsx'
import { ComposerButton } from './composer/ComposerButton.tsx'
import { ComposerOptionsMenu } from './composer/ComposerOptionsMenu.tsx'
import { CHAT_ATTACHMENT_LIMIT, useAttachmentActions } from './composer/useAttachmentActions.ts'
import { useChatDraft } from './composer/useChatDraft.ts'
import { EMPTY_DRAFT, isEmptyDraft } from './drafts.ts'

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
  draftKey?: string
  autoFocus?: boolean
  /** Text and button on one line. */
  inline?: boolean
}

/** Where a member writes to the assistant. */
export function ChatComposer({ onSend, onStop, pending, draftKey, autoFocus, inline = false }: ChatComposerProps) {
  const { webSearch } = useChatSession()
  const chatDraft = useChatDraft(draftKey)
  const { draft, change, giveBack } = chatDraft
  const attachments = useAttachmentActions(chatDraft)
  const [target, setTarget] = useState<ChatAttachmentTarget | null>(null)
  const chooser = useRef<HTMLInputElement>(null)
  const { connecting, connect } = useConnectIntegration()
  const connection = {
    connecting,
    onConnect: (integration: string, loginHint?: string) => void connect(integration, { loginHint }),
  }
  const isEmpty = isEmptyDraft(draft)
  const canSend = !isEmpty && !hasPendingUploads(draft.attachments)

  async function send() {
    if (!canSend) return
    change(() => EMPTY_DRAFT)
    const accepted = await onSend(parseChatInput(draft.text), { webSearch, attachments: draft.attachments })
    if (!accepted) giveBack(draft)
  }

  const textBox = (
    <ChatTextBox
      text={draft.text}
      onChange={(text) => change((latest) => ({ ...latest, text }))}
      onSend={() => void send()}
      onPaste={attachments.paste}
      // oxlint-disable-next-line jsx-a11y/no-autofocus -- asked for by whoever opens it to write
      autoFocus={autoFocus}
      inline={inline}
    />
  )
  const button = <ComposerButton {...{ pending, isEmpty, canSend, inline, onStop }} onSend={() => void send()} />
  return (
    <div {...stylex.props(styles.composer, inline && styles.inline)}>
      <ChatAttachmentList attachments={draft.attachments} onRemove={attachments.remove} />
      {inline ? (
        <div {...stylex.props(styles.line)}>
          {textBox}
          {button}
        </div>
      ) : (
        <>
          {textBox}
          <div {...stylex.props(styles.actions)}>
            <ComposerOptionsMenu
              {...connection}
              onSelect={setTarget}
              onUpload={() => chooser.current?.click()}
              disabled={draft.attachments.length >= CHAT_ATTACHMENT_LIMIT}
            />
            {button}
          </div>
        </>
      )}
      <FileChooser ref={chooser} accept={CHAT_FILE_ACCEPT} onChoose={attachments.addFiles} />
      {target && (
        <ChatAttachmentPickerDialog
          {...connection}
          target={target}
          excludedIds={recordingAttachmentIds(draft.attachments)}
          onAdd={attachments.add}
          onClose={() => setTarget(null)}
        />
      )}
    </div>
  )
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
    transitionProperty: 'border-color',
    transitionDuration: motion.durationFast,
    transitionTimingFunction: motion.easingOut,
  },
  inline: { paddingBlock: spacing.sm, paddingInlineEnd: spacing.sm, borderRadius: radii.xl2 },
  line: { display: 'flex', alignItems: 'flex-end', gap: spacing.md },
  actions: {
    display: 'flex',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginInline: -4,
    marginBlockEnd: -4,
  },
})
