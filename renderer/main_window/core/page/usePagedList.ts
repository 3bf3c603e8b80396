import { useState } from 'react'
import { readPagedList, type PagedList } from '~/api/pagedList.ts'
import { useFailureToast } from '../errors/useFailureToast.ts'

/**
 * `readPagedList` for a screen: `loadMore` also tells the user of a page that couldn't be read ("Couldn't load …"), and
 * goes straight into `LoadMore` or `onEndReached`. `PagedListView` draws its states.
 */
export function usePagedList<Item>(
  failureTitle: string,
  ...read: Parameters<typeof readPagedList<Item>>
): Omit<PagedList<Item>, 'loadMore'> & { loadMore: () => void } {
  const showFailure = useFailureToast()
  const list = readPagedList<Item>(...read)
  // While the pages that are there are read again, the next one has to wait.
  const [isAsked, setAsked] = useState(false)
  const loadMore = async () => {
    if (!list.hasMore || isAsked) return
    setAsked(true)
    const error = await list.loadMore()
    setAsked(false)
    if (error) showFailure(failureTitle, error)
  }
  return { ...list, loadingMore: list.loadingMore || isAsked, loadMore: () => void loadMore() }
}
