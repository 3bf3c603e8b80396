/*
 * Provides the two pieces that present a calendar event, its conference logo and its title over
 * its time. Both work from the event alone and keep no state, so a list of results and a chosen
 * event look the same.
 */
import type { ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { ExternalCalendarEvent } from '~/api/index.ts'
import { Column } from '~/ui/layout/Column.tsx'
import { iconSizeStyles } from '~/ui/scales.ts'
import { Text } from '~/ui/text/Text.tsx'
import { conferenceFromCalendarConference } from '../live/conferences.ts'
import { formatCalendarEventTime, UNTITLED_EVENT_LABEL } from './calendarEvents.ts'

export interface ConferenceLogoProps {
  event: Pick<ExternalCalendarEvent, 'conference'>
  fallback?: ReactNode
}

/** Shows the service that an event is held on. */
export function ConferenceLogo({ event, fallback = null }: ConferenceLogoProps) {
  const { t } = useLingui()
  const conference = conferenceFromCalendarConference(event.conference)
  // Without a matching conference the caller's fallback is shown, or nothing if none was given.
  if (!conference) return fallback
  const label = t(conference.label)
  return <img src={conference.logo} alt={label} title={label} {...stylex.props(iconSizeStyles.md, styles.logo)} />
}

/** What an event is called, over when it is. */
export function CalendarEventText({ event }: { event: ExternalCalendarEvent }) {
  const { t, i18n } = useLingui()
  // The `||` gives an empty title the untitled label too, which `??` would not.
  return (
    <Column fill="horizontal">
      <Text variant="body2" truncate>
        {event.title || t(UNTITLED_EVENT_LABEL)}
      </Text>
      <Text variant="body3" color="textTertiary" truncate>
        {formatCalendarEventTime(event, i18n)}
      </Text>
    </Column>
  )
}

/**
 * Fits a logo that isn't square into the icon's box without stretching it.
 */
const styles = stylex.create({ logo: { objectFit: 'contain' } })
