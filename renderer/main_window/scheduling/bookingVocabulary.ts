/*
 * Holds the labels, badges, icons and choices with which bookings are shown. Texts are message
 * descriptors and not strings, so these tables can be built once, when the module loads, and
 * translated where they are displayed.
 */
import type { MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import { MapPinIcon } from '@phosphor-icons/react/MapPin'
import { VideoCameraIcon } from '@phosphor-icons/react/VideoCamera'
import type { BookingLocationType, BookingStatus, SchedulingMode } from '~/api/index.ts'
import type { BadgeVariant } from '~/ui/badge/Badge.tsx'
import type { IconGlyph } from '~/ui/icon.ts'
import { closedSet } from '../core/vocabulary/closedSet.ts'

export const BOOKING_STATUS_LABELS: Record<BookingStatus, MessageDescriptor> = closedSet(
  {
    pending: msg`Pending`,
    accepted: msg`Confirmed`,
    rejected: msg`Declined`,
    cancelled: msg`Canceled`,
  },
  (known) => known.pending,
)

export const BOOKING_STATUS_BADGES: Record<BookingStatus, BadgeVariant> = closedSet(
  {
    pending: 'warning',
    accepted: 'success',
    rejected: 'danger',
    cancelled: 'neutral',
  },
  () => 'neutral',
)

/**
 * Unlike the records below, this list is not checked for completeness by the compiler: a new
 * location type has to be added by hand.
 */
export const BOOKING_LOCATION_TYPES = ['google_meet', 'microsoft_teams', 'in_person'] as const

export const BOOKING_LOCATION_LABELS: Record<BookingLocationType, MessageDescriptor> = closedSet(
  {
    google_meet: msg`Google Meet`,
    microsoft_teams: msg`Microsoft Teams`,
    in_person: msg`In person`,
  },
  () => msg`Other`,
)

export const BOOKING_LOCATION_ICONS: Record<BookingLocationType, IconGlyph> = closedSet(
  {
    google_meet: VideoCameraIcon,
    microsoft_teams: VideoCameraIcon,
    in_person: MapPinIcon,
  },
  (known) => known.in_person,
)

export const SCHEDULING_MODE_LABELS: Record<
  SchedulingMode,
  { title: MessageDescriptor; description: MessageDescriptor }
> = {
  personal: { title: msg`For myself`, description: msg`Book time on your calendar.` },
  round_robin: { title: msg`Round robin`, description: msg`Share bookings across available teammates.` },
}

/**
 * `value` is what gets stored; its unit is minutes, except in `BOOKING_WINDOWS`, where it is days.
 */
interface Option {
  value: number
  label: MessageDescriptor
}

const NONE: Option = { value: 0, label: msg`None` }
const inMinutes = (minutes: number): Option => ({ value: minutes, label: msg`${{ minutes }} min` })
/**
 * Shown in hours but stored in minutes: 24 gives 1440.
 */
const inHours = (hours: number): Option => ({ value: hours * 60, label: msg`${{ hours }} hr` })
const inDays = (days: number): Option => ({ value: days, label: msg`${{ days }} days` })

export const BOOKING_DURATIONS = [15, 30, 45, 60, 90, 120].map(inMinutes)
export const BOOKING_BUFFERS = [NONE, ...[5, 10, 15, 30, 60].map(inMinutes)]
/**
 * `NONE` has the value 0, which is what a new page starts with for its notice and buffers.
 */
export const BOOKING_NOTICES = [NONE, ...[1, 2, 4, 12, 24, 48].map(inHours)]
/**
 * No `NONE` here; a new page starts with 60, which is among the choices.
 */
export const BOOKING_WINDOWS = [7, 14, 30, 60, 90, 180, 365].map(inDays)
