/*
 * Renders one booking as a row with its time, place, people and status, and offers the same
 * actions from a context menu and from a button. Both menus render BookingActions, which gets the
 * action list and two dialog states from useBookingActions and hands the list to the menu's render
 * function. The booking's status decides whether rescheduling and cancelling are offered, and the
 * dialogs are mounted under that same condition.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { ArrowClockwiseIcon } from '@phosphor-icons/react/ArrowClockwise'
import { ArrowSquareOutIcon } from '@phosphor-icons/react/ArrowSquareOut'
import { CopyIcon } from '@phosphor-icons/react/Copy'
import { XCircleIcon } from '@phosphor-icons/react/XCircle'
import type { Booking } from '~/api/index.ts'
import { Badge } from '~/ui/badge/Badge.tsx'
import { useCopy } from '~/ui/clipboard/useCopy.ts'
import { formatDate, formatTime } from '~/ui/format/format.ts'
import { Item } from '~/ui/item/Item.tsx'
import { ActionContextMenu, ActionMenu, type RenderMenu } from '~/ui/menu/ActionMenu.tsx'
import type { MenuAction } from '~/ui/menu/MenuActions.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { colors, contentWidths, spacing } from '~/ui/tokens.stylex'
import { bookingUrl } from '../../core/links.ts'
import {
  BOOKING_LOCATION_ICONS,
  BOOKING_LOCATION_LABELS,
  BOOKING_STATUS_BADGES,
  BOOKING_STATUS_LABELS,
} from '../bookingVocabulary.ts'
import { MeetingFact } from './MeetingFact.tsx'
import { CancelBookingDialog } from './CancelBookingDialog.tsx'
import { RescheduleBookingDialog } from './RescheduleBookingDialog.tsx'

/**
 * The row can take focus by itself, so its label joins title, invitee, day and start time into one
 * phrase, for example "Intro call, Ana, Tue, Mar 4, 9:30 AM" in English. The end time, place and
 * status are not part of it.
 */
export function BookingRow({ booking }: { booking: Booking }) {
  const { t, i18n } = useLingui()
  const { status, start_at, end_at, invitee_name, booking_page } = booking
  // Only null or undefined falls back to the page's description. An invitee note that is an empty
  // string is kept, so the row then shows no note at all, while a null note with the description
  // "Bring your questions" shows that description.
  const note = booking.invitee_note ?? booking_page.description
  const day = formatDate(i18n, start_at, { weekday: 'short', month: 'short', day: 'numeric' })
  const start = formatTime(i18n, start_at)
  return (
    <ActionContextMenu actions={(menu) => <BookingActions booking={booking} menu={menu} />}>
      <Item tabIndex={0} aria-label={[booking_page.title, invitee_name, day, start].join(', ')} style={styles.row}>
        <div {...stylex.props(styles.when)}>
          <Text variant="label2">{day}</Text>
          <span {...stylex.props(styles.time)}>
            {start} – {formatTime(i18n, end_at)}
          </span>
          <MeetingFact Icon={BOOKING_LOCATION_ICONS[booking_page.location_type]}>
            {t(BOOKING_LOCATION_LABELS[booking_page.location_type])}
          </MeetingFact>
        </div>
        <div {...stylex.props(styles.what)}>
          <Text variant="label2" truncate>
            {booking_page.title}
          </Text>
          <Text color="textSecondary" truncate>
            {invitee_name}
          </Text>
          {note && (
            <Text variant="body3" color="textTertiary" numberOfLines={2}>
              {note}
            </Text>
          )}
        </div>
        <div {...stylex.props(styles.status)}>
          <Badge variant={BOOKING_STATUS_BADGES[status]}>{t(BOOKING_STATUS_LABELS[status])}</Badge>
          <ActionMenu label={t`Booking actions`} actions={(menu) => <BookingActions booking={booking} menu={menu} />} />
        </div>
      </Item>
    </ActionContextMenu>
  )
}

