/*
 * Gathers the workspaces a user can enter and always offers the form for a new one below them.
 * Discoveries and invites must both have loaded before the page appears. While a request is
 * pending, the discoveries are polled, and the IDs of requested workspaces are remembered, so that
 * an approval can be recognized in the user's own workspaces. The view then lists approved
 * workspaces first, invites next and the remaining discoveries last. With nothing to list, it
 * turns into a plain creation page.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { SignOutIcon } from '@phosphor-icons/react/SignOut'
import type { DiscoverableWorkspace, Id, ReceivedWorkspaceInvite, Workspace } from '~/api/index.ts'
import { POLL_INTERVAL_MS } from '~/api/queries.ts'
import { Button } from '~/ui/button/Button.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { useCaptureOnRender } from '../../../core/analytics/useAnalytics.ts'
import { useLogOut } from '../../../core/auth/useLogOut.ts'
import { errorMessage } from '../../../core/errors/errorMessage.ts'
import { AppLink } from '../../../core/navigation/AppLink.tsx'
import { useFirstLoad } from '../../../core/query/useFirstLoad.ts'
import { useCurrentSession } from '../../../core/session/currentUser.ts'
import { DocumentTitle } from '../../../core/window/DocumentTitle.tsx'
import { WindowErrorState, WindowLoadingState } from '../../../core/window/WindowShell.tsx'
import { useDiscoverableWorkspaces, useReceivedWorkspaceInvites, useWorkspaces } from '../../workspaceQueries.ts'
import { CenteredHeader, CenteredPage, HomeLink, LabeledSeparator } from './CenteredPage.tsx'
import { CreateWorkspaceForm } from './CreateWorkspaceForm.tsx'
import { DiscoveredWorkspaceCard } from './DiscoveredWorkspaceCard.tsx'
import { ReceivedInviteCard } from './ReceivedInviteCard.tsx'
import { WorkspaceCard } from './WorkspaceCard.tsx'

const isRequested = ({ availability }: DiscoverableWorkspace) => availability.action === 'requested'

/** An admin may answer while the user waits on this page. */
const UNTIL_ANSWERED = {
  // Returns the interval while at least one discovery is 'requested', and false otherwise, which
  // stops the polling. Before the first data arrives it is false too.
  refetchInterval: ({ state }: { state: { data?: DiscoverableWorkspace[] } }) =>
    (state.data?.some(isRequested) ?? false) && POLL_INTERVAL_MS,
}

/** The workspaces that have taken in the user who asked to join them. */
function useJoinedOnRequest(discoverable: DiscoverableWorkspace[]): Workspace[] {
  // Remembers each requested ID after the discovery has changed or gone, since by then nothing
  // else tells that the user had asked. A canceled request stays in here as well, but shows
  // nothing unless that workspace turns up among the user's own.
  const [requested, setRequested] = useState<readonly Id[]>([])
  const added = discoverable.filter(isRequested).map(({ workspace }) => workspace.id)
  // Setting state during render makes React render again at once, before the children. The
  // condition ends the loop: with ['a'] remembered and ['a', 'b'] requested, the first pass stores
  // both, and the second finds nothing new.
  if (added.some((id) => !requested.includes(id))) setRequested([...new Set([...requested, ...added])])
  // The user's workspaces are fetched here only after a request has been seen. The polling goes on
  // afterwards, even once the discoveries have stopped.
  const { data = [] } = useWorkspaces({ enabled: requested.length > 0, refetchInterval: POLL_INTERVAL_MS })
  return data.filter(({ id }) => requested.includes(id))
}

