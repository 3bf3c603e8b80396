/*
 * Builds the actions for a file once and offers them in two places: a menu button and a context
 * menu around the file. Both wrappers first ask whether there is anything to offer, then pass a
 * render function through which the shared component hands over its list. Selecting is left to the
 * caller, while opening is done here.
 */
import { createContext, use, type ReactElement } from 'react'
import { useLingui } from '@lingui/react/macro'
import { ArrowSquareOutIcon } from '@phosphor-icons/react/ArrowSquareOut'
import { CheckCircleIcon } from '@phosphor-icons/react/CheckCircle'
import type { DriveFileItem } from '~/api/index.ts'
import { ActionContextMenu, ActionMenu, type RenderMenu } from '~/ui/menu/ActionMenu.tsx'
import type { MenuAction } from '~/ui/menu/MenuActions.tsx'

/** The catalogue's name of the drive's provider. */
export const DriveProviderContext = createContext('')

export interface DriveFileActionsProps {
  file: DriveFileItem
  onSelect: () => void
}

/**
 * Has to agree with the two conditions under which DriveFileActions adds an entry; otherwise a
 * menu could open empty, or be missing though it has something to offer.
 */
const hasActions = ({ selection, web_url }: DriveFileItem) => selection.status === 'available' || Boolean(web_url)

/** The entries of both menus. */
export function DriveFileActions({
  file: { selection, web_url },
  onSelect,
  menu,
}: DriveFileActionsProps & { menu: RenderMenu }) {
  const { t } = useLingui()
  // Affects just the wording below; a provider other than the two named gets the neutral label.
  const provider = use(DriveProviderContext)
  const openLabel =
    provider === 'google_drive'
      ? t`Open in Google Drive`
      : provider === 'one_drive'
        ? t`Open in OneDrive`
        : t`Open in browser`
  const actions: MenuAction[] = []
  if (selection.status === 'available') {
    actions.push({ key: 'select', label: t`Select file`, Icon: CheckCircleIcon, onClick: onSelect })
  }
  if (web_url) {
    // The features keep the opened page from getting a handle on this window or a referrer.
    const open = () => void window.open(web_url, '_blank', 'noopener,noreferrer')
    actions.push({ key: 'open', label: openLabel, Icon: ArrowSquareOutIcon, onClick: open })
  }
  return menu(actions)
}

export function DriveFileActionsMenu(props: DriveFileActionsProps) {
  const { t } = useLingui()
  const { name } = props.file
  if (!hasActions(props.file)) return null
  return <ActionMenu label={t`Actions for ${name}`} actions={(menu) => <DriveFileActions {...props} menu={menu} />} />
}

/** Opens the same actions by a secondary click on the file. */
export function DriveFileContextMenu({ children, ...props }: DriveFileActionsProps & { children: ReactElement }) {
  // The file is still drawn, just without a menu around it.
  if (!hasActions(props.file)) return children
  return (
    <ActionContextMenu actions={(menu) => <DriveFileActions {...props} menu={menu} />}>{children}</ActionContextMenu>
  )
}
