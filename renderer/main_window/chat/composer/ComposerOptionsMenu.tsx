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
import { ChatAttachMenuItems, type ChatAttachMenuItemsProps } from '../attachments/ChatAttachMenuItems.tsx'
import { useChatSession } from '../ChatSession.ts'

export function ComposerOptionsMenu(props: ChatAttachMenuItemsProps) {
  const { t } = useLingui()
  const { webSearch, setWebSearch } = useChatSession()
  return (
    <DropdownMenu>
      <DropdownMenuTrigger render={<IconButton size="md" Icon={PlusIcon} label={t`Options`} />} />
      <DropdownMenuContent align="start">
        <ChatAttachMenuItems {...props} />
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
  )
}
