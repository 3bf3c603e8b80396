/*
 * Picks the icon for a calendar event: the conference's logo, a camera for some other call, or a
 * blank calendar.
 */
import { useLingui } from '@lingui/react/macro'
import { CalendarBlankIcon } from '@phosphor-icons/react/CalendarBlank'
import { VideoCameraIcon } from '@phosphor-icons/react/VideoCamera'
import * as stylex from '@stylexjs/stylex'
import { iconSizeStyles } from '~/ui/scales.ts'
import type { ConferenceInfo } from '../../../live/conferences.ts'

export interface CalendarEventIconProps {
  conference: ConferenceInfo | null
  /** There is a call to join. */
  hasMeeting: boolean
}

export function CalendarEventIcon({ conference, hasMeeting }: CalendarEventIconProps) {
  const { t } = useLingui()
  const size = stylex.props(iconSizeStyles.sm, styles.logo)
  // Comes first, so a known conference wins whatever `hasMeeting` says. The first two icons carry
  // a text for screen readers; the calendar is hidden from them.
  if (conference) return <img src={conference.logo} alt={t(conference.label)} {...size} />
  if (hasMeeting) return <VideoCameraIcon role="img" aria-label={t`Video call`} {...size} />
  return <CalendarBlankIcon aria-hidden {...size} />
}

const styles = stylex.create({ logo: { objectFit: 'contain' } })
