/*
 * Draws the plus button of a composer and the menu behind it, with ways to attach something and a
 * switch for web search. An upload goes from the menu to a file input and on to
 * `actions.addFiles`; the other choices become `target`, which mounts the lazily loaded picker
 * until it closes. Both ways change the draft through `actions` and then call `onAttached`. The
 * web search switch belongs to the chat session and isn't part of the draft.
 */
import { Suspense, useRef, useState } from 'react'
import { Trans, useLingui } from '@lingui/react/macro'
import { GlobeIcon } from '@phosphor-icons/react/Globe'
import { PlusIcon } from '@phosphor-icons/react/Plus'
import { IconButton } from '~/ui/button/IconButton.tsx'
import {
  DropdownMenu,
  DropdownMenuCheckboxItem,
  DropdownMenuContent,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '~/ui/menu/DropdownMenu.tsx'
import { FileChooser } from '../../attachments/FileChooser.tsx'
import { lazySoon } from '../../core/page/lazySoon.ts'
import { useConnectIntegration } from '../../integrations/useConnectIntegration.ts'
import { ChatAttachMenuItems, type ChatAttachmentTarget } from '../attachments/ChatAttachMenuItems.tsx'
import { CHAT_FILE_ACCEPT } from '../attachments/chatFileTypes.ts'
import { recordingAttachmentIds } from '../chatAttachments.ts'
import { useChatSession } from '../session/ChatSession.ts'
import { useDraftPart, type DraftAccess } from './draftAccess.ts'
import { CHAT_ATTACHMENT_LIMIT, type AttachmentActions } from './useAttachmentActions.ts'

/** With everything that shows drives and recordings, which a composer on the home page mustn't wait for. */
const ChatAttachmentPickerDialog = lazySoon(() =>
  import('../attachments/ChatAttachmentPickerDialog.tsx').then((module) => module.ChatAttachmentPickerDialog),
)

interface ComposerOptionsMenuProps {
  draft: DraftAccess
  actions: AttachmentActions
  /** The user has chosen something, and goes on writing. */
  onAttached: () => void
}

/** What goes along with a message. */
export function ComposerOptionsMenu({ draft, actions, onAttached }: ComposerOptionsMenuProps) {
  const { t } = useLingui()
  const { webSearch, setWebSearch } = useChatSession()
  // The selector gives a boolean, so this subscription draws the menu again only when the limit is
  // crossed: going from 9 to 10 attachments does it, going from 3 to 4 doesn't.
  const isFull = useDraftPart(draft, ({ attachments }) => attachments.length >= CHAT_ATTACHMENT_LIMIT)
  // Null while no picker is mounted. Closing sets it back, so each opening mounts a new dialog.
  const [target, setTarget] = useState<ChatAttachmentTarget | null>(null)
  const chooser = useRef<HTMLInputElement>(null)
  const { connecting, connect } = useConnectIntegration()
  // Spread into the menu and the dialog alike, so that both show the same connection under way and
  // start one in the same manner.
  const connection = {
    connecting,
    onConnect: (integration: string, loginHint?: string) => void connect(integration, { loginHint }),
  }
  return (
    <>
      <DropdownMenu>
        <DropdownMenuTrigger render={<IconButton size="md" Icon={PlusIcon} label={t`Options`} />} />
        <DropdownMenuContent align="start">
          <ChatAttachMenuItems
            {...connection}
            onSelect={setTarget}
            onUpload={() => chooser.current?.click()}
            disabled={isFull}
          />
          <DropdownMenuSeparator />
          <DropdownMenuCheckboxItem
            Icon={GlobeIcon}
            checked={webSearch}
            onCheckedChange={setWebSearch}
            closeOnClick={false}
          >
            <Trans>Web search</Trans>
          </DropdownMenuCheckboxItem>
        </DropdownMenuContent>
      </DropdownMenu>
      <FileChooser
        ref={chooser}
        accept={CHAT_FILE_ACCEPT}
        onChoose={(files) => {
          // More files than there is room for may come in here: `addFiles` takes those that fit
          // and tells the user about the limit.
          actions.addFiles(files)
          onAttached()
        }}
      />
      {target && (
        <Suspense>
          <ChatAttachmentPickerDialog
            {...connection}
            target={target}
            excludedIds={recordingAttachmentIds(draft.get().attachments)}
            onAdd={(attachment) => {
              actions.add(attachment)
              // The dialog gives the focus back to the menu's button as it goes.
              requestAnimationFrame(onAttached)
            }}
            onClose={() => setTarget(null)}
          />
        </Suspense>
      )}
    </>
  )
}
