/*
 * Chooses the icon and tone of a notification from its data. Most kinds have one fixed icon from a
 * table; task deadlines, project health and cancelled bookings take theirs from the switch.
 * Deadlines are judged against the present time, so the same notification can look different
 * later.
 */
import { BellIcon } from '@phosphor-icons/react/Bell'
import { CalendarBlankIcon } from '@phosphor-icons/react/CalendarBlank'
import { CalendarPlusIcon } from '@phosphor-icons/react/CalendarPlus'
import { CalendarXIcon } from '@phosphor-icons/react/CalendarX'
import { ChatCenteredTextIcon } from '@phosphor-icons/react/ChatCenteredText'
import { ClipboardTextIcon } from '@phosphor-icons/react/ClipboardText'
import { ClockCountdownIcon } from '@phosphor-icons/react/ClockCountdown'
import { ShareNetworkIcon } from '@phosphor-icons/react/ShareNetwork'
import { WaveformIcon } from '@phosphor-icons/react/Waveform'
import type { InAppNotificationData, ProjectHealth, StatusCategory } from '~/api/index.ts'
import type { IconGlyph } from '~/ui/icon.ts'
import { PROJECT_HEALTH_ICONS, PROJECT_HEALTH_TONES } from '../../projects/projectLabels.ts'

export type NotificationTone = 'danger' | 'warning' | 'success'

export interface NotificationLook {
  Icon: IconGlyph
  tone?: NotificationTone
}

/**
 * One day: 24 × 60 × 60 × 1000.
 */
const DUE_SOON_WINDOW_MS = 86_400_000

/** By the clock now, not when the notification was sent. */
function dueTone(dueAt: string, category: StatusCategory): NotificationTone | undefined {
  // A finished or cancelled task has no deadline left to warn of, even if its date has passed.
  if (category === 'completed' || category === 'canceled') return undefined
  const left = Date.parse(dueAt) - Date.now()
  // With an hour left the tone is a warning, as it is at exactly 0 or exactly one day; a minute
  // past due is danger. An unreadable date gives NaN, which fails both comparisons and leaves no
  // tone.
  if (left < 0) return 'danger'
  return left <= DUE_SOON_WINDOW_MS ? 'warning' : undefined
}

const DUE_ICONS = { danger: CalendarXIcon, warning: ClockCountdownIcon }

function dueLook(dueAt: string, category: StatusCategory): NotificationLook {
  const tone = dueTone(dueAt, category)
  // The check narrows the tone to the keys of DUE_ICONS, since the type also allows 'success' and
  // undefined.
  return { tone, Icon: tone === 'danger' || tone === 'warning' ? DUE_ICONS[tone] : CalendarBlankIcon }
}

const healthLook = (health: ProjectHealth): NotificationLook => ({
  Icon: PROJECT_HEALTH_ICONS[health],
  tone: PROJECT_HEALTH_TONES[health],
})

/**
 * Leaves out the kinds that the switch handles. A new kind in the API type therefore has to get an
 * icon in the table below before the code compiles.
 */
type KindWithOneLook = Exclude<
  InAppNotificationData['type'],
  'task_due_soon' | 'task_overdue' | 'project_update_published' | 'host_booking_cancelled'
>

const ICONS: Record<KindWithOneLook, IconGlyph> = {
  task_assigned: ClipboardTextIcon,
  task_comment: ChatCenteredTextIcon,
  project_update_comment: ChatCenteredTextIcon,
  project_update_reminder: ClipboardTextIcon,
  recording_ready: WaveformIcon,
  meeting_prep: ClockCountdownIcon,
  entity_shared: ShareNetworkIcon,
  host_booking_created: CalendarPlusIcon,
  host_booking_updated: CalendarBlankIcon,
}

/** A kind that this version doesn't know has a bell. */
export function notificationLook(data: InAppNotificationData): NotificationLook {
  switch (data.type) {
    case 'task_due_soon':
    // Shares the case with due-soon, as the clock decides: a due-soon notification read after the
    // deadline gets the danger look.
    case 'task_overdue':
      return dueLook(data.due_at, data.status_category)
    case 'project_update_published':
      return healthLook(data.health)
    case 'host_booking_cancelled':
      return { Icon: CalendarXIcon, tone: 'danger' }
    default:
      // By its type the table has every kind that gets here, but data from the service can hold
      // one that isn't listed, hence the fallback.
      return { Icon: ICONS[data.type] ?? BellIcon }
  }
}
