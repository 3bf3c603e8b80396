/*
 * Joins several paged searches into one list with a common loading, error and empty state and one
 * button for further pages. `toKindSearch` brings the pages of each search into the same shape;
 * the caller sorts the items into groups and passes both. `searches` then drives the status and
 * the paging, while `groups` alone decides what is listed and in which order.
 */
import type { ReactNode } from 'react'
import { Trans } from '@lingui/react/macro'
import type { Id } from '~/api/index.ts'
import { readPagedList, type PagedList } from '~/api/pagedList.ts'
import { Button } from '~/ui/button/Button.tsx'
import { CommandEmpty, CommandGroup, CommandItem } from '~/ui/command/Command.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { Spinner } from '~/ui/spinner/Spinner.tsx'
import { LoadErrorState } from '~/ui/state/ErrorState.tsx'
import { useFailureToast } from '../core/errors/useFailureToast.ts'
import { SearchCommand, type SearchCommandProps } from '../core/page/SearchCommand.tsx'

/** The search of one kind. */
export interface KindSearch<Item> extends Omit<PagedList<unknown>, 'items'> {
  items: Item[]
  /** The first page hasn't arrived. */
  loading: boolean
}

/**
 * Takes `item` out of each hit before `toItem` sees it. The rest of what `readPagedList` returns
 * is passed on unchanged.
 */
export function toKindSearch<Hit extends { item: { id: Id } }, Item>(
  pages: Parameters<typeof readPagedList<Hit>>[0],
  toItem: (found: Hit['item']) => Item,
): KindSearch<Item> {
  const { items, ...list } = readPagedList<{ item: { id: Id } }>(pages)
  // Without a first page `items` becomes an empty array, and `loading` tells that apart from a
  // search that found nothing. If the first page failed, `loading` is false, so the error can be
  // shown instead of a spinner.
  return {
    ...list,
    items: (items ?? []).map((hit) => toItem(hit.item)),
    loading: !items && !list.error,
  }
}

export interface SearchListGroup<Item> {
  key: string
  /** Without it the items stand there alone. */
  heading?: string
  items: Item[]
}

export interface GroupedSearchListProps<Item> extends Omit<
  SearchCommandProps,
  'ids' | 'loading' | 'state' | 'more' | 'children'
> {
  searches: KindSearch<Item>[]
  groups: SearchListGroup<Item>[]
  /**
   * Serves as React key, as command value and as entry in `ids`, so an id should occur only once
   * across all groups.
   */
  idOf: (item: Item) => Id
  renderItem: (item: Item) => ReactNode
  onSelect: (item: Item) => void
  disabled: boolean
  errorTitle: string
  emptyText: string
}

/** Searches records of several kinds at once, and lists them kind by kind. */
export function GroupedSearchList<Item>(props: GroupedSearchListProps<Item>) {
  const { searches, groups, idOf, renderItem, onSelect, disabled, errorTitle, emptyText, ...command } = props
  return (
    <SearchCommand
      {...command}
      ids={groups.flatMap(({ items }) => items.map(idOf))}
      loading={searches.some(({ loading }) => loading)}
      state={<SearchStatus {...{ searches, errorTitle, emptyText }} />}
      more={<LoadMoreItems {...{ searches, errorTitle, disabled }} />}
    >
      {groups.map(({ key, heading, items }) => (
        <CommandGroup key={key} heading={heading}>
          {items.map((item) => (
            <CommandItem key={idOf(item)} value={idOf(item)} disabled={disabled} onSelect={() => onSelect(item)}>
              {renderItem(item)}
            </CommandItem>
          ))}
        </CommandGroup>
      ))}
    </SearchCommand>
  )
}

interface StatusProps {
  searches: KindSearch<unknown>[]
  errorTitle: string
}

/**
 * The order of the cases matters: one failed search is told even while others still load, and a
 * spinner stays until the last first page is there.
 */
function SearchStatus({ searches, errorTitle, emptyText }: StatusProps & { emptyText: string }) {
  const failed = searches.find(({ error }) => error)
  if (failed) return <LoadErrorState title={errorTitle} error={failed.error} />
  if (searches.some(({ loading }) => loading)) {
    return (
      <Row justify="center" paddingBlock="lg">
        <Spinner />
      </Row>
    )
  }
  // While a search has further pages, it would be too early to say that nothing was found.
  return searches.some(({ hasMore }) => hasMore) ? null : <CommandEmpty>{emptyText}</CommandEmpty>
}

function LoadMoreItems({ searches, errorTitle, disabled }: StatusProps & { disabled: boolean }) {
  const showFailure = useFailureToast()
  if (!searches.some(({ hasMore }) => hasMore)) return null
  // Asks all searches at once and waits for all of them. Failures are read from the resolved
  // values; if two searches fail, only the first in the order of `searches` is told.
  const loadMore = async () => {
    const errors = await Promise.all(searches.map((search) => search.loadMore()))
    const error = errors.find(Boolean)
    if (error) showFailure(errorTitle, error)
  }
  return (
    <Row justify="center" paddingBlock="xs">
      <Button
        variant="ghost"
        size="sm"
        disabled={disabled}
        loading={searches.some(({ loadingMore }) => loadingMore)}
        onClick={() => void loadMore()}
      >
        <Trans>Load more</Trans>
      </Button>
    </Row>
  )
}
