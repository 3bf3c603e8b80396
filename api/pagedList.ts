import type { InfiniteData, UseInfiniteQueryResult } from '@tanstack/react-query'

/** Use this wherever the pages of a read are shown as one list: `readPagedList(query)` in place of the query itself. */
export interface PagedList<Item> {
  /** Each item of all loaded pages once. Nothing until the first page has arrived; a later failure leaves them. */
  items: Item[] | undefined
  /** Why there is nothing to show. */
  error: unknown
  /** Why the page after the last one couldn't be read. */
  nextPageError: unknown
  hasMore: boolean
  loadingMore: boolean
  /** Does nothing while a page is being read or none is left. Gives the error of a page that couldn't be read. */
  loadMore: () => Promise<unknown>
}

type Identified = { id: unknown } | { item: { id: unknown } }
type KeyOf<Item> = (item: Item) => unknown

const idOf = (item: Identified): unknown => ('id' in item ? item.id : item.item.id)

const joined = new WeakMap<object, unknown[]>()

/**
 * The items of all pages. Pages go by number: a record added meanwhile moves another one onto the next page, where it
 * appears again. The same pages give the same list, so that nothing is drawn anew for it.
 */
export function joinPages<Item>(
  data: { pages: { items: Item[] }[] },
  ...[keyOf]: Item extends Identified ? [keyOf?: KeyOf<Item>] : [keyOf: KeyOf<Item>]
): Item[] {
  const known = joined.get(data) as Item[] | undefined
  if (known) return known
  const key = keyOf ?? (idOf as unknown as KeyOf<Item>)
  const items = new Map<unknown, Item>()
  for (const item of data.pages.flatMap((page) => page.items)) if (!items.has(key(item))) items.set(key(item), item)
  const list = [...items.values()]
  joined.set(data, list)
  return list
}

export function readPagedList<Item>(
  query: UseInfiniteQueryResult<InfiniteData<{ items: Item[] }, unknown>>,
  ...keyOf: Item extends Identified ? [keyOf?: KeyOf<Item>] : [keyOf: KeyOf<Item>]
): PagedList<Item> {
  const { data, error, hasNextPage, isFetchingNextPage, isFetchNextPageError, fetchNextPage } = query
  return {
    items: data && joinPages(data, ...keyOf),
    error: data ? null : error,
    nextPageError: isFetchNextPageError ? error : null,
    hasMore: hasNextPage,
    loadingMore: isFetchingNextPage,
    async loadMore() {
      if (!hasNextPage || isFetchingNextPage) return null
      const readNext = () => fetchNextPage({ cancelRefetch: false })
      let result = await readNext()
      // It was being refreshed, and that is what has just ended.
      if (!result.isFetchNextPageError && result.data?.pages.length === data?.pages.length) result = await readNext()
      return result.isFetchNextPageError ? result.error : null
    },
  }
}
