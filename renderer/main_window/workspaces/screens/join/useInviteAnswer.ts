import { useLingui } from '@lingui/react/macro'
import type { ReceivedWorkspaceInvite } from '~/api/index.ts'
import { useFailureToast } from '../../../core/errors/useFailureToast.ts'
import { useNavigateToAppPath } from '../../../core/navigation/appPaths.ts'
import { useRespondToInviteMutation } from '../../workspaceMutations.ts'

type Answer = 'accept' | 'reject'

/** Answers an invite; accepting opens the workspace. */
export function useInviteAnswer(secretKey: string, onDeclined: () => void) {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  const navigateToAppPath = useNavigateToAppPath()
  const { mutateAsync, isPending, variables } = useRespondToInviteMutation()

  async function answer(action: Answer): Promise<void> {
    let invite: ReceivedWorkspaceInvite
    try {
      invite = await mutateAsync({ path: { secret_key: secretKey }, body: { action } })
    } catch (error) {
      return showFailure(action === 'accept' ? t`Couldn't accept invite` : t`Couldn't reject invite`, error)
    }
    if (action === 'accept') navigateToAppPath(`/${invite.workspace.url_key}`)
    else onDeclined()
  }
  return {
    accept: () => void answer('accept'),
    decline: () => void answer('reject'),
    isPending,
    pendingAnswer: isPending ? variables?.body.action : undefined,
  }
}
