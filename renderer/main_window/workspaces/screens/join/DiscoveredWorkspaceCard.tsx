/*
 * Shows one discovered workspace with its member count and the single action open to the user:
 * withdraw a pending request, join at once, or ask to join. The availability in the discovery
 * picks the action. Neither action changes the card by itself; it switches when a discovery with
 * another availability is passed in. The outcome in the service's answer, not the button's label,
 * decides what follows a click on the join button.
 */
import { Plural, useLingui } from '@lingui/react/macro'
import { XIcon } from '@phosphor-icons/react/X'
import type { DiscoverableWorkspace } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { useNavigateToAppPath } from '../../../core/navigation/appPaths.ts'
import { useDialogRequest } from '../../../core/page/requestDialog.ts'
import { useCancelJoinRequestMutation, useJoinWorkspaceMutation } from '../../workspaceMutations.ts'
import { WorkspaceCard } from './WorkspaceCard.tsx'

/** A workspace that takes people with the user's e-mail domain. */
export function DiscoveredWorkspaceCard({ discovery }: { discovery: DiscoverableWorkspace }) {
  // Only 'requested' is told apart here. Every other availability goes to the join button, which
  // makes the finer distinction itself.
  const { workspace, member_count: memberCount, availability } = discovery
  return (
    <WorkspaceCard workspace={workspace} description={<Plural value={memberCount} one="# member" other="# members" />}>
      {availability.action === 'requested' ? (
        <PendingRequest discovery={discovery} />
      ) : (
        <JoinButton discovery={discovery} />
      )}
    </WorkspaceCard>
  )
}

/**
 * Withdraws the request through the workspace's ID; no ID of the request itself is needed. The row
 * stays as it is after the toast until the discovery no longer says 'requested'.
 */
function PendingRequest({ discovery: { workspace } }: { discovery: DiscoverableWorkspace }) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const { mutateAsync } = useCancelJoinRequestMutation()
  const { submit, isPending } = useDialogRequest({
    send: () => mutateAsync({ path: { workspace_id: workspace.id } }),
    failureTitle: t`Couldn't cancel request`,
    onSuccess: () => toasts.add({ title: t`Request canceled`, type: 'success' }),
  })
  return (
    <>
      <Text variant="body2" color="textTertiary">
        {t`Pending approval`}
      </Text>
      <IconButton Icon={XIcon} label={t`Cancel request`} loading={isPending} onClick={() => void submit()} />
    </>
  )
}

function JoinButton({ discovery: { workspace, availability } }: { discovery: DiscoverableWorkspace }) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const navigateToAppPath = useNavigateToAppPath()
  const { mutateAsync } = useJoinWorkspaceMutation()
  // Sets the label, the look and the failure title. The request sent is the same in both cases.
  const isOpen = availability.action === 'join'
  // A plain variable gives the translated message a named placeholder; a property access inside
  // the macro would turn into a numbered one.
  const workspaceName = workspace.name

  const { submit, isPending } = useDialogRequest({
    send: () => mutateAsync({ path: { workspace_id: workspace.id } }),
    failureTitle: isOpen ? t`Couldn't join workspace` : t`Couldn't send request`,
    // Joining shows no toast, since the window moves to the workspace. Any other outcome means
    // that an admin still has to approve.
    onSuccess({ outcome }) {
      if (outcome === 'joined') return
      toasts.add({
        title: t`Request sent`,
        description: t`We'll let you know when an admin at ${workspaceName} approves it.`,
        type: 'success',
      })
    },
    // Should 'Ask to join' come back as 'joined', the user still lands in the workspace.
    leadOn(answer) {
      if (answer.outcome === 'joined') navigateToAppPath(`/${answer.workspace.url_key}`)
    },
  })
  return (
    <Button variant={isOpen ? 'primary' : 'outline'} loading={isPending} onClick={() => void submit()}>
      {isOpen ? t`Join` : t`Ask to join`}
    </Button>
  )
}
