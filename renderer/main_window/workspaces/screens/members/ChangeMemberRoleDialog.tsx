/*
 * Asks whether a member is to become an admin or lose that role, and sends the change through the
 * flow for sensitive actions. useSensitiveAction gets the request and what follows success,
 * failure or a call for a new sign-in; the object it returns drives both the dialog and its
 * footer. The parent mounts the dialog to open it and learns through onOpenChange when to take it
 * away.
 */
import { useLingui } from '@lingui/react/macro'
import type { WorkspaceMember } from '~/api/index.ts'
import { AlertDialogDescription, AlertDialogTitle } from '~/ui/alert/AlertDialog.tsx'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { SensitiveActionDialog, SensitiveActionFooter } from '../../../core/auth/SensitiveActionDialog.tsx'
import { useActionReauthentication } from '../../../core/auth/useActionReauthentication.ts'
import { useSensitiveAction } from '../../../core/auth/useSensitiveAction.ts'
import { useFailureToast } from '../../../core/errors/useFailureToast.ts'
import { useOperationCaches } from '../../../core/query/useOperation.ts'
import { useSession } from '../../../core/session/session.ts'
import { invalidateSession } from '../../teamCaches.ts'
import { useSetMemberAdminMutation } from '../../workspaceMutations.ts'

export type MemberRole = 'admin' | 'member'

export interface ChangeMemberRoleDialogProps {
  member: WorkspaceMember
  /** The one that the member is to get. */
  role: MemberRole
  /**
   * Called with false after success, and handed on so that re-authentication can close the dialog
   * too.
   */
  onOpenChange: (open: boolean) => void
}

/** Open for as long as it is there. */
export function ChangeMemberRoleDialog({ member, role, onOpenChange }: ChangeMemberRoleDialogProps) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const showFailure = useFailureToast()
  const caches = useOperationCaches()
  // The one who is signed in, not the member: they are who has to sign in again, and their id
  // shows below whether they changed their own role.
  const { user } = useSession().session
  const { mutateAsync } = useSetMemberAdminMutation()
  const { workspace_id, user_id } = member
  const { name } = member.user
  // One flag decides both texts and request: 'admin' sends is_admin true, 'member' sends false.
  const toAdmin = role === 'admin'
  const action = useSensitiveAction({
    send: () => mutateAsync({ path: { workspace_id, user_id }, body: { is_admin: toAdmin } }),
    onReauthenticate: useActionReauthentication(user, () => onOpenChange(false)),
    onSuccess() {
      toasts.add({
        title: t`Member role updated`,
        description: toAdmin ? t`${name} is now an admin.` : t`${name} is now a member.`,
        type: 'success',
      })
      // Closed before the session is invalidated, as that can take the member actions away, and
      // this dialog with them.
      onOpenChange(false)
      // Whoever gave their own rights up can't use the controls around here any more.
      if (user_id === user.id) invalidateSession(caches)
    },
    onError: (error) => showFailure(t`Couldn't update role`, error),
  })
  return (
    <SensitiveActionDialog action={action} onOpenChange={onOpenChange}>
      <AlertDialogTitle>{toAdmin ? t`Make ${name} an admin?` : t`Make ${name} a member?`}</AlertDialogTitle>
      <AlertDialogDescription>
        {toAdmin
          ? t`They'll be able to manage workspace settings, members, and billing.`
          : t`They'll no longer be able to manage workspace settings, members, or billing.`}
      </AlertDialogDescription>
      <SensitiveActionFooter
        action={action}
        variant="primary"
        confirmLabel={toAdmin ? t`Make admin` : t`Make member`}
      />
    </SensitiveActionDialog>
  )
}
