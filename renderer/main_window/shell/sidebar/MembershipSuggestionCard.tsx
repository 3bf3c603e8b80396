/*
 * Suggests, below the sidebar's entries, either workspaces to join or teammates to invite. The
 * member count and the right to update the workspace decide which of the two queries is enabled,
 * and the matching card is drawn once its query has brought at least one result. Both cards share
 * one dismissal, stored under the workspace's id, so dismissing either silences the other for that
 * workspace too. Until hydration, after a dismissal, or without results, nothing is drawn.
 */
import { Plural, useLingui } from '@lingui/react/macro'
import { UsersThreeIcon } from '@phosphor-icons/react/UsersThree'
import * as stylex from '@stylexjs/stylex'
import type { InviteSuggestion } from '~/api/index.ts'
import { Callout } from '~/ui/alert/Callout.tsx'
import { Avatar } from '~/ui/avatar/Avatar.tsx'
import { AvatarGroup } from '~/ui/avatar/AvatarGroup.tsx'
import { Button } from '~/ui/button/Button.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { useAnalytics } from '../../core/analytics/useAnalytics.ts'
import { AppLink } from '../../core/navigation/AppLink.tsx'
import { useWorkspace } from '../../core/session/session.ts'
import { useIsHydrated } from '../../core/useIsHydrated.ts'
import { useDiscoverableWorkspaces, useWorkspaceInviteSuggestions } from '../../workspaces/workspaceQueries.ts'
import { useFrameDialogs } from '../FrameDialogs.tsx'
import { useDismissedSuggestion } from './membershipDismissals.ts'

/**
 * Limits the avatars and also the addresses that the invite dialog starts with, as both come from
 * the same page of results.
 */
const SHOWN_SUGGESTIONS = 3

/** Company for whoever is alone in a workspace: others to join, or colleagues to invite. */
export function MembershipSuggestionCard() {
  const { id, member_count, capabilities } = useWorkspace()
  const isHydrated = useIsHydrated()
  const [dismissed, dismiss] = useDismissedSuggestion(id)
  const isWanted = isHydrated && !dismissed
  // The two flags exclude each other by member count: with 1 member only joining can be offered,
  // with 2 or more only inviting, and that needs the right to update the workspace. So no more
  // than one of the queries below is enabled.
  const canJoin = isWanted && member_count <= 1
  const canInvite = isWanted && member_count > 1 && capabilities.can_update
  const discoverable = useDiscoverableWorkspaces({ enabled: canJoin })
  const invites = useWorkspaceInviteSuggestions(id, { page_size: SHOWN_SUGGESTIONS }, { enabled: canInvite })

  // Workspaces that were already asked for don't count. Out of 3 with one requested, the card says
  // 2; if all were requested, the list is empty and there is no card.
  const workspaces = discoverable.data?.filter(({ availability }) => availability.action !== 'requested') ?? []
  const { items: people = [], total = 0 } = invites.data ?? {}
  // The flags are tested again beside the data, so a dismissal removes the card even if a query
  // still holds its results.
  if (canJoin && workspaces.length > 0) return <JoinSuggestionCard count={workspaces.length} onDismiss={dismiss} />
  if (canInvite && people.length > 0) return <InviteSuggestionCard people={people} count={total} onDismiss={dismiss} />
  return null
}

interface CardProps {
  count: number
  onDismiss: () => void
}

function JoinSuggestionCard({ count, onDismiss }: CardProps) {
  const { t } = useLingui()
  const { capture } = useAnalytics()
  return (
    <Callout
      variant="card"
      Icon={UsersThreeIcon}
      title={t`Your team is on Tavrin`}
      description={<Plural value={count} one="# workspace you can join" other="# workspaces you can join" />}
      style={styles.card}
    >
      <Row gap="xs" style={styles.actions}>
        <Button
          variant="outline"
          size="sm"
          nativeButton={false}
          render={<AppLink href="/join" onClick={() => capture('workspace:join_nudge_click')} />}
        >
          {t`View`}
        </Button>
        <Button variant="ghost" size="sm" onClick={onDismiss}>
          {t`Dismiss`}
        </Button>
      </Row>
    </Callout>
  )
}

function InviteSuggestionCard({ people, count, onDismiss }: CardProps & { people: InviteSuggestion[] }) {
  const { t } = useLingui()
  const { inviteMembers } = useFrameDialogs()
  // Only the people on the fetched page are filled in. With a total of 12 the text says 12, while
  // at most 3 addresses go to the dialog.
  const invite = () => inviteMembers({ initialEmails: people.map(({ email }) => email), source: 'suggestion' })
  return (
    <Callout
      variant="card"
      title={t`Invite your team`}
      description={<Plural value={count} one="# teammate you can invite" other="# teammates you can invite" />}
      style={styles.card}
    >
      <AvatarGroup size="sm">
        {people.map(({ id, name, email, avatar_url }) => (
          <Avatar key={id} name={name || email} src={avatar_url} autoColor />
        ))}
      </AvatarGroup>
      <Row gap="xs" style={styles.actions}>
        <Button variant="outline" size="sm" onClick={invite}>
          {t`Invite`}
        </Button>
        <Button variant="ghost" size="sm" onClick={onDismiss}>
          {t`Dismiss`}
        </Button>
      </Row>
    </Callout>
  )
}

const styles = stylex.create({
  // In a low window the entries need their room more.
  card: { display: { default: 'flex', '@media (max-height: 640px)': 'none' }, marginBottom: spacing.sm },
  actions: { marginTop: spacing.sm },
})
