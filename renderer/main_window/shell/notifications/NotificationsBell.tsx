/*
 * Shows a bell with the unread count, and a popover with the newest notifications. Whether it is
 * open isn't kept as a flag: the state holds the path on which it was opened, and the popover
 * stays while the location equals that path. The count and the list come from separate queries, so
 * opening has the count read again while the popover's content takes care of its own list.
 */
import { useState } from 'react'
import { useLocation, useRouter } from '@tanstack/react-router'
import { useLingui } from '@lingui/react/macro'
import { BellIcon } from '@phosphor-icons/react/Bell'
import * as stylex from '@stylexjs/stylex'
import type { InAppNotification } from '~/api/index.ts'
import { Badge } from '~/ui/badge/Badge.tsx'
import { Button } from '~/ui/button/Button.tsx'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { Separator } from '~/ui/layout/Separator.tsx'
import { LoadMore } from '~/ui/load-more/LoadMore.tsx'
import { Popover, PopoverContent, PopoverTrigger } from '~/ui/popover/Popover.tsx'
import { ScrollArea } from '~/ui/scroll-area/ScrollArea.tsx'
import { EmptyState } from '~/ui/state/EmptyState.tsx'
import { LoadErrorState } from '~/ui/state/ErrorState.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { AppLink } from '../../core/navigation/AppLink.tsx'
import { usePagedList } from '../../core/page/usePagedList.ts'
import { useOperationCaches } from '../../core/query/useOperation.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { NotificationList } from './NotificationList.tsx'
import { useNotificationsQuery, useNotificationStats } from './notificationHooks.ts'

/** "99+" above 99, and nothing for none. */
export const formatNotificationCount = (count: number): string => (count <= 0 ? '' : count > 99 ? '99+' : String(count))

/** Tells how many notifications are unread, and opens the newest. */
export function NotificationsBell() {
  const { t } = useLingui()
  const { id: workspaceId } = useWorkspace()
  const { data } = useNotificationStats(workspaceId)
  const caches = useOperationCaches()
  // Until the stats have loaded this is zero, so there is no badge and the label names no number.
  const unreadCount = data?.unread_count ?? 0
  const router = useRouter()
  // Open on one path only: following a notification closes it.
  const [openOn, setOpenOn] = useState<string | null>(null)
  // The selector gives a boolean, so navigation renders the bell again only when that turns.
  // Opened on /senna, it turns false on the way to /senna/chat/1. The reset below happens during
  // render and needs its null check, or React would go on rendering until it gives up.
  const open = useLocation({ select: ({ pathname }) => pathname === openOn })
  // Going back to that path doesn't open it again.
  if (!open && openOn !== null) setOpenOn(null)
  // The empty string for none leaves out the badge. 12 stays as it is, while 120 becomes 99+,
  // whose three characters call for the style of a long count.
  const count = formatNotificationCount(unreadCount)
  const changeOpen = (opens: boolean) => {
    if (opens) caches.invalidate(['getInAppNotificationStats'], { path: { workspace_id: workspaceId } })
    // Taken from the router at the moment of opening, so the component needn't follow the path
    // itself.
    setOpenOn(opens ? router.state.location.pathname : null)
  }
  // The badge is hidden from screen readers because the button's label has the number already, and
  // in full: 120 where the badge says 99+. A click on a link closes the popover only if its
  // address begins with a slash, so a link to another site leaves it open.
  return (
    <Popover open={open} onOpenChange={changeOpen}>
      <span {...stylex.props(styles.bell)}>
        <PopoverTrigger
          render={
            <IconButton
              Icon={BellIcon}
              size="md"
              label={unreadCount > 0 ? t`Notifications, ${unreadCount} unread` : t`Notifications`}
            />
          }
        />
        {count && (
          <Badge
            aria-hidden
            size="sm"
            appearance="solid"
            variant="danger"
            style={[styles.count, count.length > 2 && styles.longCount]}
          >
            {count}
          </Badge>
        )}
      </span>
      <PopoverContent
        side="right"
        align="start"
        aria-label={t`Notifications`}
        // Also when it leads to the page that is open.
        onClick={({ target }) => (target as Element).closest('a[href^="/"]') && setOpenOn(null)}
        style={styles.popover}
      >
        <NotificationsPopover />
      </PopoverContent>
    </Popover>
  )
}

function NotificationsPopover() {
  const { t } = useLingui()
  const { id, url_key } = useWorkspace()
  const errorTitle = t`Couldn't load notifications`
  // The hook gets the same title that the error state below shows, so a failure goes by one name
  // in both.
  const list = usePagedList<InAppNotification>(errorTitle, useNotificationsQuery(id))
  const { items, error, hasMore, loadingMore, loadMore } = list
  // The order of the cases matters. Items are looked at before the error, so once there are rows,
  // a failure to load more doesn't take them away. Only without items does an error show, and
  // without an error, the loading state.
  return (
    <>
      <Row align="center" justify="between" style={styles.header}>
        <Text variant="label2">{t`Notifications`}</Text>
        <Button variant="ghost" size="sm" nativeButton={false} render={<AppLink href={`/${url_key}/notifications`} />}>
          {t`See all`}
        </Button>
      </Row>
      <Separator />
      <ScrollArea style={styles.list}>
        {items?.length === 0 ? (
          <NoNotifications />
        ) : items ? (
          <>
            <NotificationList notifications={items} />
            <LoadMore size="sm" hasMore={hasMore} loading={loadingMore} onLoadMore={loadMore} />
          </>
        ) : error ? (
          <LoadErrorState fill title={errorTitle} error={error} />
        ) : (
          <LoadingState fill label={t`Loading notifications`} />
        )}
      </ScrollArea>
    </>
  )
}

export function NoNotifications() {
  const { t } = useLingui()
  return (
    <EmptyState
      media={{ Icon: BellIcon }}
      title={t`No notifications`}
      description={t`You're all caught up. Updates about your work will show up here.`}
    />
  )
}

/**
 * The badge is placed against the bell's relative box, and without pointer events it lets a click
 * through to the button beneath. In the popover, the list starts from a height of zero and may
 * shrink, so it fills what the header leaves and scrolls inside it.
 */
const styles = stylex.create({
  bell: { position: 'relative', display: 'inline-flex', flexShrink: 0 },
  count: { position: 'absolute', top: -2, insetInlineStart: '50%', pointerEvents: 'none' },
  // The sidebar ends soon after the bell.
  longCount: { top: -5, insetInlineStart: '34%' },
  popover: {
    display: 'flex',
    flexDirection: 'column',
    width: 400,
    maxWidth: 'var(--available-width)',
    height: 'min(560px, var(--available-height))',
    padding: 0,
    overflow: 'hidden',
  },
  header: { flexShrink: 0, paddingBlock: spacing.sm, paddingInlineStart: spacing.lg, paddingInlineEnd: spacing.sm },
  list: { flexGrow: 1, flexShrink: 1, flexBasis: 0, minHeight: 0 },
})
