import { createContext, use, type ReactElement } from 'react'
import { Trans, useLingui } from '@lingui/react/macro'
import { ArrowSquareOutIcon } from '@phosphor-icons/react/ArrowSquareOut'
import { CheckCircleIcon } from '@phosphor-icons/react/CheckCircle'
import { DotsThreeIcon } from '@phosphor-icons/react/DotsThree'
import type { DriveFileItem } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { ContextMenu, ContextMenuContent, ContextMenuTrigger } from '~/ui/menu/ContextMenu.tsx'
import { DropdownMenu, DropdownMenuContent, DropdownMenuItem, DropdownMenuTrigger } from '~/ui/menu/DropdownMenu.tsx'
import { ownEvents } from '~/ui/popover/ownEvents.ts'

/** The catalogue's name of the drive's provider. */
export const DriveProviderContext = createContext('')

export interface DriveFileActionsProps {
  file: DriveFileItem
  onSelect: () => void
}

const hasActions = ({ selection, web_url }: DriveFileItem) => selection.status === 'available' || Boolean(web_url)

/** The items of both menus. */
export function DriveFileActions({ file, onSelect }: DriveFileActionsProps) {
  return (
    <>
      {file.selection.status === 'available' && (
        <DropdownMenuItem Icon={CheckCircleIcon} onClick={onSelect}>
          <Trans>Select file</Trans>
        </DropdownMenuItem>
      )}
      {file.web_url && (
        <DropdownMenuItem
          Icon={ArrowSquareOutIcon}
          render={<a href={file.web_url} target="_blank" rel="noopener noreferrer" />}
        >
          <OpenLabel />
        </DropdownMenuItem>
      )}
    </>
  )
}

function OpenLabel() {
  switch (use(DriveProviderContext)) {
    case 'google_drive':
      return <Trans>Open in Google Drive</Trans>
    case 'one_drive':
      return <Trans>Open in OneDrive</Trans>
    default:
      return <Trans>Open in browser</Trans>
  }
}

export function DriveFileActionsMenu(props: DriveFileActionsProps) {
  const { t } = useLingui()
  if (!hasActions(props.file)) return null
  const { name } = props.file
  return (
    <DropdownMenu>
      <DropdownMenuTrigger
        render={
          <Button
            variant="ghost"
            size="xs"
            Icon={DotsThreeIcon}
            iconWeight="bold"
            aria-label={t`Actions for ${name}`}
          />
        }
      />
      <DropdownMenuContent align="end" {...ownEvents}>
        <DriveFileActions {...props} />
      </DropdownMenuContent>
    </DropdownMenu>
  )
}

/** Opens the same actions by a secondary click on the file. */
export function DriveFileContextMenu({ children, ...props }: DriveFileActionsProps & { children: ReactElement }) {
  if (!hasActions(props.file)) return children
  return (
    <ContextMenu>
      <ContextMenuTrigger render={children} />
      <ContextMenuContent {...ownEvents}>
        <DriveFileActions {...props} />
      </ContextMenuContent>
    </ContextMenu>
  )
}
