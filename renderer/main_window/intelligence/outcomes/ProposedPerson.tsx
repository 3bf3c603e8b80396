/*
 * Builds the part of a suggestion's footer that proposes a person, such as a project's lead. A
 * person with a member record appears as an avatar with the name in a tooltip. Anyone else appears
 * by name, with a hint that leads to the member settings of the workspace.
 */
import { Trans, useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Id, UserSummary } from '~/api/index.ts'
import { Avatar } from '~/ui/avatar/Avatar.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { InfoTooltip } from '~/ui/tooltip/InfoTooltip.tsx'
import { TooltipRoot, TooltipTrigger } from '~/ui/tooltip/Tooltip.tsx'
import { TooltipPopup } from '~/ui/tooltip/TooltipPopup.tsx'
import { AppLink } from '../../core/navigation/AppLink.tsx'
import { useWorkspace } from '../../core/session/session.ts'
import { FieldChange, type SuggestionMetaPart } from './SuggestionMeta.tsx'

type Person = Pick<UserSummary, 'name' | 'avatar_url'>

/** Someone with an account here has an id and a record, anybody else a name alone. */
interface Proposal {
  id?: Id | null
  member?: Person | null
  name?: string | null
}

export function buildPersonPart(
  key: string,
  current: { id: Id | null; member: Person | null } | null,
  { id, member, name }: Proposal,
): SuggestionMetaPart | null {
  // An id decides alone: if it equals the current one nothing is new, whatever the name says.
  // Without an id the names are compared exactly, so "Ana" proposed over the member Ana gives no
  // part, while an empty name never counts.
  const isNew = id ? id !== current?.id : Boolean(name) && name !== current?.member?.name
  // An id that comes with neither a record nor a name leaves nothing to draw. Past this line a
  // missing member means that the name is there, on which the assertion below relies.
  if (!isNew || (!member && !name)) return null
  const from = current?.member && <MemberAvatarTooltip user={current.member} />
  const to = member ? <MemberAvatarTooltip user={member} /> : <NotInWorkspacePerson name={name!} />
  return { key, value: <FieldChange from={from} to={to} /> }
}

/**
 * The name is not written beside the avatar, so the avatar stays visible to screen readers.
 */
const MemberAvatarTooltip = ({ user: { name, avatar_url } }: { user: Person }) => (
  <TooltipRoot>
    <TooltipTrigger render={<Avatar aria-hidden={false} size="sm" name={name} src={avatar_url} autoColor />} />
    <TooltipPopup>{name}</TooltipPopup>
  </TooltipRoot>
)

function NotInWorkspacePerson({ name }: { name: string }) {
  const { t } = useLingui()
  // The link needs the workspace's url_key, so this has to be rendered where useWorkspace works.
  const { url_key } = useWorkspace()
  return (
    <Row align="center" gap="xs">
      <Avatar size="sm" name={name} autoColor />
      <Text truncate>{name}</Text>
      <InfoTooltip
        label={t`Not in this workspace`}
        content={
          <Trans>
            Not in this workspace.{' '}
            <AppLink href={`/${url_key}/settings/members`} {...stylex.props(styles.invite)}>
              Invite
            </AppLink>
          </Trans>
        }
      />
    </Row>
  )
}

const styles = stylex.create({
  invite: { color: 'inherit', textDecorationLine: 'underline' },
})
