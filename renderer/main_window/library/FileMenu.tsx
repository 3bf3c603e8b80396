import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { ClockCounterClockwiseIcon } from '@phosphor-icons/react/ClockCounterClockwise'
import { PencilSimpleIcon } from '@phosphor-icons/react/PencilSimple'
import { TrashIcon } from '@phosphor-icons/react/Trash'
import type { FileRecord } from '~/api/index.ts'
import { ActionMenu, type RenderMenu } from '~/ui/menu/ActionMenu.tsx'
import type { MenuAction } from '~/ui/menu/MenuActions.tsx'
import { DeleteDocDialog } from '../documents/DeleteDocDialog.tsx'
import { RenameDocDialog } from '../documents/RenameDocDialog.tsx'

export interface FileMenuProps {
  file: FileRecord
  /** The page's title when the menu stands beside it. */
  pageName?: string
  onDeleted?: () => void
  onOpenHistory?: () => void
}

/** What can be done with a doc. */
export function FileMenu({ pageName, ...props }: FileMenuProps) {
  const { t } = useLingui()
  return (
    <ActionMenu
      label={t`Doc actions`}
      name={pageName ?? ''}
      actions={(menu) => <FileActions {...props} menu={menu} />}
    />
  )
}

function FileActions({ file, onDeleted, onOpenHistory, menu }: Omit<FileMenuProps, 'pageName'> & { menu: RenderMenu }) {
  const { t } = useLingui()
  const [dialog, setDialog] = useState<'rename' | 'delete' | null>(null)
  const { can_update, can_delete } = file.capabilities
  const actions: (MenuAction | false)[] = [
    can_update && { key: 'rename', label: t`Rename`, Icon: PencilSimpleIcon, onClick: () => setDialog('rename') },
    onOpenHistory !== undefined && {
      key: 'history',
      label: t`Version history`,
      Icon: ClockCounterClockwiseIcon,
      onClick: onOpenHistory,
    },
    can_delete && {
      key: 'delete',
      label: t`Delete`,
      Icon: TrashIcon,
      variant: 'danger',
      onClick: () => setDialog('delete'),
    },
  ]
  const close = () => setDialog(null)
  return (
    <>
      {menu(actions.filter((action) => action !== false))}
      <RenameDocDialog file={file} open={dialog === 'rename'} onOpenChange={close} />
      <DeleteDocDialog file={file} open={dialog === 'delete'} onOpenChange={close} onDeleted={onDeleted} />
    </>
  )
}
