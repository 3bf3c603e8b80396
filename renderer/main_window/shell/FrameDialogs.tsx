/*
 * Holds the dialogs for leaving a workspace and for inviting members, and lets components below
 * open them through a context. The two methods handed out only set state in the provider, which
 * draws the dialogs beside its children, so a dialog outlives the component that opened it.
 * Leaving ends with a toast and a move to the root of the app.
 */
import { createContext, useMemo, useState, type ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { useActionReauthentication } from '../core/auth/useActionReauthentication.ts'
import { useNavigateToAppPath } from '../core/navigation/appPaths.ts'
import { useSession, useWorkspace } from '../core/session/session.ts'
import { useRequiredContext } from '../core/useRequiredContext.ts'
import { WorkspaceDepartureDialog } from '../workspaces/departure/WorkspaceDepartureDialog.tsx'
import { InviteMembersDialog } from '../workspaces/InviteMembersDialog.tsx'

interface Invitation {
  /**
   * These fields are spread into the props of the invite dialog, so their names have to match.
   */
  initialEmails?: string[]
  source?: string
}

interface FrameDialogs {
  leaveWorkspace: () => void
  inviteMembers: (invitation?: Invitation) => void
}

const FrameDialogsContext = createContext<FrameDialogs | null>(null)

export const useFrameDialogs = () =>
  useRequiredContext(FrameDialogsContext, 'useFrameDialogs', 'a FrameDialogsProvider')

/**
 * The dialogs that the sidebar opens. They can't stand in it: its content is drawn anew when the window gets narrow or
 * wide, and a sign-in that runs in the browser would be given up.
 */
export function FrameDialogsProvider({ children }: { children: ReactNode }) {
  const workspace = useWorkspace()
  const [leaving, setLeaving] = useState(false)
  const [inviting, setInviting] = useState(false)
  // Kept apart from `inviting`: closing changes only that flag, so the dialog doesn't lose its
  // contents while it closes.
  const [invitation, setInvitation] = useState<Invitation>({})
  // State setters stay the same between renders, so one object will do, and opening a dialog
  // doesn't redraw those who read the context.
  const dialogs = useMemo<FrameDialogs>(
    () => ({
      leaveWorkspace: () => setLeaving(true),
      inviteMembers(next = {}) {
        // Without an argument this is an empty object, which drops the addresses of an earlier
        // invitation.
        setInvitation(next)
        setInviting(true)
      },
    }),
    [],
  )
  return (
    <FrameDialogsContext value={dialogs}>
      {children}
      <LeaveWorkspaceDialog open={leaving} onOpenChange={setLeaving} />
      <InviteMembersDialog workspace={workspace} open={inviting} onOpenChange={setInviting} {...invitation} />
    </FrameDialogsContext>
  )
}

function LeaveWorkspaceDialog({ open, onOpenChange }: { open: boolean; onOpenChange: (open: boolean) => void }) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const navigateToAppPath = useNavigateToAppPath()
  const { user } = useSession().session
  const { id, name } = useWorkspace()
  // `useActionReauthentication` is a hook although it stands among the props, so no early return
  // may come before it.
  return (
    <WorkspaceDepartureDialog
      kind="leave"
      open={open}
      onOpenChange={onOpenChange}
      workspaceId={id}
      name={name}
      departingUserIds={[user.id]}
      onReauthenticate={useActionReauthentication(user, () => onOpenChange(false))}
      onSuccess={({ outcome }) => {
        const title = outcome === 'delete_workspace' ? t`Workspace deleted` : t`You left the workspace`
        toasts.add({ title, type: 'success' })
        // The page in view belongs to the workspace that was just left.
        navigateToAppPath('/')
      }}
    />
  )
}
