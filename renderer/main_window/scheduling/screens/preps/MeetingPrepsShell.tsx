/*
 * Reads the meetings from today up to DAY_SPAN days ahead and lays them out as a rail beside the
 * children, which are the brief or a placeholder. Whether a prep is selected decides which of the
 * two panes is active, and where a failed or empty list is shown: in the rail beside a brief, or
 * in place of the whole split view when there is no brief to keep. The rail receives the events
 * along with the paging state and the callback that reads the next page.
 */
import { useMemo, type ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { addDays, endOfDay, startOfDay } from 'date-fns'
import type { ExternalCalendarEvent, Id } from '~/api/index.ts'
import { ScrollArea } from '~/ui/scroll-area/ScrollArea.tsx'
import { SplitView, SplitViewPane } from '~/ui/split-view/SplitView.tsx'
import { contentWidths, spacing } from '~/ui/tokens.stylex'
import { useWorkspace } from '../../../core/session/session.ts'
import { useNow } from '../../../core/useNow.ts'
import { useUpcomingEvents } from '../../useUpcomingEvents.ts'
import { MeetingPrepRail } from './MeetingPrepRail.tsx'
import { DAY_SPAN } from './RailEndSentinel.tsx'
import { RailEmptyState, RailErrorState } from './RailStates.tsx'

const RAIL_PAGE_SIZE = 50

/**
 * All-day events are left out of the rail.
 */
const hasTime = ({ all_day }: ExternalCalendarEvent) => !all_day

interface MeetingPrepsShellProps {
  /** The prep that is read; none on the page of all of them. */
  selectedId?: Id
  children: ReactNode
}

/** The coming meetings beside the brief of one of them. */
export function MeetingPrepsShell({ selectedId, children }: MeetingPrepsShellProps) {
  const { t } = useLingui()
  const { id: workspaceId } = useWorkspace()
  const now = useNow()
  // A number that stays the same all day, while now moves on. With now itself or a new Date as the
  // dependency, the range would be rebuilt as time passes and the query would be given other
  // bounds.
  const today = startOfDay(now).getTime()
  // Runs from local midnight to the end of the last day, both written in UTC. With a span of 7,
  // any time on 3 March gives the start of 3 March to the end of 10 March, so eight calendar days
  // are touched.
  const range = useMemo(
    () => ({ from: new Date(today).toISOString(), to: endOfDay(addDays(today, DAY_SPAN)).toISOString() }),
    [today],
  )
  // The current time goes in apart from the range: it drops meetings as they end without altering
  // what is requested.
  const { query, list, events, error } = useUpcomingEvents({
    workspaceId,
    ...range,
    page_size: RAIL_PAGE_SIZE,
    now,
    isShown: hasTime,
  })
  if (!selectedId && !events && error) return <RailErrorState error={error} />
  // Events stay undefined while further pages are still searched for a first meeting to show, so a
  // length of 0 means that the search is done.
  if (!selectedId && events?.length === 0) return <RailEmptyState />
  // The key on the content's ScrollArea mounts it anew for another prep, so each brief starts at
  // its top instead of at the offset of the one before.
  return (
    <SplitView>
      <SplitViewPane active={!selectedId} label={t`Upcoming`} style={styles.rail}>
        <MeetingPrepRail
          events={events ?? null}
          error={error}
          now={now}
          hasNextPage={list.hasMore}
          isLoading={list.loadingMore}
          loadedAt={query.dataUpdatedAt}
          selectedId={selectedId}
          onLoadMore={() => void list.loadMore()}
        />
      </SplitViewPane>
      <SplitViewPane active={Boolean(selectedId)}>
        <ScrollArea key={selectedId} fillViewport style={styles.content}>
          <div {...stylex.props(styles.column)}>{children}</div>
        </ScrollArea>
      </SplitViewPane>
    </SplitView>
  )
}

/**
 * The rail takes the free space by default, and from the from900 width on it holds a fixed basis
 * of 320 pixels and leaves the rest to the brief.
 */
const styles = stylex.create({
  rail: {
    flexGrow: { default: 1, [contentWidths.from900]: 0 },
    flexShrink: { default: 1, [contentWidths.from900]: 0 },
    flexBasis: { default: 0, [contentWidths.from900]: 320 },
  },
  content: { flexGrow: 1, flexShrink: 1, flexBasis: 0, minHeight: 0 },
  column: {
    display: 'flex',
    flexDirection: 'column',
    flexGrow: 1,
    boxSizing: 'border-box',
    width: '100%',
    maxWidth: 760,
    marginInline: 'auto',
    paddingBlock: spacing.xl2,
    paddingInline: spacing.xl,
  },
})
