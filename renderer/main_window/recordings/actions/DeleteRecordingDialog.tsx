/*
 * Asks before a recording is deleted, and sends the request only through the confirm dialog, which
 * also gets the failure title. Whether it is open is up to the caller.
 */
import { useLingui } from '@lingui/react/macro'
import { ConfirmDialog } from '../../core/page/ConfirmDialog.tsx'
import { useDeleteRecording } from '../recordingMutations.ts'
import type { RecordingDialogProps } from './RenameRecordingDialog.tsx'

export interface DeleteRecordingDialogProps extends RecordingDialogProps {
  onDeleted?: () => void
}

/**
 * onDeleted is taken out of the dialog props and passed on under the name leadOn.
 */
export function DeleteRecordingDialog({ recording, onDeleted, ...dialog }: DeleteRecordingDialogProps) {
  const { t } = useLingui()
  const { id, workspace_id } = recording
  // The hook takes the whole recording, while the request itself names it by the two ids in its
  // path.
  const { mutateAsync } = useDeleteRecording(recording)
  return (
    <ConfirmDialog
      {...dialog}
      title={t`Delete recording?`}
      description={t`This will permanently delete the recording and all associated data. This can't be undone.`}
      confirmLabel={t`Delete`}
      send={() => mutateAsync({ path: { workspace_id, recording_id: id } })}
      failureTitle={t`Couldn't delete recording`}
      leadOn={onDeleted}
    />
  )
}
