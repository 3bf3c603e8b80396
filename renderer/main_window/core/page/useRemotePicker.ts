import { useEffect, useEffectEvent, useState } from 'react'
import type { InfiniteData, UseInfiniteQueryResult } from '@tanstack/react-query'
import { useDebouncedValue } from '../useDebouncedValue.ts'
import { usePagedList } from './usePagedList.ts'

/** The text of a search that the service answers. `query` follows it once the user pauses. */
export function usePickerSearch() {
  const [text, setText] = useState('')
  const paused = useDebouncedValue(text)
  const [hurried, setHurried] = useState('')
  return { text, setText, query: (hurried === text ? text : paused).trim(), hurry: () => setHurried(text) }
}

export interface RemotePickerOptions<Item> {
  search: ReturnType<typeof usePickerSearch>
  /** The paged read for `search.query`. */
  query: UseInfiniteQueryResult<InfiniteData<{ items: Item[] }, unknown>>
  keyOf: (item: Item) => unknown
  /** The keys of what is chosen, as far as the caller doesn't know the items themselves. */
  chosen?: readonly unknown[]
  /** "Search members" */
  placeholder: string
  /** "Couldn't load members" */
  failureTitle: string
}

const isSameList = (one: readonly unknown[], other: readonly unknown[]) =>
  one.length === other.length && one.every((item, index) => item === other[index])

/** The chosen items, also while the list is about others. */
function useChosenItems<Item>(items: readonly Item[], { keyOf, chosen = [] }: RemotePickerOptions<Item>): Item[] {
  const [known, setKnown] = useState<Item[]>([])
  const found = chosen.flatMap((key) => [...items, ...known].find((item) => keyOf(item) === key) ?? [])
  if (!isSameList(found, known)) setKnown(found)
  return found
}

/**
 * What a `SearchPicker` needs of a paged read: `const search = usePickerSearch()`, the read with `search.query`, then
 * this, whose `picker` is spread on the `SearchPicker`. The last options stay until those for a new text have arrived.
 * Whatever is chosen is looked for on all pages.
 */
export function useRemotePicker<Item>(options: RemotePickerOptions<Item>) {
  const { search, query, keyOf, chosen = [], placeholder, failureTitle } = options
  const list = usePagedList<unknown>(failureTitle, query, keyOf as (item: unknown) => unknown)
  const found = list.items as Item[] | undefined
  const [last, setLast] = useState(found)
  if (found && found !== last) setLast(found)

  const isFirstPage = query.isPending && query.fetchStatus !== 'idle'
  // Those for another text are no answer to one whose search has failed.
  const items = found ?? (query.isError ? [] : (last ?? []))
  const chosenItems = useChosenItems(items, options)
  const isMissing = chosenItems.length < chosen.length && search.query === '' && list.hasMore && !list.nextPageError
  const readOn = useEffectEvent(list.loadMore)
  useEffect(() => {
    if (isMissing && !query.isFetching) readOn()
  }, [isMissing, query.isFetching])

  return {
    items,
    /** The chosen ones that aren't among them. */
    others: chosenItems.filter((item) => !items.includes(item)),
    /** Why the search for this text found nothing. */
    error: list.error,
    /** For the trigger: nothing has ever been loaded, or not yet what is chosen. */
    isFirstLoad: (isFirstPage && !last) || isMissing,
    picker: {
      search: {
        text: search.text,
        onTextChange: search.setText,
        placeholder,
        hurry: search.hurry,
        settled: search.text.trim() === search.query && !isFirstPage,
      },
      loading: isFirstPage || list.loadingMore,
      onEndReached: list.loadMore,
      onRetry: list.error ? () => void query.refetch() : undefined,
    },
  }
}
