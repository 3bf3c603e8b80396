/*
 * Draws one calendar event of the rail as a card with its title, time, call link and the people
 * other than the user. An event with a brief gets a link that covers the card; one without can be
 * focused itself and explains in a tooltip that there is no brief. The call link is raised above
 * the covering link, so that it stays clickable. The order in the document differs from the order
 * on screen, so that the keyboard reaches the brief before the call.
 */
import { memo } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { CalendarAttendee, ExternalCalendarEvent } from '~/api/index.ts'
import { Avatar } from '~/ui/avatar/Avatar.tsx'
import { formatTime } from '~/ui/format/format.ts'
import { typographyStyles } from '~/ui/scales.ts'
import { Text, type TextProps } from '~/ui/text/Text.tsx'
import { truncateStyles } from '~/ui/text/truncate.ts'
import { colors, radii, shadows, spacing } from '~/ui/tokens.stylex'
import { Tooltip } from '~/ui/tooltip/Tooltip.tsx'
import { meetingPrepPath } from '../../../core/links.ts'
import { AppLink } from '../../../core/navigation/AppLink.tsx'
import { useSession } from '../../../core/session/session.ts'
import { ConferenceLogoLink } from '../../../live/ConferenceLogoLink.tsx'

/**
 * The card is memoized, so it is spared a redraw only if these props stay equal. A caller that
 * passes a new event object each time gives that up.
 */
export interface MeetingPrepEventCardProps {
  event: ExternalCalendarEvent
  workspaceUrlKey: string
  selected: boolean
}

/** A minute that passes draws none of them again. */
export const MeetingPrepEventCard = memo(function MeetingPrepEventCard({
  event,
  workspaceUrlKey,
  selected,
}: MeetingPrepEventCardProps) {
  const { t, i18n } = useLingui()
  const { email } = useSession().session.user
  const { conference, meeting_prep, attendees } = event
  const title = event.title ?? t`Untitled event`
  // On the selected card's ground the faintest colour can't be read.
  const faint = selected ? 'textSecondary' : 'textTertiary'
  // The list item takes a tab stop only without a brief. With one, the title's link is the stop,
  // and a second stop on the card would halt the keyboard twice.
  const card = (
    <div
      role="listitem"
      // Else the arrow keys would go past it, or to its call, which Enter then joins.
      tabIndex={meeting_prep ? undefined : 0}
      {...stylex.props(styles.card, meeting_prep && styles.pressable, selected && styles.selected)}
    >
      {meeting_prep ? (
        <AppLink
          href={meetingPrepPath(workspaceUrlKey, meeting_prep.id)}
          aria-current={selected ? 'page' : undefined}
          {...stylex.props(typographyStyles.label2, truncateStyles.line, styles.link)}
        >
          {title}
        </AppLink>
      ) : (
        <Text variant="label2" truncate>
          {title}
        </Text>
      )}
      <div {...stylex.props(styles.line, styles.first)}>
        <Text variant="body3" color={faint}>
          {formatTime(i18n, event.start_at)}
        </Text>
        {conference?.join_url && (
          <span {...stylex.props(styles.join)}>
            <ConferenceLogoLink url={conference.join_url} />
          </span>
        )}
      </div>
      <PersonLine people={attendees.filter((person) => isOther(person, email))} countColor={faint} />
    </div>
  )
  // Only a card without a brief needs the explanation.
  return meeting_prep ? (
    card
  ) : (
    <Tooltip content={t`No brief for this meeting`} fullWidth>
      {card}
    </Tooltip>
  )
})

/** A calendar account may have another address than the user. */
const isOther = ({ role, is_self, email }: CalendarAttendee, own: string) =>
  role !== 'resource' && !is_self && email !== own

/**
 * Names one person and counts the rest. With the user and a room already filtered out, three
 * guests show as one name and "+2".
 */
function PersonLine({ people, countColor }: { people: CalendarAttendee[]; countColor: TextProps['color'] }) {
  // Prefers the organizer. If the organizer is the user, who was filtered out, the first of the
  // others is named.
  const person = people.find(({ is_organizer }) => is_organizer) ?? people[0]
  // Nobody is left when the user is alone or only with rooms, and the line is then omitted.
  if (!person) return null
  const name = person.name ?? person.email
  return (
    <div {...stylex.props(styles.line)}>
      <Avatar size="sm" name={name} autoColor />
      <Text variant="body3" color="textSecondary" truncate>
        {name}
      </Text>
      {people.length > 1 && (
        <Text variant="body3" color={countColor}>
          +{people.length - 1}
        </Text>
      )}
    </div>
  )
}

/**
 * The card is positioned so that the link's ::after, stretched to all sides, covers the card and
 * no more. That makes the whole card clickable, and the focus ring is drawn on it too. The time
 * and call line comes after the title in the document, and its order of -1 shows it first. The
 * negative block margins keep the call link from making that line taller. The selected style comes
 * after the pressable one, so its ground also wins on hover.
 */
const styles = stylex.create({
  card: {
    position: 'relative',
    // What stands above the card's link still goes under the day's name.
    isolation: 'isolate',
    display: 'flex',
    flexDirection: 'column',
    gap: spacing.xs,
    marginInline: spacing.sm,
    marginBottom: spacing.half,
    paddingBlock: spacing.md,
    paddingInline: spacing.md,
    borderRadius: radii.lg,
    outline: 'none',
    boxShadow: { default: 'none', ':focus-visible': shadows.shadowFocus },
  },
  pressable: { backgroundColor: { default: 'transparent', ':hover': colors.bgHover } },
  selected: { backgroundColor: { default: colors.bgActive, ':hover': colors.bgActive } },
  line: { display: 'flex', alignItems: 'center', gap: spacing.sm, minWidth: 0 },
  // The keyboard comes to the brief first.
  first: { order: -1, minHeight: 20 },
  // Above the link that covers the card.
  join: { position: 'relative', zIndex: 1, marginInlineStart: 'auto', marginBlock: -4 },
  link: {
    color: colors.textPrimary,
    textDecorationLine: 'none',
    outline: 'none',
    '::after': {
      content: '""',
      position: 'absolute',
      inset: 0,
      borderRadius: radii.lg,
      boxShadow: { default: 'none', ':focus-visible': shadows.shadowFocus },
    },
  },
})
