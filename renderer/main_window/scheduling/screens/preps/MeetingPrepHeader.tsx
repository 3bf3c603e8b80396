/*
 * Draws the top of a meeting prep: the title with a badge for its timing, a line of facts, and
 * buttons to join the call and copy the brief. The parts depend on the event and are left out when
 * it lacks them. The badge is reckoned from the moment the header was first drawn and not from a
 * running clock. The small components below each handle one part and take only the data they need.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { ClockIcon } from '@phosphor-icons/react/Clock'
import { CopyIcon } from '@phosphor-icons/react/Copy'
import { MapPinIcon } from '@phosphor-icons/react/MapPin'
import { VideoCameraIcon } from '@phosphor-icons/react/VideoCamera'
import * as stylex from '@stylexjs/stylex'
import type { MeetingPrep } from '~/api/index.ts'
import { Badge } from '~/ui/badge/Badge.tsx'
import { Button } from '~/ui/button/Button.tsx'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { copyMarkdown } from '~/ui/clipboard/clipboard.ts'
import { formatDateTimeRange, formatShortDate } from '~/ui/format/date.ts'
import { MetaDot } from '~/ui/meta-dot/MetaDot.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { colors, spacing } from '~/ui/tokens.stylex'
import { isWebAddress } from '../../../core/webAddress.ts'
import { conferenceFromUrl } from '../../../live/conferences.ts'
import { briefMarkdown, meetingTiming, prepAttendees, type MeetingTiming } from '../../meetingPreps.ts'
import { MeetingFact } from '../MeetingFact.tsx'
import { AttendeesPopover } from './AttendeesPopover.tsx'

/** When, where and with whom, and how to get there. */
export function MeetingPrepHeader({ meetingPrep }: { meetingPrep: MeetingPrep }) {
  const { t, i18n } = useLingui()
  // The badge stays as it was while the page is open.
  const [openedAt] = useState(Date.now)
  const { event, generation } = meetingPrep
  const { title, start_at, end_at, all_day, location, meeting_url } = event
  const attendees = prepAttendees(event)
  // An all-day event shows just its date, since its hours would mean nothing.
  const time = all_day ? formatShortDate(i18n, start_at) : formatDateTimeRange(start_at, end_at, i18n)
  // The URL comes from the calendar event and ends up in a link, so anything that isn't a web
  // address gives no join button.
  const joinUrl = isWebAddress(meeting_url) ? meeting_url : null
  // The row of buttons is dropped whole when there is neither a call nor a brief, as an empty one
  // would still take up the header's gap.
  return (
    <header {...stylex.props(styles.header)}>
      <div {...stylex.props(styles.top)}>
        <Text as="h1" variant="heading2" style={styles.title}>
          {title ?? t`Untitled event`}
        </Text>
        <CountdownBadge timing={meetingTiming(event, openedAt)} />
      </div>
      <div {...stylex.props(styles.meta)}>
        {attendees.length > 0 && (
          <MetaDot>
            <AttendeesPopover attendees={attendees} />
          </MetaDot>
        )}
        <MetaDot>
          <MeetingFact Icon={ClockIcon}>{time}</MeetingFact>
        </MetaDot>
        {location && (
          <MetaDot>
            <MeetingFact Icon={MapPinIcon}>{location}</MeetingFact>
          </MetaDot>
        )}
      </div>
      {(joinUrl || generation) && (
        <div {...stylex.props(styles.actions)}>
          {joinUrl && <JoinButton url={joinUrl} />}
          {generation && <CopyBriefButton content={generation.content} />}
        </div>
      )}
    </header>
  )
}

function CountdownBadge({ timing }: { timing: MeetingTiming }) {
  const { t } = useLingui()
  // The three states without a countdown have to be handled first. After them the type is narrowed
  // to the one that has a unit and a value.
  const label = () => {
    if (timing.state === 'cancelled') return t`Canceled`
    if (timing.state === 'live') return t`Now`
    if (timing.state === 'ended') return t`Ended`
    // The new name ends up as the placeholder in the translatable texts, so changing it changes
    // the messages. A value of 5 with the unit "minute" reads "In 5 min".
    const { unit, value: countdown } = timing
    if (unit === 'minute') return t`In ${countdown} min`
    // Any unit other than minutes and hours is shown as days.
    return unit === 'hour' ? t`In ${countdown} hrs` : t`In ${countdown} days`
  }
  return (
    <Badge variant={timing.state === 'live' ? 'info' : 'neutral'} style={styles.badge}>
      {label()}
    </Badge>
  )
}

function JoinButton({ url }: { url: string }) {
  const { t } = useLingui()
  // A known conference service gives the button its logo and name. For any other address it falls
  // back to a camera icon and a general label.
  const conference = conferenceFromUrl(url)
  const providerName = conference && t(conference.label)
  // Opens in a new tab without passing on a referrer. The logo's alt text is empty because the
  // label already names the service.
  return (
    <Button
      variant="secondary"
      size="sm"
      Icon={conference ? undefined : VideoCameraIcon}
      nativeButton={false}
      render={<a href={url} target="_blank" rel="noreferrer" />}
    >
      {conference && <img src={conference.logo} alt="" {...stylex.props(styles.logo)} />}
      {providerName ? t`Join ${providerName}` : t`Join call`}
    </Button>
  )
}

/**
 * Copies the brief as Markdown. It needs only the content, so it is drawn only once something has
 * been generated.
 */
function CopyBriefButton({ content }: { content: NonNullable<MeetingPrep['generation']>['content'] }) {
  const { t } = useLingui()
  const toasts = useToastManager()
  return (
    <IconButton
      label={t`Copy brief`}
      Icon={CopyIcon}
      variant="outline"
      onClick={() => void copyMarkdown(briefMarkdown(content), t, toasts)}
    />
  )
}

/**
 * Used both to shift the line of facts and to clip it, and the two must agree.
 */
const DOT = '4px'

/**
 * Which fact begins a line depends on where the facts wrap, so its dot can't simply be omitted.
 * Instead the whole block moves left by 4px and one gap, and the clip hides the first 4px, where
 * the leading dots lie. The facts then line up with the title. The other three insets are
 * negative, so what reaches up to 4px past those edges still shows.
 */
const styles = stylex.create({
  header: { display: 'flex', flexDirection: 'column', gap: spacing.md },
  top: { display: 'flex', alignItems: 'flex-start', justifyContent: 'space-between', gap: spacing.lg },
  title: { margin: 0, minWidth: 0, overflowWrap: 'anywhere' },
  badge: { flexShrink: 0, marginTop: spacing.xs, textTransform: 'uppercase' },
  meta: {
    display: 'flex',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: spacing.sm,
    rowGap: spacing.xs,
    minWidth: 0,
    // The dot before the first fact of each line lies outside of what shows.
    marginInlineStart: `calc(-1 * (${DOT} + ${spacing.sm}))`,
    clipPath: `inset(-4px -4px -4px ${DOT})`,
    color: colors.textSecondary,
  },
  actions: { display: 'flex', alignItems: 'center', gap: spacing.sm },
  logo: { display: 'block', height: 14, maxWidth: 20, objectFit: 'contain' },
})
