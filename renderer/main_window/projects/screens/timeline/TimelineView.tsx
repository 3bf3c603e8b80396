/*
 * Chooses between skeleton, error, empty state and the loaded timeline, then draws one row for
 * each item on a shared grid of days. A store made once per mounted timeline holds what the
 * pointer does, and reaches the bars and the relation layer through context. Hovering therefore
 * needs no new render of the rows. During a drag the rows keep the props they had when it began,
 * and the newest ones take over at its end.
 */
import { useEffect, useMemo, useState, useSyncExternalStore, type ReactNode, type UIEvent } from 'react'
import * as stylex from '@stylexjs/stylex'
import { moveAmongItems } from '~/ui/focus/moveAmongItems.ts'
import { Column } from '~/ui/layout/Column.tsx'
import { LoadMore } from '~/ui/load-more/LoadMore.tsx'
import { PageErrorState } from '~/ui/state/ErrorState.tsx'
import { useNow } from '../../../core/useNow.ts'
import { TimelineContext, useTimelineState } from './timelineContext.ts'
import { TimelineGrid } from './TimelineGrid.tsx'
import { cardColumnStyles, ROW_HEIGHT } from './timelineLayout.ts'
import { TimelineRow } from './TimelineRow.tsx'
import { DAY_WIDTH, resolveItemRange, timelineDays, type TimelineDays, type TimelineItem } from './timelineScale.ts'
import { TimelineSkeleton } from './TimelineSkeleton.tsx'
import { TimelineStore } from './TimelineStore.ts'

export interface RelationLayerArguments<Item extends TimelineItem> {
  items: readonly Item[]
  activeItemId: string | null
  width: number
  height: number
}

export interface TimelineViewProps<Item extends TimelineItem> {
  /** How far the read of the items has come. */
  status: 'pending' | 'error' | 'success'
  error?: unknown
  errorTitle: string
  /**
   * Undefined means nothing has been read yet, while an empty array is a finished read without
   * items.
   */
  items: readonly Item[] | undefined
  /** Widen what is drawn, such as to the whole time of a project. */
  startDate?: Date | null
  endDate?: Date | null
  hasMore?: boolean
  isLoadingMore?: boolean
  onLoadMore?: () => void
  /** Takes the place of a timeline without items. */
  empty?: ReactNode
  /** Over the rows; it places itself. */
  overlay?: ReactNode
  renderItemCard: (item: Item) => ReactNode
  /** A `TimelineBar`. */
  renderItemBar: (item: Item) => ReactNode
  /** A `TimelineRelationLayer`. */
  renderRelationLayer?: (layer: RelationLayerArguments<Item>) => ReactNode
  /** The content of a last row. */
  renderFooter?: () => ReactNode
}

/** How near to the end of the rows the next ones are asked for. */
const LOAD_MORE_DISTANCE = 240

/** Dated items on a grid of days, whatever they are. */
export function TimelineView<Item extends TimelineItem>(props: TimelineViewProps<Item>) {
  const { status, error, errorTitle, items, empty, overlay } = props
  // Items win over the status: if a later read fails while some are at hand, the timeline stays on
  // screen.
  if (!items) return status === 'pending' ? <TimelineSkeleton /> : <PageErrorState title={errorTitle} error={error} />
  // Without `empty`, a timeline with no items still shows its grid.
  if (items.length === 0 && empty) return empty
  return (
    <div {...stylex.props(styles.view, Boolean(overlay) && styles.overlaid)}>
      <LoadedTimeline {...props} items={items} />
      {overlay}
    </div>
  )
}

type LoadedTimelineProps<Item extends TimelineItem> = TimelineViewProps<Item> & { items: readonly Item[] }