/** Where a user finds a workspace to join, or makes one. */
function JoinPage() {
  const { t } = useLingui()
  const discoverable = useFirstLoad(useDiscoverableWorkspaces(UNTIL_ANSWERED))
  const invites = useFirstLoad(useReceivedWorkspaceInvites())
  const failure = discoverable.failure ?? invites.failure
  // Complete data wins over a failure. Without it, one failed query is enough for the error state,
  // even if the other is still loading.
  if (discoverable.data && invites.data)
    return <JoinPageView discoverable={discoverable.data} invites={invites.data.items} />
  if (!failure) return <WindowLoadingState label={t`Loading workspaces`} />
  return (
    <WindowErrorState
      title={t`Couldn't load workspaces`}
      description={errorMessage(t, failure)}
      onRetry={() => {
        // Both are retried, as the failure shown may not be the only one.
        discoverable.retry()
        invites.retry()
      }}
    />
  )
}

interface JoinPageViewProps {
  discoverable: DiscoverableWorkspace[]
  invites: ReceivedWorkspaceInvite[]
}

/**
 * Receives complete lists, so an empty array means there is nothing to show, not that loading goes
 * on.
 */
function JoinPageView({ discoverable, invites }: JoinPageViewProps) {
  const { t } = useLingui()
  const joined = useJoinedOnRequest(discoverable)
  // A workspace that has let the user in or sent an invite is left out of the discoveries. With
  // one invite and a discovery for the same workspace, only the invite's card remains.
  const listed = new Set([...joined.map(({ id }) => id), ...invites.map(({ workspace }) => workspace.id)])
  const discoveries = discoverable.filter(({ workspace }) => !listed.has(workspace.id))
  const hasChoices = joined.length > 0 || invites.length > 0 || discoveries.length > 0
  const email = useCurrentSession().data?.user.email
  // The slice keeps the @ sign. Without a session or e-mail the domain is undefined, and the
  // description falls back to the general text.
  const domain = email?.slice(email.indexOf('@'))
  // The counts are taken after the filtering above, so a workspace with an invite counts under
  // invite_count alone. Approved workspaces enter into hasChoices but have no count.
  useCaptureOnRender('workspace:join_discovery_view', () =>
    hasChoices
      ? {
          workspace_count: discoveries.length,
          invite_count: invites.length,
          has_pending_request: discoveries.some(isRequested),
        }
      : undefined,
  )

  // Invites come before discoveries here too; the domain is mentioned only if there is no invite.
  const description =
    invites.length > 0
      ? t`Accept an invite or create a new workspace.`
      : discoveries.length > 0 && domain
        ? t`Teams at ${domain} already using Tavrin.`
        : t`A shared space for your team's meetings, files, and projects.`
  // The name field takes the focus only when no cards stand above the form, so that keyboard and
  // screen reader users aren't carried past them.
  return (
    <CenteredPage topRight={<LogOutButton />}>
      <DocumentTitle title={t`Join workspace`} />
      <CenteredHeader title={hasChoices ? t`Join your team` : t`Create a workspace`} description={description} />
      {hasChoices && (
        <>
          <Column role="list" gap="sm">
            {joined.map((workspace) => (
              <WorkspaceCard key={workspace.id} workspace={workspace} description={t`Your request was approved.`}>
                <Button nativeButton={false} render={<AppLink href={`/${workspace.url_key}`} />}>
                  {t`Open`}
                </Button>
              </WorkspaceCard>
            ))}
            {invites.map((invite) => (
              <ReceivedInviteCard key={invite.id} invite={invite} />
            ))}
            {discoveries.map((discovery) => (
              <DiscoveredWorkspaceCard key={discovery.workspace.id} discovery={discovery} />
            ))}
          </Column>
          <LabeledSeparator>{t`or create a new one`}</LabeledSeparator>
        </>
      )}
      <CreateWorkspaceForm focusName={!hasChoices} />
      <HomeLink />
    </CenteredPage>
  )
}

function LogOutButton() {
  const { t } = useLingui()
  const logOut = useLogOut()
  return (
    <Button variant="ghost" size="sm" Icon={SignOutIcon} onClick={() => void logOut()}>
      {t`Log out`}
    </Button>
  )
}

export { JoinPage as component }
