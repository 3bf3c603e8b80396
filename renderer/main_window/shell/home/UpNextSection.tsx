/*
 * Shows the coming meetings by day, over a range of five days that starts at today's midnight. The
 * current time feeds both the range and the query hook, but the range keeps its value until the
 * day changes. Without events there are placeholders or a failure, an empty list gives a message,
 * and otherwise each event becomes a row with its time, title and links.
 */
import { Fragment, useMemo, useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { ArrowRightIcon } from '@phosphor-icons/react/ArrowRight'
import * as stylex from '@stylexjs/stylex'
import { addDays, endOfDay, startOfDay } from 'date-fns'
import type { ExternalCalendarEvent } from '~/api/index.ts'
import { Badge } from '~/ui/badge/Badge.tsx'
import { Button } from '~/ui/button/Button.tsx'
import { moveAmongItems } from '~/ui/focus/moveAmongItems.ts'
import { formatTime } from '~/ui/format/format.ts'
import { Column } from '~/ui/layout/Column.tsx'
import { RowBoundary } from '~/ui/long-list/RowBoundary.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { integrationErrorAction } from '../../core/errors/integrationErrorAction.ts'
import { meetingPrepPath } from '../../core/links.ts'
import { AppLink } from '../../core/navigation/AppLink.tsx'
import { useWorkspace } from '../../core/session/session.ts'
import { useNow } from '../../core/useNow.ts'
import { IntegrationCategoryConnectButton } from '../../integrations/IntegrationCategoryConnectButton.tsx'
import { ConferenceLogoLink } from '../../live/ConferenceLogoLink.tsx'
import { conferenceFromUrl } from '../../live/conferences.ts'
import { NoCalendarMessage } from '../../scheduling/NoCalendarMessage.tsx'
import { calendarEventKey, eventDayLabel, groupEventsByDay } from '../../scheduling/upcomingEvents.ts'
import { useUpcomingEvents } from '../../scheduling/useUpcomingEvents.ts'
import { HomeSectionFailure, HomeSectionMessage, PlaceholderRows } from './HomeSection.tsx'

const UP_NEXT_LIMIT = 10
const UP_NEXT_DAY_SPAN = 5

/** The user's next meetings. It moves on to the new day at midnight. */
export function UpNextSection() {
  const { t, i18n } = useLingui()
  const { id: workspaceId, url_key } = useWorkspace()
  const now = useNow()
  // A number, so that the memo below compares by value. A Date made on each render would count as
  // changed each time and build the range anew.
  const today = startOfDay(now).getTime()
  // Today is one of the five days: on a Monday, four days are added and the range ends with
  // Friday. Both ends are days of local time, written as UTC instants.
  const range = useMemo(
    () => ({
      from: new Date(today).toISOString(),
      to: endOfDay(addDays(today, UP_NEXT_DAY_SPAN - 1)).toISOString(),
    }),
    [today],
  )
  // The limit is the page size as well as the number to show. The two can differ in effect: in
  // home.test.tsx twelve cancelled meetings take up the first page, and a second request is
  // expected.
  const { events, error } = useUpcomingEvents({
    workspaceId,
    ...range,
    page_size: UP_NEXT_LIMIT,
    shown: UP_NEXT_LIMIT,
    now,
  })

  // Events go before an error, so a failure doesn't replace a list that is already there. With
  // neither, the placeholders show.
  if (!events) {
    if (!error) return <PlaceholderRows width={45} withTime />
    // An error that calls for an action gets the connect button. When the action is undefined, so
    // is the prop, and HomeSectionFailure falls back to its retry button.
    const action = integrationErrorAction(error)
    return (
      <HomeSectionFailure
        error={error}
        action={action && <IntegrationCategoryConnectButton category="calendar" action={action} />}
      />
    )
  }
  // Text and action come back through render, so that whatever message is chosen is laid out like
  // the others of the home page.
  if (events.length === 0)
    return (
      <NoCalendarMessage
        workspaceId={workspaceId}
        render={(text, action) => <HomeSectionMessage action={action}>{text}</HomeSectionMessage>}
      >
        {t`No meetings in the next ${{ DAY_SPAN: UP_NEXT_DAY_SPAN }} days`}
      </NoCalendarMessage>
    )
  // The cut comes before the grouping, so ten is the limit for all days together: with seven
  // meetings today and six tomorrow, tomorrow shows three. The key handler on the outer column
  // gets the keys from the rows of every day.
  return (
    <Column onKeyDown={moveAmongItems}>
      {groupEventsByDay(events.slice(0, UP_NEXT_LIMIT)).map(({ date, events: ofDay }) => (
        <Fragment key={date.getTime()}>
          <Text variant="label3" color="textTertiary">
            {eventDayLabel(i18n, date, now)}
          </Text>
          <Column role="list">
            {ofDay.map((event) => (
              <RowBoundary key={calendarEventKey(event)}>
                <UpNextEventRow event={event} workspaceKey={url_key} />
              </RowBoundary>
            ))}
          </Column>
        </Fragment>
      ))}
    </Column>
  )
}

function UpNextEventRow({ event, workspaceKey }: { event: ExternalCalendarEvent; workspaceKey: string }) {
  const { t, i18n } = useLingui()
  // Nothing appears or moves under the pointer while the row stays.
  const [now] = useState(Date.now)
  const { title, start_at, end_at, all_day, conference, meeting_prep } = event
  // The start belongs to the meeting and the end doesn't: from 10:00 to 11:00, the badge shows for
  // a row made at 10:00 sharp, but not for one made at 11:00. A date that can't be parsed gives
  // NaN, which fails the comparison, so there is no badge.
  const isInProgress = Date.parse(start_at) <= now && Date.parse(end_at) > now
  // An empty title counts as missing too, which is why the fallback uses || and not ??.
  return (
    <div role="listitem" {...stylex.props(styles.row)}>
      <Text variant="body2" color="textTertiary" style={styles.time}>
        {all_day ? t`All day` : formatTime(i18n, start_at)}
      </Text>
      <Text variant="label2" color="textPrimary" truncate style={styles.title}>
        {title || t`Untitled event`}
      </Text>
      <span {...stylex.props(styles.trailing)}>
        {isInProgress && <Badge variant="info">{t`Now`}</Badge>}
        {conference?.join_url && <JoinMeetingButton url={conference.join_url} />}
        {meeting_prep && (
          <Button
            variant="ghost"
            size="sm"
            IconEnd={ArrowRightIcon}
            nativeButton={false}
            render={<AppLink href={meetingPrepPath(workspaceKey, meeting_prep.id)} />}
          >
            {t`Meeting prep`}
          </Button>
        )}
      </span>
    </div>
  )
}

/**
 * A link that conferenceFromUrl recognizes is shown by its logo, any other as a plain button that
 * opens a new window.
 */
function JoinMeetingButton({ url }: { url: string }) {
  const { t } = useLingui()
  if (conferenceFromUrl(url)) return <ConferenceLogoLink url={url} />
  return (
    <Button
      variant="outline"
      size="sm"
      nativeButton={false}
      render={<a href={url} target="_blank" rel="noreferrer" aria-label={t`Join`} />}
    >
      {t`Join`}
    </Button>
  )
}

/**
 * The fixed width of the time, with figures of equal width, lets the titles of all rows begin at
 * the same place.
 */
const styles = stylex.create({
  row: { display: 'flex', alignItems: 'center', gap: 12, minHeight: 36 },
  time: { flexShrink: 0, width: 72, fontVariantNumeric: 'tabular-nums', whiteSpace: 'nowrap' },
  title: { flexGrow: 1 },
  trailing: { display: 'flex', alignItems: 'center', flexShrink: 0, gap: spacing.xs },
})