function LoadedTimeline<Item extends TimelineItem>(latest: LoadedTimelineProps<Item>) {
  // The initializer runs on mount alone, so later renders keep the same store and any drag in it.
  const [store] = useState(() => new TimelineStore())
  // The effect returns `dispose` as its cleanup. On unmount it cancels a running drag, which takes
  // the listeners off the window, and clears the preview timer.
  useEffect(() => store.dispose, [store])
  // From here on `props` may be older than `latest`. Reading `latest` below would let rows change
  // during a drag.
  const props = useKeptDuringDrag(store, latest)
  const { items, hasMore = false, isLoadingMore = false, onLoadMore, renderRelationLayer } = props
  const now = useNow()
  const days = useDays(items, props.startDate, props.endDate, now)

  const footer = props.renderFooter?.()
  // The footer and the row that loads more take a full row each: 4 items with more to come and no
  // footer make 5 rows.
  const rowCount = items.length + (footer ? 1 : 0) + (hasMore ? 1 : 0)
  const width = days.count * DAY_WIDTH
  // At least one row high, so the grid doesn't collapse when there is nothing to list.
  const height = Math.max(rowCount, 1) * ROW_HEIGHT

  // With 2000px of content in a 500px view, it asks for more from a scroll position of 1260 on.
  // While a load is running it asks for nothing, though scrolling goes on firing.
  function loadNearEnd({ currentTarget }: UIEvent): void {
    const { scrollTop, clientHeight, scrollHeight } = currentTarget
    if (!hasMore || isLoadingMore) return
    if (scrollTop + clientHeight >= scrollHeight - LOAD_MORE_DISTANCE) onLoadMore?.()
  }

  // The context value is memoized so that a render of this component alone doesn't make each
  // reader of the context render again.
  return (
    <TimelineContext value={useMemo(() => ({ days, now, store }), [days, now, store])}>
      <TimelineGrid rowsHeight={height} isLoadingMore={isLoadingMore} onScroll={loadNearEnd}>
        <div {...stylex.props(styles.rows)} onPointerLeave={() => store.setActiveItem(null)}>
          <Column role="list" onKeyDown={moveAmongItems}>
            {items.map((item, index) => (
              <TimelineRow
                key={item.id}
                first={index === 0}
                card={props.renderItemCard(item)}
                onEnter={() => store.setActiveItem(item.id)}
              >
                {props.renderItemBar(item)}
              </TimelineRow>
            ))}
            {hasMore && (
              <TimelineRow
                card={<LoadMore hasMore size="sm" loading={isLoadingMore} onLoadMore={() => onLoadMore?.()} />}
              />
            )}
            {footer && <TimelineRow card={footer} />}
          </Column>
          {/* Over the rows, but one goes through those first. */}
          {renderRelationLayer && <RelationLayer {...{ items, width, height }} render={renderRelationLayer} />}
          <div {...stylex.props(styles.rest)}>
            <div {...stylex.props(cardColumnStyles.width, cardColumnStyles.sticky)} />
          </div>
        </div>
      </TimelineGrid>
    </TimelineContext>
  )
}

/** What others change meanwhile would take the rows away from under the pointer. */
function useKeptDuringDrag<Props>(store: TimelineStore, latest: Props): Props {
  // Gives back a boolean, so this component renders when a drag begins or ends and not on each
  // step of it. The store comes as an argument because the context is provided further down.
  const isDragging = useSyncExternalStore(store.subscribe, () => store.getSnapshot().drag !== null)
  const [kept, setKept] = useState<Props | null>(null)
  // Setting state during render makes React run the component again at once, before its children.
  // Each condition turns false after its own update, so this can't loop.
  if (isDragging && !kept) setKept(latest)
  if (!isDragging && kept) setKept(null)
  return kept ?? latest
}

/** Hears alone which row the pointer is in. */
function RelationLayer<Item extends TimelineItem>({
  render,
  ...layer
}: Omit<RelationLayerArguments<Item>, 'activeItemId'> & {
  render: (layer: RelationLayerArguments<Item>) => ReactNode
}) {
  // Subscribing here rather than in `LoadedTimeline` means that going from row to row renders only
  // this layer again.
  return render({ ...layer, activeItemId: useTimelineState((state) => state.activeItemId) })
}

/** The same object as long as the days are the same, so that nothing is drawn anew for them. */
function useDays(
  items: readonly TimelineItem[],
  startDate: Date | null | undefined,
  endDate: Date | null | undefined,
  now: Date,
): TimelineDays {
  const next = useMemo(() => {
    const ranges = items.map((item) => resolveItemRange(item.startDate, item.endDate, now))
    return timelineDays({ startDate, endDate, ranges, now })
  }, [items, startDate, endDate, now])
  const [days, setDays] = useState(next)
  // `now` and the items may change without moving the first day or the count. The old object is
  // then returned, and the memoized context value holds. Otherwise the new one is stored, and the
  // repeated render finds the two equal.
  if (days.count === next.count && days.first.getTime() === next.first.getTime()) return days
  setDays(next)
  return next
}

const styles = stylex.create({
  view: { position: 'relative', display: 'flex', flexDirection: 'column', flexGrow: 1, minWidth: 0, minHeight: 0 },
  overlaid: { '--overlay-room': '96px' },
  rows: { position: 'relative', display: 'flex', flexDirection: 'column', flexGrow: 1 },
  rest: { display: 'flex', flexGrow: 1 },
})
