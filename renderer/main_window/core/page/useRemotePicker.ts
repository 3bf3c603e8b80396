import { useState } from 'react'
import type { InfiniteData, UseInfiniteQueryResult } from '@tanstack/react-query'
import { useDebouncedValue } from '../useDebouncedValue.ts'
import { usePagedList } from './usePagedList.ts'

/** The text of a search that the service answers. `query` follows it once the user pauses. */
export function usePickerSearch(): { text: string; setText: (text: string) => void; query: string } {
  const [text, setText] = useState('')
  return { text, setText, query: useDebouncedValue(text).trim() }
}

export interface RemotePickerOptions<Item> {
  search: ReturnType<typeof usePickerSearch>
  /** The paged read for `search.query`. */
  query: UseInfiniteQueryResult<InfiniteData<{ items: Item[] }, unknown>>
  keyOf: (item: Item) => unknown
  /** "Search members" */
  placeholder: string
  /** "Couldn't load members" */
  failureTitle: string
}

/**
 * What a `SearchPicker` needs of a paged read: `const search = usePickerSearch()`, the read with `search.query`, then
 * this, whose `picker` is spread on the `SearchPicker`. The last options stay until those for a new text have arrived.
 */
export function useRemotePicker<Item>({ search, query, keyOf, placeholder, failureTitle }: RemotePickerOptions<Item>) {
  const list = usePagedList<unknown>(failureTitle, query, keyOf as (item: unknown) => unknown)
  const found = list.items as Item[] | undefined
  const [last, setLast] = useState(found)
  if (found && found !== last) setLast(found)

  const isFirstPage = query.isPending && query.fetchStatus !== 'idle'
  return {
    // Those for another text are no answer to one whose search has failed.
    items: found ?? (query.isError ? [] : (last ?? [])),
    /** Why the search for this text found nothing. */
    error: list.error,
    /** For the trigger: nothing has ever been loaded. */
    isFirstLoad: isFirstPage && !last,
    picker: {
      search: {
        text: search.text,
        onTextChange: search.setText,
        placeholder,
        settled: search.text.trim() === search.query && !isFirstPage,
      },
      loading: isFirstPage || list.loadingMore,
      onEndReached: list.loadMore,
      onRetry: list.error ? () => void query.refetch() : undefined,
    },
  }
}