/** The booking's actions in the menu that shows them, with their dialogs. */
function BookingActions({ booking, menu }: { booking: Booking; menu: RenderMenu }) {
  // `reschedule` and `cancel` are pairs of open and onOpenChange, spread straight into their
  // dialogs. The dialogs are rendered next to the menu's output and depend on canManage: if the
  // booking's status changes to one that can't be managed, an open dialog goes away with its menu
  // entry.
  const { actions, canManage, reschedule, cancel } = useBookingActions(booking)
  return (
    <>
      {menu(actions)}
      {canManage && (
        <>
          <RescheduleBookingDialog booking={booking} {...reschedule} />
          <CancelBookingDialog booking={booking} {...cancel} />
        </>
      )}
    </>
  )
}

/**
 * Each call holds its own open flags. The context menu and the button menu therefore don't share
 * dialog state, and opening a dialog from one doesn't open it in the other.
 */
function useBookingActions(booking: Booking) {
  const { t } = useLingui()
  const { copy } = useCopy()
  const [rescheduling, setRescheduling] = useState(false)
  const [cancelling, setCancelling] = useState(false)
  // A booking in any other status gets only the view and copy entries.
  const canManage = booking.status === 'accepted' || booking.status === 'pending'
  // Built anew on each render, so the push below can't add the same entries twice.
  const actions: MenuAction[] = [
    {
      key: 'view',
      label: t`View booking`,
      Icon: ArrowSquareOutIcon,
      href: bookingUrl(import.meta.env.CALENDAR_APP_URL, booking.public_id),
    },
    {
      key: 'copy-email',
      label: t`Copy attendee email`,
      Icon: CopyIcon,
      onClick: () => void copy(booking.invitee_email, { successTitle: t`Email copied` }),
    },
  ]
  // Added after the fixed entries, which keeps the order view, copy, reschedule, cancel, with the
  // danger entry last.
  if (canManage) {
    actions.push(
      { key: 'reschedule', label: t`Reschedule`, Icon: ArrowClockwiseIcon, onClick: () => setRescheduling(true) },
      {
        key: 'cancel',
        label: t`Cancel booking`,
        Icon: XCircleIcon,
        variant: 'danger',
        // This only opens the dialog. The request is sent from the form inside it, once that is
        // submitted.
        onClick: () => setCancelling(true),
      },
    )
  }
  return {
    actions,
    canManage,
    reschedule: { open: rescheduling, onOpenChange: setRescheduling },
    cancel: { open: cancelling, onOpenChange: setCancelling },
  }
}

/**
 * In narrow content the row wraps: `what` has order 1 and a basis of 100%, so it takes a line of
 * its own below `when` and `status`. From the wider breakpoint it returns to order 0 with a basis
 * of 0, sits between the two and grows into the space left. Its minWidth of 0 lets long titles
 * truncate instead of stretching the row, and the auto margin on `status` pushes it to the end.
 */
const styles = stylex.create({
  row: {
    flexWrap: { default: 'wrap', [contentWidths.from600]: 'nowrap' },
    alignItems: 'flex-start',
    columnGap: spacing.xl,
    rowGap: spacing.sm,
    paddingBlock: spacing.lg,
    paddingInline: spacing.md,
    borderRadius: 0,
    borderBottomWidth: 1,
    borderBottomStyle: 'solid',
    borderBottomColor: colors.borderSubtle,
  },
  when: {
    display: 'flex',
    flexDirection: 'column',
    flexShrink: 0,
    gap: spacing.half,
    width: 168,
    color: colors.textSecondary,
  },
  time: { fontVariantNumeric: 'tabular-nums' },
  what: {
    display: 'flex',
    flexDirection: 'column',
    gap: spacing.half,
    order: { default: 1, [contentWidths.from600]: 0 },
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: { default: '100%', [contentWidths.from600]: 0 },
    minWidth: 0,
  },
  status: { display: 'flex', alignItems: 'center', flexShrink: 0, gap: spacing.sm, marginInlineStart: 'auto' },
})
