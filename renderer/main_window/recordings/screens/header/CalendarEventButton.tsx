/*
 * Shows a recording's start time with an icon for its calendar event, and opens a panel with the
 * event's details or a picker. Without an event and without the right to assign one, it is plain
 * text.
 */
import { useLingui } from '@lingui/react/macro'
import { CaretDownIcon } from '@phosphor-icons/react/CaretDown'
import * as stylex from '@stylexjs/stylex'
import type { Recording } from '~/api/index.ts'
import { formatShortDateTime } from '~/ui/format/date.ts'
import { Popover, PopoverContent, PopoverTrigger } from '~/ui/popover/Popover.tsx'
import { conferenceFromUrl } from '../../../live/conferences.ts'
import { CalendarEventIcon } from './CalendarEventIcon.tsx'
import { CalendarEventPanel } from './CalendarEventPanel.tsx'
import { PropertyButton, PropertyText } from './Property.tsx'

/** When the recording was made, and the event in the calendar that it belongs to. */
export function CalendarEventButton({ recording }: { recording: Recording }) {
  const { t, i18n } = useLingui()
  const { calendar_event: event, start_time, capabilities } = recording
  const canAssign = capabilities.can_assign_calendar_event
  const meetingUrl = event?.meeting_url
  // Built once for both forms. A meeting URL that matches no known conference still counts as a
  // meeting, so the icon gets a null conference with `hasMeeting` true.
  const summary = (
    <>
      <CalendarEventIcon
        conference={meetingUrl ? conferenceFromUrl(meetingUrl) : null}
        hasMeeting={Boolean(meetingUrl)}
      />
      <time dateTime={start_time}>{formatShortDateTime(start_time, i18n)}</time>
    </>
  )
  // An existing event can be opened even by those who may not assign; `canAssign` then goes on to
  // the panel as false.
  if (!event && !canAssign) return <PropertyText>{summary}</PropertyText>
  return (
    <Popover>
      <PopoverTrigger render={<PropertyButton name={t`Calendar event`} IconEnd={CaretDownIcon} />}>
        {summary}
      </PopoverTrigger>
      <PopoverContent align="start" aria-label={t`Calendar event`} style={styles.popup}>
        <CalendarEventPanel recording={recording} canAssign={canAssign} />
      </PopoverContent>
    </Popover>
  )
}

const styles = stylex.create({ popup: { width: 320 } })
