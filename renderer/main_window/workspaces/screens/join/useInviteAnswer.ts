/*
 * Sends the answer to an invite and tells the screen what to show meanwhile. Both returned
 * callbacks run the same function: it takes the lock, awaits the mutation, then navigates or calls
 * onDeclined, while a failure gives the lock back and shows a toast.
 */
import { useRef } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { ReceivedWorkspaceInvite } from '~/api/index.ts'
import { useFailureToast } from '../../../core/errors/useFailureToast.ts'
import { useNavigateToAppPath } from '../../../core/navigation/appPaths.ts'
import { useRespondToInviteMutation } from '../../workspaceMutations.ts'

type Answer = 'accept' | 'reject'

/** Answers an invite, once that is there; accepting opens the workspace. */
export function useInviteAnswer(invite: ReceivedWorkspaceInvite | undefined, onDeclined: () => void) {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  const navigateToAppPath = useNavigateToAppPath()
  const { mutateAsync, isPending, isSuccess, variables } = useRespondToInviteMutation()
  // An invite is answered once, and its buttons stay until the next screen has come.
  const answered = useRef(false)
  const isBusy = isPending || isSuccess

  async function answer(action: Answer): Promise<void> {
    if (answered.current || !invite) return
    // Taken before the await, since two clicks can come before a render has disabled the buttons,
    // and isPending would still be false for the second.
    answered.current = true
    try {
      await mutateAsync({ path: { secret_key: invite.secret_key }, body: { action } })
    } catch (error) {
      // Success doesn't give it back; only a failed answer may be tried again.
      answered.current = false
      return showFailure(action === 'accept' ? t`Couldn't accept invite` : t`Couldn't reject invite`, error)
    }
    if (action === 'accept') navigateToAppPath(`/${invite.workspace.url_key}`)
    else onDeclined()
  }
  return {
    accept: () => void answer('accept'),
    decline: () => void answer('reject'),
    isPending: isBusy,
    pendingAnswer: isBusy ? variables?.body.action : undefined,
  }
}
