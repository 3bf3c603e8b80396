/*
 * Runs the deletion of the signed-in account, from choosing successors to clearing what the device
 * still holds. A preview lists the workspaces the user would leave, and deletion stays disabled
 * until each of them can be confirmed. The order matters: the recorder is told before the request
 * goes out, and local data is removed only after it succeeds. Any failure loads the preview again,
 * since the workspaces may have changed meanwhile.
 */
import { useState } from 'react'
import { useQueryClient } from '@tanstack/react-query'
import { useLingui } from '@lingui/react/macro'
import { isUnanswered, type Id, type User, type WorkspaceDeparturePreview } from '~/api/index.ts'
import { Logger } from '~/bridge/logger.ts'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { SensitiveActionDialog } from '../../core/auth/SensitiveActionDialog.tsx'
import { useActionReauthentication } from '../../core/auth/useActionReauthentication.ts'
import { useLogOut } from '../../core/auth/useLogOut.ts'
import { useSensitiveAction } from '../../core/auth/useSensitiveAction.ts'
import { useRecorder } from '../../core/desktop/contexts.ts'
import { removeDocDraftsOf } from '../../core/drafts/DocDraftJournal.ts'
import { errorMessage } from '../../core/errors/errorMessage.ts'
import { useFailureToast } from '../../core/errors/useFailureToast.ts'
import { useCurrentUserDeletionWorkspaces, useDeleteCurrentUser } from '../../core/session/currentUser.ts'
import { DeleteAccountDialogContent } from '../../workspaces/departure/DeleteAccountDialogContent.tsx'
import { DepartureOutcomeNotice, ManageMembersAction } from '../../workspaces/departure/DepartureOutcomeNotice.tsx'
import {
  canConfirmDeparture,
  needsDepartureSuccessor,
  type Successor,
} from '../../workspaces/departure/departureRules.ts'
import { isSuccessorRefused } from '../../workspaces/departure/useWorkspaceDeparture.ts'
import { WorkspaceSuccessorPicker } from '../../workspaces/departure/WorkspaceSuccessorPicker.tsx'

const logger = new Logger('account-deletion')

interface DeleteAccountDialogProps {
  user: User
  onOpenChange: (open: boolean) => void
}

/** Open for as long as it is there. */
export function DeleteAccountDialog({ user, onOpenChange }: DeleteAccountDialogProps) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const showFailure = useFailureToast()
  const forgetAccount = useForgetAccount(user)
  const preview = useCurrentUserDeletionWorkspaces()
  const { mutateAsync } = useDeleteCurrentUser()
  // Chosen successors by workspace id. Both a missing entry and null mean that nobody is chosen
  // yet.
  const [successors, setSuccessors] = useState<Record<Id, Successor | null>>({})
  /** A new sign-in asks for the address once more. */
  const [attempt, setAttempt] = useState(0)
  const successorOf = ({ workspace }: WorkspaceDeparturePreview) => successors[workspace.id] ?? null

  // The callbacks are the stages of one run: `send` makes the request, the verification callbacks
  // cover a sign-in in between, and success or error ends it.
  const action = useSensitiveAction({
    async send() {
      // Only workspaces that need a successor go into the body: with w1 needing one and w2 not, it
      // holds just w1 and the chosen user's id. The assertions rely on a loaded preview and on a
      // choice for each of these workspaces; without them this throws.
      const chosen = preview.data!.filter(needsDepartureSuccessor)
      // Awaited first, so that the recorder already expects the deletion when the server carries
      // it out. Passing null further down takes the announcement back.
      await forgetAccount.announce(user.id)
      return mutateAsync({
        body: { successors: Object.fromEntries(chosen.map((each) => [each.workspace.id, successorOf(each)!.id])) },
      }).catch(async (error: unknown) => {
        // Without an answer it may be done.
        if (!isUnanswered(error)) await forgetAccount.announce(null)
        // Thrown again so that the action still sees the failure and reaches `onError`.
        throw error
      })
    },
    onReauthenticate: useActionReauthentication(user, () => onOpenChange(false)),
    // The count is the content's `key`, so raising it mounts the content anew and drops whatever
    // was typed into it.
    onVerificationStart: () => setAttempt((count) => count + 1),
    onVerified: () => void preview.refetch(),
    async onSuccess() {
      // Recordings are asked to go while the session still exists; signing out comes last. Closing
      // the dialog in between unmounts it, but this function runs on to its end.
      await forgetAccount.recordings()
      toasts.add({ title: t`Account deleted`, type: 'success' })
      onOpenChange(false)
      await forgetAccount.session()
    },
    onError(error) {
      // A refused successor clears the choices for all workspaces, so each one that needs a
      // successor must be chosen again.
      if (isSuccessorRefused(error)) setSuccessors({})
      showFailure(t`Couldn't delete account`, error)
      void preview.refetch()
    },
  })
  // A failed refetch leaves the earlier data in the query. It is dropped here, so nobody confirms
  // on the strength of an outdated list.
  const departures = preview.isError ? undefined : preview.data
  // With no workspaces to leave, `every` is true and nothing stands in the way. An unloaded or
  // failed preview counts as not settled.
  const isSettled = departures?.every((departure) => canConfirmDeparture(departure, successorOf(departure))) ?? false
  return (
    <SensitiveActionDialog action={action} onOpenChange={onOpenChange}>
      <DeleteAccountDialogContent
        key={attempt}
        email={user.email}
        departures={departures}
        loading={preview.isFetching}
        error={preview.error ? errorMessage(t, preview.error) : undefined}
        onRetry={() => void preview.refetch()}
        canDelete={isSettled && !preview.isFetching}
        action={action}
        renderWorkspace={(departure) => {
          const { id, name: workspaceName } = departure.workspace
          return (
            <DepartureOutcomeNotice
              account
              departure={departure}
              managementAction={<ManageMembersAction departure={departure} />}
              successorPicker={
                <WorkspaceSuccessorPicker
                  workspaceId={id}
                  excludedUserIds={[user.id]}
                  label={t`New owner for shared items in ${workspaceName}`}
                  value={successorOf(departure)}
                  onValueChange={(successor) => setSuccessors({ ...successors, [id]: successor })}
                  disabled={action.isPending || action.verifying}
                />
              }
            />
          )
        }}
      />
    </SensitiveActionDialog>
  )
}

/** What this device still has of a deleted account. Nothing here may keep the rest from going. */
function useForgetAccount(user: User) {
  // Absent where there is no recorder; the optional calls below then do nothing.
  const recorder = useRecorder()
  const logOut = useLogOut()
  const cache = useQueryClient()
  return {
    async announce(userId: Id | null): Promise<void> {
      // Caught and logged, here and in the other steps: a rejection would otherwise stop the
      // deletion request or the cleanup that follows.
      await recorder
        ?.expectAccountDeletion(userId)
        .catch((error: unknown) => logger.error(error, 'announcing account deletion failed'))
    },
    async recordings(): Promise<void> {
      await recorder
        ?.discardAccountRecordings(user.id)
        .catch((error: unknown) => logger.error(error, 'requesting deleted account recording cleanup failed'))
    },
    async session(): Promise<void> {
      // Because the error is caught, the cached queries and document drafts are removed even if
      // signing out fails.
      await logOut().catch((error: unknown) => logger.error(error, 'signing out deleted account failed'))
      cache.clear()
      removeDocDraftsOf(user.id)
    },
  }
}
