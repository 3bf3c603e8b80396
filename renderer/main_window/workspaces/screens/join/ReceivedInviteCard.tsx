/*
 * Shows a received invite as a card with buttons to decline and accept. The shared hook sends the
 * answer; this card adds only a toast after a decline, because the user stays on the page.
 */
import { useLingui } from '@lingui/react/macro'
import type { ReceivedWorkspaceInvite } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { formatDate } from '~/ui/format/format.ts'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { useInviteAnswer } from './useInviteAnswer.ts'
import { WorkspaceCard } from './WorkspaceCard.tsx'

export function ReceivedInviteCard({ invite }: { invite: ReceivedWorkspaceInvite }) {
  const { t, i18n } = useLingui()
  const toasts = useToastManager()
  // isPending blocks both buttons while either answer is on its way, and pendingAnswer puts the
  // spinner on the one that was clicked.
  const { accept, decline, isPending, pendingAnswer } = useInviteAnswer(invite, () =>
    toasts.add({ title: t`Invite declined`, type: 'success' }),
  )
  const expiresAt = formatDate(i18n, invite.expires_at, { dateStyle: 'medium' })
  return (
    <WorkspaceCard workspace={invite.workspace} description={t`Expires ${expiresAt}`}>
      <Button variant="ghost" disabled={isPending} loading={pendingAnswer === 'reject'} onClick={decline}>
        {t`Decline`}
      </Button>
      <Button disabled={isPending} loading={pendingAnswer === 'accept'} onClick={accept}>
        {t`Accept`}
      </Button>
    </WorkspaceCard>
  )
}
