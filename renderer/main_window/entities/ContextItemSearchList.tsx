import { Trans, useLingui } from '@lingui/react/macro'
import type { ContextItem, EntityItem, Id, SearchHit } from '~/api/index.ts'
import { readPagedList, type PagedList } from '~/api/pagedList.ts'
import { Button } from '~/ui/button/Button.tsx'
import { CommandEmpty, CommandGroup, CommandItem } from '~/ui/command/Command.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { Spinner } from '~/ui/spinner/Spinner.tsx'
import { ErrorState } from '~/ui/state/ErrorState.tsx'
import { errorMessage } from '../core/errors/errorMessage.ts'
import { useFailureToast } from '../core/errors/useFailureToast.ts'
import { SearchCommand } from '../core/page/SearchCommand.tsx'
import { usePickerSearch } from '../core/page/useRemotePicker.ts'
import { useApiPages } from '../core/query/useOperation.ts'
import {
  ENTITY_KIND_LABELS,
  LINKABLE_ENTITY_KINDS,
  SEARCH_ENTITY_LABELS,
  type LinkableEntityKind,
} from '../core/vocabulary/labels.ts'
import { contextItemEntityId } from './contextItems.ts'
import { ContextItemRow } from './ContextItemRow.tsx'

const PAGE_SIZE = 20

export interface ContextItemSearchListProps {
  workspaceId: Id
  kinds?: readonly LinkableEntityKind[]
  /** Items that the caller has already. */
  excludedIds?: readonly Id[]
  onSelect: (item: ContextItem) => void
  disabled?: boolean
  /** Keeps its height while results load. */
  fixedHeight?: boolean
}

/** Finds recordings, contacts, companies and files to link to something. */
export function ContextItemSearchList({
  workspaceId,
  kinds = LINKABLE_ENTITY_KINDS,
  excludedIds = [],
  onSelect,
  disabled = false,
  fixedHeight = false,
}: ContextItemSearchListProps) {
  const { t, i18n } = useLingui()
  const search = usePickerSearch()
  const searches = useItemSearches(workspaceId, kinds, search.query)
  const groups = LINKABLE_ENTITY_KINDS.filter((kind) => kinds.includes(kind))
    .map((kind) => ({
      kind,
      items: searches[kind].items.filter((item) => !excludedIds.includes(contextItemEntityId(item))),
    }))
    .filter(({ items }) => items.length > 0)
  const [onlyKind] = kinds.length === 1 ? kinds : []

  return (
    <SearchCommand
      search={search}
      ids={groups.flatMap(({ items }) => items.map(contextItemEntityId))}
      label={t`Search items`}
      placeholder={onlyKind ? i18n._(SEARCH_ENTITY_LABELS[onlyKind]) : t`Search items`}
      fixedHeight={fixedHeight}
    >
      <SearchStatus searches={kinds.map((kind) => searches[kind])} />
      {groups.map(({ kind, items }) => (
        <CommandGroup key={kind} heading={onlyKind ? undefined : i18n._(ENTITY_KIND_LABELS[kind])}>
          {items.map((item) => (
            <CommandItem
              key={contextItemEntityId(item)}
              value={contextItemEntityId(item)}
              disabled={disabled}
              onSelect={() => onSelect(item)}
            >
              <ContextItemRow item={item} />
            </CommandItem>
          ))}
        </CommandGroup>
      ))}
      <LoadMoreItems searches={kinds.map((kind) => searches[kind])} disabled={disabled} />
    </SearchCommand>
  )
}

interface ItemSearch extends Omit<PagedList<unknown>, 'items'> {
  items: ContextItem[]
  /** The first page hasn't arrived. */
  loading: boolean
  retry: () => void
}

/** One search for each kind; those that aren't asked for don't run. */
function useItemSearches(
  workspaceId: Id,
  kinds: readonly LinkableEntityKind[],
  text: string,
): Record<LinkableEntityKind, ItemSearch> {
  const request = { path: { workspace_id: workspaceId }, query: { page_size: PAGE_SIZE, q: text || undefined } }
  const settings = (kind: LinkableEntityKind) => ({ enabled: kinds.includes(kind) })
  return {
    recording: toItemSearch('recording', useApiPages('searchRecordings', request, settings('recording'))),
    contact: toItemSearch('contact', useApiPages('searchContacts', request, settings('contact'))),
    company: toItemSearch('company', useApiPages('searchCompanies', request, settings('company'))),
    file: toItemSearch('file', useApiPages('searchFiles', request, settings('file'))),
  }
}

type DataOf<Kind> = Extract<EntityItem, { type: Kind }>['data']
type Pages<Item extends { id: Id }> = Parameters<typeof readPagedList<SearchHit<Item>>>[0] & {
  refetch: () => Promise<unknown>
}

function toItemSearch<Kind extends LinkableEntityKind>(kind: Kind, pages: Pages<DataOf<Kind>>): ItemSearch {
  const { items, ...list } = readPagedList<SearchHit<DataOf<Kind>>>(pages)
  return {
    ...list,
    items: (items ?? []).map((hit) => ({
      type: 'entity',
      data: { item: { type: kind, data: hit.item } as EntityItem },
    })),
    loading: !items && !list.error,
    retry: () => void pages.refetch(),
  }
}

function SearchStatus({ searches }: { searches: ItemSearch[] }) {
  const { t } = useLingui()
  const failed = searches.find(({ error }) => error)
  if (failed) {
    return (
      <ErrorState
        title={t`Couldn't load resources`}
        description={errorMessage(t, failed.error)}
        action={
          <Button variant="outline" size="sm" onClick={failed.retry}>
            <Trans>Try again</Trans>
          </Button>
        }
      />
    )
  }
  if (searches.some(({ loading }) => loading)) {
    return (
      <Row justify="center" paddingBlock="lg">
        <Spinner />
      </Row>
    )
  }
  if (searches.some(({ hasMore }) => hasMore)) return null
  return (
    <CommandEmpty>
      <Trans>No results found</Trans>
    </CommandEmpty>
  )
}

function LoadMoreItems({ searches, disabled }: { searches: ItemSearch[]; disabled: boolean }) {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  if (!searches.some(({ hasMore }) => hasMore)) return null
  const loadMore = async () => {
    const errors = await Promise.all(searches.map((search) => search.loadMore()))
    const error = errors.find(Boolean)
    if (error) showFailure(t`Couldn't load resources`, error)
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
