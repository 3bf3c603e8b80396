/*
 * Puts a recording's actions behind a menu button and, when renderRow is given, also behind a
 * secondary press on that row. Both ways render RecordingActions, which builds the items, passes
 * them to the given menu function and remembers which dialog is open. An item opens its dialog by
 * setting a name, and closing the dialog clears it again. As there is one name at a time, at most
 * one of these dialogs is open.
 */
import { useState, type ReactElement } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { Recording } from '~/api/index.ts'
import { ActionContextMenu, ActionMenu, type RenderActions, type RenderMenu } from '~/ui/menu/ActionMenu.tsx'
import type { MenuAction } from '~/ui/menu/MenuActions.tsx'
import { recordingPathOf, recordingSharePath } from '../core/links.ts'
import { ShareEntityDialog } from '../entities/sharing/ShareEntityDialog.tsx'
import { MoveItemDialog } from '../library/MoveItemDialog.tsx'
import { DeleteRecordingDialog } from './actions/DeleteRecordingDialog.tsx'
import { RecapRecipientsDialog, SendRecapDialog } from './actions/RecapDialogs.tsx'
import { RenameRecordingDialog } from './actions/RenameRecordingDialog.tsx'
import { ReprocessRecordingDialog } from './actions/ReprocessRecordingDialog.tsx'
import { useRecordingMenuItems, type RecordingDialog } from './actions/useRecordingMenuItems.ts'
import { IdentifySpeakersDialog } from './speakers/IdentifySpeakersDialog.tsx'

export interface RecordingActionsMenuProps {
  recording: Recording
  /** The row that shows the menu's button. A secondary press on it opens the same actions. */
  renderRow?: (menu: ReactElement) => ReactElement
  /** Beside the name of the recording's own page. */
  pageName?: string
  /** Stand below the recording's own. */
  extraItems?: MenuAction[]
  /**
   * Handed to the delete dialog alone.
   */
  onDeleted?: () => void
}

export function RecordingActionsMenu({ renderRow, pageName, ...props }: RecordingActionsMenuProps) {
  const { t } = useLingui()
  // Gives ActionMenu either a label or a name, not both. Only undefined counts as missing, so an
  // empty pageName would still be passed as a name.
  const label = pageName === undefined ? { label: t`Recording actions` } : { name: pageName }
  // Each place that renders this gets its own RecordingActions, and with it its own dialog state.
  const actions: RenderActions = (menu) => <RecordingActions {...props} menu={menu} />
  const dropdown = <ActionMenu {...label} actions={actions} />
  // With renderRow, the row decides where the button stands and the context menu wraps the whole
  // row. Without it, the button is returned alone.
  return renderRow ? <ActionContextMenu actions={actions}>{renderRow(dropdown)}</ActionContextMenu> : dropdown
}

interface RecordingActionsProps extends Pick<RecordingActionsMenuProps, 'recording' | 'extraItems' | 'onDeleted'> {
  menu: RenderMenu
}

function RecordingActions({ recording, extraItems = [], onDeleted, menu }: RecordingActionsProps) {
  const [dialog, setDialog] = useState<RecordingDialog | null>(null)
  // The hook gets setDialog, which is how a chosen item opens a dialog.
  const items = useRecordingMenuItems(recording, setDialog)
  // Reacts to closing only. A call with true changes nothing, since opening goes through
  // setDialog.
  const closeDialog = (open: boolean) => !open && setDialog(null)
  // The props the dialogs share. When dialog is 'share', controls('share').open is true and
  // controls('rename').open is false.
  const controls = (name: RecordingDialog) => ({ recording, open: dialog === name, onOpenChange: closeDialog })
  // The one name 'recap' leads to two dialogs: a processed recording can have its recap sent now,
  // while with any other status only the recipients can be changed.
  const RecapDialog = recording.status === 'processed' ? SendRecapDialog : RecapRecipientsDialog
  // The first extra item is marked as separated, which sets the group off from the recording's own
  // actions. Of extras A and B, only a copy of A gets the mark, and the caller's array isn't
  // changed.
  return (
    <>
      {menu([...items, ...extraItems.map((item, index) => (index === 0 ? { ...item, separated: true } : item))])}
      <RenameRecordingDialog {...controls('rename')} />
      <MoveItemDialog
        open={dialog === 'move'}
        onOpenChange={closeDialog}
        workspaceId={recording.workspace_id}
        itemId={recording.id}
        title={recording.title}
      />
      <ShareEntityDialog
        {...controls('share')}
        entity={recording}
        name={recording.title}
        link={recordingPathOf(recording)}
        sharedLink={recordingSharePath(recording.id)}
      />
      <IdentifySpeakersDialog {...controls('identifySpeakers')} />
      <ReprocessRecordingDialog {...controls('reprocess')} />
      <RecapDialog {...controls('recap')} />
      <DeleteRecordingDialog {...controls('delete')} onDeleted={onDeleted} />
    </>
  )
}
