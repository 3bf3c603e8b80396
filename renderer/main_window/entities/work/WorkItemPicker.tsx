/*
 * Searches projects and tasks by text and offers the matches in groups by kind. The text goes to
 * one query per kind; their results are wrapped into a common item type, stripped of the excluded
 * ids and handed to the grouped list together with the queries themselves. The caller can narrow
 * the kinds, which also changes the headings and the placeholder.
 */
import { useLingui } from '@lingui/react/macro'
import type { Id } from '~/api/index.ts'
import { usePickerSearch } from '../../core/page/useRemotePicker.ts'
import { WORK_ITEM_KIND_LABELS, WORK_ITEM_SEARCH_LABELS, type WorkItemKind } from '../../core/vocabulary/labels.ts'
import { useProjectSearchQuery } from '../../projects/projectQueries.ts'
import { useTaskSearchQuery } from '../../tasks/taskQueries.ts'
import { WORK_ITEM_KINDS } from '../contextItems.ts'
import { GroupedSearchList, toKindSearch, type KindSearch } from '../GroupedSearchList.tsx'
import { WorkItemRow } from './WorkItemList.tsx'
import { workItemId, type WorkItem } from './workItems.ts'

/**
 * Counts for each query alone: a search in both kinds asks for up to 20 projects and up to 20
 * tasks.
 */
const PAGE_SIZE = 20

export interface WorkItemPickerProps {
  workspaceId: Id
  /** Never offered. */
  excludedIds: readonly Id[]
  onSelect: (item: WorkItem) => void
  disabled?: boolean
  kinds?: readonly WorkItemKind[]
  /** Keeps its height while results load. */
  fixedHeight?: boolean
}

/** Finds projects and tasks. */
export function WorkItemPicker({
  workspaceId,
  excludedIds,
  onSelect,
  disabled = false,
  kinds = WORK_ITEM_KINDS,
  fixedHeight,
}: WorkItemPickerProps) {
  const { t } = useLingui()
  const search = usePickerSearch()
  const { groups, queries } = useWorkItemSearch(workspaceId, search.query, { kinds, excludedIds })
  // Set only if exactly one kind is searched: ['task'] gives 'task', and the heading is then left
  // out and the placeholder names that kind. With two kinds it is undefined.
  const [onlyKind] = kinds.length === 1 ? kinds : []
  return (
    <GroupedSearchList
      {...{ search, onSelect, disabled, fixedHeight }}
      searches={queries}
      groups={groups.map(({ kind, items }) => ({
        key: kind,
        heading: onlyKind ? undefined : t(WORK_ITEM_KIND_LABELS[kind]),
        items,
      }))}
      idOf={workItemId}
      renderItem={(item) => <WorkItemRow item={item} />}
      placeholder={onlyKind ? t(WORK_ITEM_SEARCH_LABELS[onlyKind]) : t`Search projects and tasks`}
      errorTitle={t`Couldn't load work items`}
      emptyText={t`No matching work items`}
    />
  )
}

interface WorkItemSearchOptions {
  kinds: readonly WorkItemKind[]
  excludedIds: readonly Id[]
}

function useWorkItemSearch(workspaceId: Id, text: string, { kinds, excludedIds }: WorkItemSearchOptions) {
  // An empty field sends no search text at all instead of an empty string.
  const query = { page_size: PAGE_SIZE, q: text || undefined }
  // Both hooks run on every render, as hooks must; `enabled` keeps a kind that wasn't asked for
  // from being fetched.
  const projects = useProjectSearchQuery(workspaceId, query, { enabled: kinds.includes('project') })
  const tasks = useTaskSearchQuery(workspaceId, query, { enabled: kinds.includes('task') })
  const searches: Record<WorkItemKind, KindSearch<WorkItem>> = {
    project: toKindSearch(projects, (data) => ({ type: 'project', data })),
    task: toKindSearch(tasks, (data) => ({ type: 'task', data })),
  }
  // The order is that of WORK_ITEM_KINDS, whatever order `kinds` has. Exclusion comes after
  // fetching, so a page of 20 with 3 excluded items offers 17, and a group with nothing left
  // disappears.
  const groups = WORK_ITEM_KINDS.filter((kind) => kinds.includes(kind))
    .map((kind) => ({ kind, items: searches[kind].items.filter((item) => !excludedIds.includes(workItemId(item))) }))
    .filter(({ items }) => items.length > 0)
  // The queries are returned for each requested kind, even if its group was dropped, so the list
  // still receives the state of a search that has no items.
  return { groups, queries: kinds.map((kind) => searches[kind]) }
}
