/*
 * Offers the actions of a doc as a dropdown and, if a row is given, also as a context menu around
 * that row. Both menus get the same function, which renders FileActions; this builds the entries,
 * hands them to the menu's own render function and keeps the dialogs beside them. An entry opens
 * its dialog by setting the name in the shared state.
 */
import { useState, type ReactElement } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { FileRecord, LibraryItem } from '~/api/index.ts'
import { ActionContextMenu, ActionMenu, type RenderActions, type RenderMenu } from '~/ui/menu/ActionMenu.tsx'
import { filePathOf, fileSharePath } from '../core/links.ts'
import { fileTitleOrUntitled } from '../core/vocabulary/labels.ts'
import { DeleteDocDialog } from '../documents/DeleteDocDialog.tsx'
import { RenameDocDialog } from '../documents/RenameDocDialog.tsx'
import { ShareEntityDialog } from '../entities/sharing/ShareEntityDialog.tsx'
import { MoveItemDialog } from './MoveItemDialog.tsx'
import { useFileMenuItems, type FileDialog } from './useFileMenuItems.ts'

/** A doc of a list, or one of the library's tree. */
export type MenuFile = FileRecord | LibraryItem

interface FileActionsProps {
  file: MenuFile
  onDeleted?: () => void
  discardChanges?: () => void
  onOpenHistory?: () => void
}

export interface FileMenuProps extends FileActionsProps {
  /** The page's title when the menu stands beside it. */
  pageName?: string
  /** Draws the row around the menu, which then also opens where the row is pressed with the other button. */
  renderRow?: (menu: ReactElement) => ReactElement
}

/** What can be done with a doc. */
export function FileMenu({ pageName, renderRow, ...props }: FileMenuProps) {
  const { t } = useLingui()
  // The menu passes in how it draws entries, so the hooks behind them run inside FileActions and
  // not here.
  const actions: RenderActions = (menu) => <FileActions {...props} menu={menu} />
  const label = pageName === undefined ? { label: t`Doc actions` } : { name: pageName }
  const dropdown = <ActionMenu {...label} actions={actions} />
  // The row has to place the dropdown it receives, or else only the context menu is left.
  return renderRow ? <ActionContextMenu actions={actions}>{renderRow(dropdown)}</ActionContextMenu> : dropdown
}

function FileActions({
  file,
  onDeleted,
  discardChanges,
  onOpenHistory,
  menu,
}: FileActionsProps & { menu: RenderMenu }) {
  const { t } = useLingui()
  // A single name and not one flag per dialog: two of them can't be open at once.
  const [dialog, setDialog] = useState<FileDialog | null>(null)
  const actions = useFileMenuItems(file, { openDialog: setDialog, openHistory: onOpenHistory })
  const title = fileTitleOrUntitled(file, t)
  // Any change reported by an open dialog closes it, whatever the value. Opening goes through
  // setDialog in the menu entries alone.
  const controls = (name: FileDialog) => ({ open: dialog === name, onOpenChange: () => setDialog(null) })
  return (
    <>
      {menu(actions)}
      <RenameDocDialog file={file} {...controls('rename')} />
      <MoveItemDialog workspaceId={file.workspace.id} itemId={file.id} title={title} {...controls('move')} />
      <ShareEntityDialog
        entity={file}
        name={title}
        link={filePathOf(file)}
        sharedLink={fileSharePath(file.id)}
        {...controls('share')}
      />
      <DeleteDocDialog {...{ file, onDeleted, discardChanges }} {...controls('delete')} />
    </>
  )
}
