/*
 * Shows a workspace's notifications as a paged list in a centred column. The workspace id from the
 * session goes into the notifications query, usePagedList turns that query into a list, and
 * PagedListView is given the list together with the texts and the element for the empty case.
 * Items reach NotificationList through the render function.
 */
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { InAppNotification } from '~/api/index.ts'
import { Text } from '~/ui/text/Text.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { AppPage } from '../../core/page/AppPage.tsx'
import { PagedListView } from '../../core/page/PagedListView.tsx'
import { usePagedList } from '../../core/page/usePagedList.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { NotificationList } from './NotificationList.tsx'
import { NoNotifications } from './NotificationsBell.tsx'
import { useNotificationsQuery } from './notificationHooks.ts'

function NotificationsPage() {
  const { t } = useLingui()
  // Kept in a variable because usePagedList and PagedListView both take it, so the wording can't
  // differ between them.
  const errorTitle = t`Couldn't load notifications`
  const list = usePagedList<InAppNotification>(errorTitle, useNotificationsQuery(useWorkspace().id))
  return (
    <AppPage title={t`Notifications`}>
      <PagedListView
        list={list}
        loadingLabel={t`Loading notifications`}
        errorTitle={errorTitle}
        empty={<NoNotifications />}
      >
        {(notifications) => (
          <div {...stylex.props(styles.column)}>
            <NotificationList notifications={notifications} />
            {!list.hasMore && (
              <Text as="p" variant="body3" color="textTertiary" align="center">
                {t`No other notifications`}
              </Text>
            )}
          </div>
        )}
      </PagedListView>
    </AppPage>
  )
}

/**
 * The column fills narrow windows and stops at 760 wide, with the padding counted in because of
 * border-box.
 */
const styles = stylex.create({
  column: { boxSizing: 'border-box', width: '100%', maxWidth: 760, marginInline: 'auto', padding: spacing.lg },
})

export { NotificationsPage as component }
