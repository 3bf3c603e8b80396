import type { ReactNode } from 'react'
import type { PagedList } from '~/api/pagedList.ts'
import { LoadMore } from '~/ui/load-more/LoadMore.tsx'
import { useSteadyRows } from '~/ui/popover/useSteadyRows.ts'
import { PageErrorState } from '~/ui/state/ErrorState.tsx'
import { PageLoadingState } from '~/ui/state/LoadingState.tsx'

export interface PagedListViewProps<Item> {
  /** What `usePagedList` gives. */
  list: Omit<PagedList<Item>, 'loadMore'> & { loadMore: () => void }
  loadingLabel: string
  /** "Couldn't load …" */
  errorTitle: string
  /** In place of a list without items. */
  empty: ReactNode
  children: (items: Item[]) => ReactNode
}

/** The body of a page that shows one paged list: loading, failed, empty, or the items with a way to load more. */
export function PagedListView<Item extends { id: unknown }>({
  list,
  loadingLabel,
  errorTitle,
  empty,
  children,
}: PagedListViewProps<Item>) {
  const { error, hasMore, loadingMore, loadMore } = list
  const items = useSteadyRows(list.items)
  if (!items) {
    return error ? <PageErrorState title={errorTitle} error={error} /> : <PageLoadingState label={loadingLabel} />
  }
  if (items.length === 0 && !hasMore) return empty
  return (
    <>
      {children(items)}
      <LoadMore hasMore={hasMore} loading={loadingMore} onLoadMore={loadMore} />
    </>
  )
}
