/*
 * Shows the workspace's bookings split into tabs, with the tab pills in the page toolbar and the
 * lists in the page body. The TABS table drives both: one pass renders the pills, another the
 * panels, and each panel holds a BookingList that runs its own query for that tab's type. The
 * selected type is the only state held here, while each list handles its own loading, error and
 * empty output.
 */
import { useState } from 'react'
import type { MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { CalendarBlankIcon } from '@phosphor-icons/react/CalendarBlank'
import type { Id } from '~/api/index.ts'
import { AppLayoutToolbar, AppLayoutToolbarLeading } from '~/ui/app-layout/AppLayoutHeader.tsx'
import { ItemGroup } from '~/ui/item/ItemGroup.tsx'
import { EmptyState } from '~/ui/state/EmptyState.tsx'
import { Tab, Tabs, TabsList, TabsPanel } from '~/ui/tabs/Tabs.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { AppPage } from '../../core/page/AppPage.tsx'
import { PagedListView } from '../../core/page/PagedListView.tsx'
import { usePagedList } from '../../core/page/usePagedList.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { useBookings, type BookingListType } from '../bookingHooks.ts'
import { BookingRow } from './BookingRow.tsx'

/**
 * `type` serves as React key, tab value and query filter at once, so it must be unique within
 * TABS.
 */
interface BookingTab {
  type: BookingListType
  label: MessageDescriptor
  emptyTitle: MessageDescriptor
  emptyText: MessageDescriptor
}

/**
 * The array order is the order of the pills. `msg` only creates descriptors here, as no language
 * is at hand when the module loads; they become text through `t` during render and so follow the
 * active language.
 */
const TABS: BookingTab[] = [
  {
    type: 'upcoming',
    label: msg`Upcoming`,
    emptyTitle: msg`No upcoming bookings`,
    emptyText: msg`Share a booking page link and confirmed meetings will appear here.`,
  },
  {
    type: 'past',
    label: msg`Past`,
    emptyTitle: msg`No past bookings`,
    emptyText: msg`Completed bookings will appear here.`,
  },
  {
    type: 'canceled',
    label: msg`Canceled`,
    emptyTitle: msg`No canceled bookings`,
    emptyText: msg`Canceled bookings will appear here.`,
  },
]

export function BookingsScreen() {
  const { t } = useLingui()
  const { id } = useWorkspace()
  // Must be the type of an entry in TABS, or no panel would match at the start.
  const [type, setType] = useState<BookingListType>('upcoming')
  // Tabs wraps the whole page because the pills and the panels end up in different parts of
  // AppPage and must still share one selection. The cast relies on the tab values coming from
  // TABS, where each is a BookingListType.
  return (
    <Tabs value={type} onValueChange={(next) => setType(next as BookingListType)} style={styles.page}>
      <AppPage
        title={t`Bookings`}
        toolbar={
          <AppLayoutToolbar>
            <AppLayoutToolbarLeading>
              <TabsList appearance="pill" aria-label={t`Bookings`}>
                {TABS.map((tab) => (
                  <Tab key={tab.type} value={tab.type}>
                    {t(tab.label)}
                  </Tab>
                ))}
              </TabsList>
            </AppLayoutToolbarLeading>
          </AppLayoutToolbar>
        }
      >
        {TABS.map((tab) => (
          <TabsPanel key={tab.type} value={tab.type} style={styles.panel}>
            <BookingList workspaceId={id} tab={tab} />
          </TabsPanel>
        ))}
      </AppPage>
    </Tabs>
  )
}

export { BookingsScreen as component }

/**
 * A component of its own so that each tab can call the query hooks at the top level instead of
 * inside the parent's loop. Each instance has its own paging.
 */
function BookingList({ workspaceId, tab }: { workspaceId: Id; tab: BookingTab }) {
  const { t } = useLingui()
  const errorTitle = t`Couldn't load bookings`
  // The type is part of the query's input, so the tabs ask for separate lists instead of filtering
  // one list in the renderer.
  const list = usePagedList(errorTitle, useBookings(workspaceId, { type: tab.type }))
  return (
    <PagedListView
      list={list}
      loadingLabel={t`Loading bookings`}
      errorTitle={errorTitle}
      empty={
        <EmptyState media={{ Icon: CalendarBlankIcon }} title={t(tab.emptyTitle)} description={t(tab.emptyText)} />
      }
    >
      {(bookings) => (
        <ItemGroup style={styles.list}>
          {bookings.map((booking) => (
            <BookingRow key={booking.id} booking={booking} />
          ))}
        </ItemGroup>
      )}
    </PagedListView>
  )
}

const styles = stylex.create({
  // The tabs stand in the toolbar and their panel below it.
  page: { display: 'contents' },
  panel: { display: 'flex', flexDirection: 'column', flexGrow: 1 },
  list: { boxSizing: 'border-box', gap: 0, paddingInline: spacing.sm },
})
