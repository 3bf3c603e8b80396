/*
 * Loads the recordings that match the list's filters and shows them grouped by week, or an empty
 * state whose text and action depend on the scope, the filters and whether a recorder is present.
 * The filters object comes from the parent and drives the query, the sort direction of the groups
 * and the ways to clear filters.
 */
import { Plural, useLingui } from '@lingui/react/macro'
import { VideoCameraIcon } from '@phosphor-icons/react/VideoCamera'
import * as stylex from '@stylexjs/stylex'
import { ClearFiltersFooter } from '~/ui/clear-filters-footer/ClearFiltersFooter.tsx'
import { moveAmongItems } from '~/ui/focus/moveAmongItems.ts'
import { EmptyState } from '~/ui/state/EmptyState.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { useRecorder } from '../../core/desktop/contexts.ts'
import { PagedListView } from '../../core/page/PagedListView.tsx'
import { usePagedList } from '../../core/page/usePagedList.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { NewRecordingMenu } from '../NewRecordingMenu.tsx'
import { recordingFilterQuery } from '../recordingFilterQuery.ts'
import { RecordingListItem } from '../RecordingListItem.tsx'
import { useRecordingsQuery } from '../recordingQueries.ts'
import type { RecordingListFilters } from './useRecordingListFilters.ts'
import { WeekGroupedList } from './WeekGroupedList.tsx'

export function RecordingsListBody({ filters }: { filters: RecordingListFilters }) {
  const { t } = useLingui()
  const { scope, sort, activeFilterCount, clearFilters } = filters
  // Of `sort`, this line passes on the direction alone. WeekGroupedList gets the same direction
  // below, so the order of the weeks matches the order asked for.
  const query = { scope, ...recordingFilterQuery(filters), sort_direction: sort.sort_direction }
  const list = usePagedList(t`Couldn't load recordings`, useRecordingsQuery(useWorkspace().id, query))
  // The footer stands only under a list that has items. With 2 filters and 0 items it is left out,
  // because the empty state then offers its own clear button; while loading, `items` is undefined
  // and counts as 0.
  const isFiltered = activeFilterCount > 0 && (list.items?.length ?? 0) > 0
  // The key handler sits on one element around all the weeks, so keys pressed in any row bubble up
  // to it, whichever week the row is in.
  return (
    <>
      <PagedListView
        list={list}
        loadingLabel={t`Loading recordings`}
        errorTitle={t`Couldn't load recordings`}
        empty={<NoRecordings filters={filters} />}
      >
        {(recordings) => (
          <div role="presentation" onKeyDown={moveAmongItems} {...stylex.props(styles.weeks)}>
            <WeekGroupedList
              items={recordings}
              dateOf={({ start_time }) => new Date(start_time)}
              direction={sort.sort_direction}
              renderCount={(count) => <Plural value={count} one="# recording" other="# recordings" />}
              renderItem={(recording) => <RecordingListItem recording={recording} />}
            />
          </div>
        )}
      </PagedListView>
      {isFiltered && <ClearFiltersFooter count={activeFilterCount} onClear={clearFilters} />}
    </>
  )
}

/**
 * The action follows a fixed order: with filters active it is clearing them, whatever the scope.
 * Without filters it is making a new recording, except in the shared scope, where there is nothing
 * to offer.
 */
function NoRecordings({ filters }: { filters: RecordingListFilters }) {
  const { t } = useLingui()
  const recorder = useRecorder()
  const { scope, activeFilterCount, clearFilters } = filters
  const isShared = scope === 'shared_with_me'
  // Without a recorder, capturing a meeting isn't possible here, so the hint speaks of uploading
  // alone.
  const ownHint = recorder
    ? t`Capture a meeting or upload a recording to generate notes.`
    : t`Upload a recording to generate notes.`
  return (
    <EmptyState
      media={{ Icon: VideoCameraIcon }}
      title={isShared ? t`No shared recordings` : t`No recordings`}
      description={isShared ? t`Recordings your teammates share with you appear here.` : ownHint}
      action={
        activeFilterCount > 0 ? (
          <ClearFiltersFooter compact count={activeFilterCount} onClear={clearFilters} />
        ) : (
          !isShared && <NewRecordingMenu />
        )
      }
    />
  )
}

const styles = stylex.create({ weeks: { paddingBlock: spacing.lg, paddingInline: spacing.xl } })
