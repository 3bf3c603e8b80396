/*
 * Asks for confirmation and then deletes a workspace. `useSensitiveAction` runs the mutation, with
 * a new sign-in where needed, and its state feeds both the dialog and the footer. Success shows a
 * toast, closes the dialog and then informs the caller; failure only shows a toast.
 */
import { useLingui } from '@lingui/react/macro'
import type { Workspace } from '~/api/index.ts'
import { AlertDialogDescription, AlertDialogTitle } from '~/ui/alert/AlertDialog.tsx'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import type { ReauthenticationOptions } from '../../core/auth/reauthentication.ts'
import { SensitiveActionDialog, SensitiveActionFooter } from '../../core/auth/SensitiveActionDialog.tsx'
import { useSensitiveAction } from '../../core/auth/useSensitiveAction.ts'
import { useFailureToast } from '../../core/errors/useFailureToast.ts'
import { useDeleteWorkspaceMutation } from '../workspaceMutations.ts'

export interface DeleteWorkspaceDialogProps {
  workspace: Pick<Workspace, 'id' | 'name'>
  open: boolean
  onOpenChange: (open: boolean) => void
  onReauthenticate: ReauthenticationOptions['onReauthenticate']
  onSuccess: () => void
}

/**
 * Unmounting the inner component on closing discards the state of the action, so a reopened dialog
 * starts anew.
 */
export const DeleteWorkspaceDialog = ({ open, ...alert }: DeleteWorkspaceDialogProps) =>
  open && <DeleteWorkspaceAlert {...alert} />

function DeleteWorkspaceAlert(props: Omit<DeleteWorkspaceDialogProps, 'open'>) {
  const { workspace, onOpenChange, onReauthenticate, onSuccess } = props
  const { t } = useLingui()
  const toasts = useToastManager()
  const showFailure = useFailureToast()
  const { mutateAsync } = useDeleteWorkspaceMutation()
  const action = useSensitiveAction({
    send: () => mutateAsync({ path: { workspace_id: workspace.id } }),
    onReauthenticate,
    // The caller comes last: it may navigate away, and by then the toast is queued and the dialog
    // told to close.
    onSuccess() {
      toasts.add({ title: t`Workspace deleted`, type: 'success' })
      onOpenChange(false)
      onSuccess()
    },
    onError: (error) => showFailure(t`Couldn't delete workspace`, error),
  })
  // Taken out of the object so that the message holds a placeholder called `name`; with
  // `workspace.name` the macro would number it, and the translation key would differ.
  const { name } = workspace
  return (
    <SensitiveActionDialog action={action} onOpenChange={onOpenChange}>
      <AlertDialogTitle>{t`Delete ${name}?`}</AlertDialogTitle>
      <AlertDialogDescription>
        {t`Members will lose access and all workspace data will be permanently deleted. This can't be undone.`}
      </AlertDialogDescription>
      <SensitiveActionFooter action={action} confirmLabel={t`Delete workspace`} />
    </SensitiveActionDialog>
  )
}
