/*
 * Lists notifications in sections by week, each row a link that also reports what the user did
 * with it. A row that comes into view is marked as seen, and one that is opened as read, through
 * the marks of NotificationProvider. The rows don't change their own flags: has_seen and has_read
 * arrive with a new notification object, which is also what gets a memoized row past its check for
 * equal props.
 */
import { memo, useEffect, useEffectEvent, useRef } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { InAppNotification } from '~/api/index.ts'
import { moveAmongItems } from '~/ui/focus/moveAmongItems.ts'
import { formatGroupRangeLabel, groupItemsByWeek } from '~/ui/format/date.ts'
import { Item } from '~/ui/item/Item.tsx'
import { ItemContent } from '~/ui/item/ItemContent.tsx'
import { ItemDescription } from '~/ui/item/ItemDescription.tsx'
import { ItemGroup } from '~/ui/item/ItemGroup.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { iconSizeStyles, textColorStyles } from '~/ui/scales.ts'
import { Text } from '~/ui/text/Text.tsx'
import { colors, radii, spacing } from '~/ui/tokens.stylex'
import { useAnalytics } from '../../core/analytics/useAnalytics.ts'
import { AppLink } from '../../core/navigation/AppLink.tsx'
import { useWorkspace } from '../../core/session/session.ts'
import { useTimeAgo } from '../../core/useTimeAgo.ts'
import { describeNotification } from './describeNotification.ts'
import { notificationLook } from './notificationLook.ts'
import { useNotifications } from './NotificationProvider.tsx'

/** Newest first, by week. A row that was on screen is seen, one that was opened is read. */
export function NotificationList({ notifications }: { notifications: InAppNotification[] }) {
  const { t, i18n } = useLingui()
  // The start of the week serves as the key of its section, so the section stays in place when
  // more notifications join it.
  const weeks = groupItemsByWeek(notifications, ({ created_at }) => new Date(created_at))
  return (
    <Column onKeyDown={moveAmongItems}>
      {weeks.map((week) => (
        <section key={week.startTime.getTime()} {...stylex.props(styles.week)}>
          <Text as="h2" variant="label3" color="textTertiary" style={styles.heading}>
            {formatGroupRangeLabel(week, i18n, t`This week`)}
          </Text>
          <ItemGroup style={styles.rows}>
            {week.items.map((notification) => (
              <NotificationListItem key={notification.id} notification={notification} />
            ))}
          </ItemGroup>
        </section>
      ))}
    </Column>
  )
}

/** Whole minutes. */
const notificationAgeMinutes = ({ created_at }: InAppNotification) =>
  Math.floor((Date.now() - Date.parse(created_at)) / 60_000)

const NotificationListItem = memo(function NotificationListItem({ notification }: { notification: InAppNotification }) {
  const { t, i18n } = useLingui()
  const { url_key: workspaceKey } = useWorkspace()
  const { markAsSeen, markAsRead } = useNotifications()
  const { capture } = useAnalytics()
  const { id, name, has_seen, has_read, created_at, data } = notification
  const row = useSeenRow(has_seen, () => markAsSeen([id]))

  const display = describeNotification(notification, {
    workspaceKey,
    calendarAppUrl: import.meta.env.CALENDAR_APP_URL,
    i18n,
  })
  const { Icon, tone } = notificationLook(data)
  // A notification that can't be described still gets a row, with a general title, no description
  // and a link to the page of all notifications.
  const href = display?.href ?? `/${workspaceKey}/notifications`
  // Opening marks the row as seen too, since a click may come before enough of it was in view. The
  // flags spare a mark that is already set, while analytics counts each opening, also of a row
  // read before.
  const open = () => {
    if (!has_seen) markAsSeen([id])
    if (!has_read) markAsRead([id])
    // The age is rounded down: 150 seconds count as 2 minutes.
    capture('notification:open', {
      notification_kind: name,
      delivery_channel: 'in_app',
      age_minutes: notificationAgeMinutes(notification),
    })
  }
  // The span for the dot stays once the row is read and only loses its colour, so the text beside
  // it doesn't shift.
  return (
    <div role="listitem" ref={row}>
      <Item role="link" render={<AppLink href={href} />} onClick={open} style={styles.row}>
        <Icon aria-hidden {...stylex.props(iconSizeStyles.md, textColorStyles[tone ?? 'textSecondary'], styles.icon)} />
        <ItemContent>
          <Text variant="label2" color="textPrimary" numberOfLines={2}>
            {display?.title ?? t`New notification`}
          </Text>
          {display && <ItemDescription numberOfLines={2}>{display.description}</ItemDescription>}
        </ItemContent>
        <NotificationAge createdAt={created_at} />
        <span {...stylex.props(styles.dot, !has_read && styles.unread)} />
      </Item>
    </div>
  )
})

/**
 * A component of its own, so that a render caused by the time hook stays within this text and
 * leaves the row alone.
 */
function NotificationAge({ createdAt }: { createdAt: string }) {
  return (
    <Text as="time" dateTime={createdAt} variant="body3" color="textTertiary" style={styles.age}>
      {useTimeAgo(createdAt)}
    </Text>
  )
}

/**
 * A share of the row itself: of one 60 pixels high, 15 must be in view.
 */
const SEEN_SHARE = 0.25

/** Calls once, when enough of the row has come into view. */
function useSeenRow(hasSeen: boolean, onSeen: () => void) {
  const row = useRef<HTMLDivElement>(null)
  // Calls the callback of the latest render. The effect therefore needn't depend on it, and the
  // observer isn't set up again each time the row renders.
  const report = useEffectEvent(onSeen)
  useEffect(() => {
    if (hasSeen) return undefined
    const observer = new IntersectionObserver(
      ([entry]) => {
        // An observer also reports right after it starts, even for a row that is out of view, and
        // that call must be passed over.
        if (!entry?.isIntersecting) return
        // Disconnecting at once keeps it to one report, even while has_seen is still false because
        // the mark hasn't come back.
        observer.disconnect()
        report()
      },
      { threshold: SEEN_SHARE },
    )
    observer.observe(row.current!)
    // Also runs when has_seen turns true by another way, such as a mark set in another window, so
    // the row then reports nothing.
    return () => observer.disconnect()
  }, [hasSeen])
  return row
}

const styles = stylex.create({
  week: { display: 'flex', flexDirection: 'column', gap: spacing.xs, paddingBlock: spacing.md },
  heading: { paddingInline: spacing.lg },
  rows: { gap: 0 },
  row: { alignItems: 'flex-start' },
  icon: { flexShrink: 0, marginTop: 2 },
  age: { flexShrink: 0, whiteSpace: 'nowrap' },
  dot: { flexShrink: 0, width: 6, height: 6, marginTop: 7, borderRadius: radii.full },
  unread: { backgroundColor: colors.brand },
})
