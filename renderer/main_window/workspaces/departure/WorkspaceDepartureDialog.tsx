/*
 * Asks for confirmation before someone leaves a workspace or is removed from it.
 * `useWorkspaceDeparture` loads the preview, keeps the successor and sends the request, while this
 * code turns its state into texts and controls. With a usable preview the user sees what is left
 * to settle, otherwise a loading or error state. The footer stays in both cases, and `canConfirm`
 * from the hook governs it.
 */
import { useLingui } from '@lingui/react/macro'
import type { WorkspaceDeparturePreview } from '~/api/index.ts'
import { AlertDialogDescription, AlertDialogTitle } from '~/ui/alert/AlertDialog.tsx'
import { SensitiveActionDialog, SensitiveActionFooter } from '../../core/auth/SensitiveActionDialog.tsx'
import { errorMessage } from '../../core/errors/errorMessage.ts'
import { useFailureToast } from '../../core/errors/useFailureToast.ts'
import { DepartureOutcomeNotice, ManageMembersAction } from './DepartureOutcomeNotice.tsx'
import { DeparturePreviewState } from './DeparturePreviewState.tsx'
import { departureDescription } from './departureRules.ts'
import { useWorkspaceDeparture, type WorkspaceDepartureOptions } from './useWorkspaceDeparture.ts'
import { WorkspaceSuccessorPicker } from './WorkspaceSuccessorPicker.tsx'

export interface WorkspaceDepartureDialogProps extends Pick<
  WorkspaceDepartureOptions,
  'kind' | 'workspaceId' | 'departingUserIds' | 'onReauthenticate'
> {
  open: boolean
  onOpenChange: (open: boolean) => void
  /** The name of the workspace that is left, or of the member who is removed. */
  name: string
  /** Given the preview that was confirmed. The dialog closes by itself. */
  onSuccess: (preview: WorkspaceDeparturePreview) => void
}

/** Asks before the user leaves a workspace, or before an admin removes a member from it. */
export const WorkspaceDepartureDialog = ({ open, ...dialog }: WorkspaceDepartureDialogProps) =>
  open && <OpenDepartureDialog {...dialog} />

/**
 * Mounted only while open, so each opening starts with no successor chosen and with fresh state in
 * the hook.
 */
function OpenDepartureDialog(props: Omit<WorkspaceDepartureDialogProps, 'open'>) {
  const { kind, workspaceId, departingUserIds, name, onOpenChange, onSuccess, onReauthenticate } = props
  const { t } = useLingui()
  const showFailure = useFailureToast()
  const leaving = kind === 'leave'
  const departure = useWorkspaceDeparture({
    kind,
    workspaceId,
    departingUserIds,
    onReauthenticate,
    // Closes first and then tells the caller, so whatever the caller does next, such as
    // navigating, happens after the dialog was asked to go.
    onSuccess(preview) {
      onOpenChange(false)
      onSuccess(preview)
    },
    // The dialog isn't closed here: the hook asks for the preview again, and the user can try once
    // more.
    onError: (error) => showFailure(leaving ? t`Couldn't leave workspace` : t`Couldn't remove member`, error),
  })
  const { preview, successor, setSuccessor, isPending, verifying, canConfirm } = departure
  // A query keeps its earlier data when a later fetch fails. Dropping it here shows the error and
  // a retry instead of consequences that may no longer hold. During a refetch without an error the
  // data stays on screen, but `canConfirm` is false.
  const data = preview.isError ? undefined : preview.data
  // Only leaving can read "Leave and delete", and only once the preview says so; before that the
  // label is plain "Leave".
  const confirmLabel = leaving ? (data?.outcome === 'delete_workspace' ? t`Leave and delete` : t`Leave`) : t`Remove`
  return (
    <SensitiveActionDialog action={departure} onOpenChange={onOpenChange}>
      <AlertDialogTitle>{leaving ? t`Leave ${name}?` : t`Remove ${name}?`}</AlertDialogTitle>
      <AlertDialogDescription>{t(departureDescription(data, kind))}</AlertDialogDescription>
      {data ? (
        <DepartureOutcomeNotice
          departure={data}
          managementAction={<ManageMembersAction departure={data} />}
          successorPicker={
            <WorkspaceSuccessorPicker
              workspaceId={workspaceId}
              excludedUserIds={departingUserIds}
              value={successor}
              onValueChange={setSuccessor}
              disabled={isPending || verifying}
            />
          }
        />
      ) : (
        <DeparturePreviewState
          loading={preview.isFetching}
          error={preview.error ? errorMessage(t, preview.error) : t`Couldn't load workspace`}
          onRetry={() => void preview.refetch()}
        />
      )}
      <SensitiveActionFooter action={departure} confirmLabel={confirmLabel} canConfirm={canConfirm} />
    </SensitiveActionDialog>
  )
}
