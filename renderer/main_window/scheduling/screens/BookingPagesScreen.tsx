/*
 * Shows the workspace's booking pages as a paged list of cards, with a single create dialog for
 * the whole screen. The header button and the empty state's button both set the same `creating`
 * flag, and the dialog gets its setter so that it can close itself. The query result passes
 * through usePagedList into PagedListView, which also receives the texts for loading, failure and
 * an empty list.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { CalendarPlusIcon } from '@phosphor-icons/react/CalendarPlus'
import { PlusIcon } from '@phosphor-icons/react/Plus'
import { Button } from '~/ui/button/Button.tsx'
import { ItemGroup } from '~/ui/item/ItemGroup.tsx'
import { EmptyState } from '~/ui/state/EmptyState.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { AppPage } from '../../core/page/AppPage.tsx'
import { PagedListView } from '../../core/page/PagedListView.tsx'
import { usePagedList } from '../../core/page/usePagedList.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { useBookingPages } from '../bookingHooks.ts'
import { useCalendarAccounts } from '../calendarHooks.ts'
import { BookingPageCard } from './BookingPageCard.tsx'
import { BookingPageFormDialog } from './BookingPageForm.tsx'

export function BookingPagesScreen() {
  const { t } = useLingui()
  const [creating, setCreating] = useState(false)
  // A function instead of a shared element because the two places need different sizes: 'sm' among
  // the page actions, 'md' in the empty state.
  const newPage = (size: 'sm' | 'md') => (
    <Button variant="primary" size={size} Icon={PlusIcon} onClick={() => setCreating(true)}>
      {t`New booking page`}
    </Button>
  )
  // Both usePagedList and PagedListView need this title, so one constant keeps their wording the
  // same.
  const errorTitle = t`Couldn't load booking pages`
  const { id } = useWorkspace()
  const list = usePagedList(errorTitle, useBookingPages(id))
  // A new page needs one of them: it can be sent as soon as it has a title.
  useCalendarAccounts(id)
  // The dialog stands beside the list view, not inside its empty state, so it stays mounted when
  // the list's own content changes.
  return (
    <AppPage title={t`Booking pages`} actions={newPage('sm')}>
      <PagedListView
        list={list}
        loadingLabel={t`Loading booking pages`}
        errorTitle={errorTitle}
        empty={
          <EmptyState
            media={{ Icon: CalendarPlusIcon }}
            title={t`No booking pages`}
            description={t`Create a booking page to share a link and let people schedule time with you.`}
            action={newPage('md')}
          />
        }
      >
        {(pages) => (
          <ItemGroup style={styles.cards}>
            {pages.map((page) => (
              <BookingPageCard key={page.id} page={page} />
            ))}
          </ItemGroup>
        )}
      </PagedListView>
      <BookingPageFormDialog open={creating} onOpenChange={setCreating} />
    </AppPage>
  )
}

export { BookingPagesScreen as component }

const styles = stylex.create({
  cards: {
    gap: spacing.md,
    padding: spacing.lg,
  },
})
