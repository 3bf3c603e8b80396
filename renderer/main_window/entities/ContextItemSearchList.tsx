/*
 * Searches up to four kinds of entity with one text and shows the hits as a grouped list. The text
 * from `usePickerSearch` goes to `useItemSearches`, which keeps a paged query for each kind and
 * wraps its hits as `ContextItem`s. The component then drops excluded items, forms the groups and
 * leaves the drawing to `GroupedSearchList`.
 */
import { useLingui } from '@lingui/react/macro'
import type { ContextItem, EntityItem, Id } from '~/api/index.ts'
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
import { GroupedSearchList, toKindSearch, type KindSearch } from './GroupedSearchList.tsx'

/**
 * Counts for each kind separately: with all four searched, the first pages bring up to 4 × 20 = 80
 * items.
 */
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
  // Set only when exactly one kind is asked for. The group then has no heading, and the search
  // placeholder names the kind instead.
  const [onlyKind] = kinds.length === 1 ? kinds : []
  // Filtering the full list, rather than mapping `kinds`, keeps the groups in the same order
  // whatever order the caller gives. Excluded items go before empty groups do, so a kind whose
  // hits are all excluded leaves no bare heading.
  const groups = LINKABLE_ENTITY_KINDS.filter((kind) => kinds.includes(kind))
    .map((kind) => ({
      key: kind,
      heading: onlyKind ? undefined : i18n._(ENTITY_KIND_LABELS[kind]),
      items: searches[kind].items.filter((item) => !excludedIds.includes(contextItemEntityId(item))),
    }))
    .filter(({ items }) => items.length > 0)

  return (
    <GroupedSearchList
      {...{ search, groups, onSelect, disabled, fixedHeight }}
      searches={kinds.map((kind) => searches[kind])}
      idOf={contextItemEntityId}
      renderItem={(item) => <ContextItemRow item={item} />}
      label={t`Search items`}
      placeholder={onlyKind ? i18n._(SEARCH_ENTITY_LABELS[onlyKind]) : t`Search items`}
      errorTitle={t`Couldn't load resources`}
      emptyText={t`No results found`}
    />
  )
}

/** One search for each kind; those that aren't asked for don't run. */
function useItemSearches(
  workspaceId: Id,
  kinds: readonly LinkableEntityKind[],
  text: string,
): Record<LinkableEntityKind, KindSearch<ContextItem>> {
  // An empty text becomes undefined, so `q` never holds an empty string.
  const request = { path: { workspace_id: workspaceId }, query: { page_size: PAGE_SIZE, q: text || undefined } }
  const settings = (kind: LinkableEntityKind) => ({ enabled: kinds.includes(kind) })
  const toItem = (item: EntityItem): ContextItem => ({ type: 'entity', data: { item } })
  // Four fixed calls instead of a loop over `kinds`: React needs the same hooks in the same order
  // at every render, also when `kinds` changes.
  const recordings = useApiPages('searchRecordings', request, settings('recording'))
  const contacts = useApiPages('searchContacts', request, settings('contact'))
  const companies = useApiPages('searchCompanies', request, settings('company'))
  const files = useApiPages('searchFiles', request, settings('file'))
  return {
    recording: toKindSearch(recordings, (data) => toItem({ type: 'recording', data })),
    contact: toKindSearch(contacts, (data) => toItem({ type: 'contact', data })),
    company: toKindSearch(companies, (data) => toItem({ type: 'company', data })),
    file: toKindSearch(files, (data) => toItem({ type: 'file', data })),
  }
}
