/*
 * Loads the invite named by the key in the path and lets the user accept or decline it. Until it
 * is there, the page shows a loading state or one of two error states: with a retry, or with only
 * a way home if the invite is out of reach for good. The answering itself lives in a shared hook,
 * which gets the invite and what to do after a decline.
 */
import { useLingui } from '@lingui/react/macro'
import { Button } from '~/ui/button/Button.tsx'
import { formatDate } from '~/ui/format/format.ts'
import { Column } from '~/ui/layout/Column.tsx'
import { ErrorState } from '~/ui/state/ErrorState.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { useNavigateToAppPath } from '../../../core/navigation/appPaths.ts'
import { useRouteParam } from '../../../core/navigation/routeParams.ts'
import { hasLostAccess, withoutLostData } from '../../../core/query/lostAccess.ts'
import { useFirstLoad } from '../../../core/query/useFirstLoad.ts'
import { DocumentTitle } from '../../../core/window/DocumentTitle.tsx'
import { InWindow, WindowErrorState, WindowLoadingState } from '../../../core/window/WindowShell.tsx'
import { useInviteByKey } from '../../workspaceQueries.ts'
import { CenteredHeader, CenteredPage, HomeLink } from './CenteredPage.tsx'
import { useInviteAnswer } from './useInviteAnswer.ts'

/**
 * Reads the key from the route, so that the page below depends on nothing but its prop.
 */
const InviteKeyRoute = () => <InviteKeyPage inviteKey={useRouteParam('key')} />

/** One invite, opened by the link in its e-mail. */
function InviteKeyPage({ inviteKey }: { inviteKey: string }) {
  const { t, i18n } = useLingui()
  const navigateToAppPath = useNavigateToAppPath()
  const { data: invite, failure, retry } = useFirstLoad(withoutLostData(useInviteByKey(inviteKey)))
  // Called before the invite is known to be loaded, because hooks must run in the same order on
  // every render. The buttons that use it appear only once there is an invite. Declining leads to
  // the root.
  const { accept, decline, isPending } = useInviteAnswer(invite, () => navigateToAppPath('/'))

  // Checked before the invite, so a failure wins over any data that is still at hand.
  if (failure) {
    const text = {
      title: t`Couldn't load invite`,
      description: t`This invite may have expired or already been used.`,
    }
    // A retry makes sense only while the invite may still be reachable. After lost access the same
    // text comes with the link home instead.
    if (!hasLostAccess(failure)) return <WindowErrorState {...text} onRetry={retry} />
    return (
      <InWindow>
        <ErrorState fill {...text} action={<HomeLink />} />
      </InWindow>
    )
  }
  if (!invite) return <WindowLoadingState label={t`Loading invite`} />
  const workspaceName = invite.workspace.name
  // Gives the time as well as the date, unlike the card in the list of invites, which shows the
  // date alone.
  const expiresAt = formatDate(i18n, invite.expires_at, { dateStyle: 'medium', timeStyle: 'short' })
  return (
    <CenteredPage>
      <DocumentTitle title={t`Join workspace`} />
      <CenteredHeader title={t`You're invited`} description={t`Join ${workspaceName} on Tavrin.`} />
      <Text variant="body3" color="textTertiary" align="center">
        {t`Expires ${expiresAt}`}
      </Text>
      <Column gap="md">
        <Button size="lg" fullWidth loading={isPending} onClick={accept}>
          {t`Accept invite`}
        </Button>
        <Button variant="outline" size="lg" fullWidth disabled={isPending} onClick={decline}>
          {t`Decline`}
        </Button>
      </Column>
      {/* It may be meant for another account. */}
      <HomeLink />
    </CenteredPage>
  )
}

export { InviteKeyRoute as component }
