/*
 * Draws the "more options" button of a sidebar row and its menu, whose one entry asks the sidebar
 * context to open the move dialog for the item.
 */
import { useLingui } from '@lingui/react/macro'
import { DotsThreeIcon } from '@phosphor-icons/react/DotsThree'
import { FolderIcon } from '@phosphor-icons/react/Folder'
import type { LibraryItem } from '~/api/index.ts'
import { DropdownMenu, DropdownMenuContent, DropdownMenuItem, DropdownMenuTrigger } from '~/ui/menu/DropdownMenu.tsx'
import { SidebarMenuAction } from '~/ui/sidebar/SidebarMenu.tsx'
import { TooltipRoot, TooltipTrigger } from '~/ui/tooltip/Tooltip.tsx'
import { TooltipPopup } from '~/ui/tooltip/TooltipPopup.tsx'
import { moveBlockedReason } from '../moveRules.ts'
import { useLibrarySidebar } from './LibrarySidebarContext.ts'

export function LibrarySidebarRowMenu({ item, name }: { item: LibraryItem; name: string }) {
  const { t } = useLingui()
  const { openMove } = useLibrarySidebar()
  // Undefined means that the item may be moved. A reason both disables the entry and appears as
  // its description, so the two can't disagree.
  const reason = moveBlockedReason(item)
  const label = t`More options for ${name}`
  // Tooltip and menu share a single button: the nested `render` properties lay both triggers over
  // the same `SidebarMenuAction`. It stays out of the tab order like the row's other actions.
  return (
    <DropdownMenu>
      <TooltipRoot>
        <TooltipTrigger
          render={
            <DropdownMenuTrigger render={<SidebarMenuAction tabIndex={-1} Icon={DotsThreeIcon} aria-label={label} />} />
          }
        />
        <TooltipPopup>{label}</TooltipPopup>
      </TooltipRoot>
      <DropdownMenuContent align="end">
        <DropdownMenuItem
          Icon={FolderIcon}
          disabled={reason !== undefined}
          description={reason && t(reason)}
          onClick={() => openMove(item)}
        >
          {t`Move to`}
        </DropdownMenuItem>
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
