/*
 * Searches a workspace's tasks and reports the id of the one chosen. The search text goes into a
 * paged query, whose results are unwrapped, passed through the caller's filter and shown as
 * command items. It changes no task itself: the caller acts on the id and can disable the items
 * while it does.
 */
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Id, Task } from '~/api/index.ts'
import { CommandEmpty, CommandItem } from '~/ui/command/Command.tsx'
import { LoadMore } from '~/ui/load-more/LoadMore.tsx'
import { LoadErrorState } from '~/ui/state/ErrorState.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { usePagedList } from '../../core/page/usePagedList.ts'
import { SearchCommand } from '../../core/page/SearchCommand.tsx'
import { usePickerSearch } from '../../core/page/useRemotePicker.ts'
import { StatusCategoryIcon } from '../fields/StatusCategoryIcon.tsx'
import { useTaskSearchQuery } from '../taskQueries.ts'

const PAGE_SIZE = 20

export interface TaskPickerProps {
  workspaceId: Id
  /** Leaves out tasks that can't be chosen. */
  filterTask: (task: Task) => boolean
  disabled?: boolean
  onSelect: (taskId: Id) => void
}

/** Finds a task to link to another. */
export function TaskPicker({ workspaceId, filterTask, disabled = false, onSelect }: TaskPickerProps) {
  const { t } = useLingui()
  const search = usePickerSearch()
  const query = useTaskSearchQuery(workspaceId, { q: search.query, page_size: PAGE_SIZE })
  const { items, error, hasMore, loadingMore, loadMore } = usePagedList(t`Couldn't load tasks`, query)
  // Each result wraps its task in item. The filter runs after paging, so a page can show fewer
  // rows than it brought: of 20 results with two left out, 18 remain, and hasMore still follows
  // the query.
  const tasks = (items ?? []).map(({ item }) => item).filter(filterTask)
  // ids is built from the filtered tasks, so it agrees with the values of the items below in
  // content and order. CommandEmpty is left out until there are items, even if that list is empty,
  // so 'No tasks found' isn't claimed before a first answer.
  return (
    <SearchCommand
      search={search}
      ids={tasks.map(({ id }) => id)}
      loading={query.isPending}
      placeholder={t`Search tasks`}
      fixedHeight
      state={
        <>
          {query.isPending && <LoadingState label={t`Loading tasks`} />}
          {Boolean(error) && <LoadErrorState title={t`Something went wrong`} error={error} />}
          {items && <CommandEmpty>{t`No tasks found`}</CommandEmpty>}
        </>
      }
      more={<LoadMore size="sm" hasMore={hasMore} loading={loadingMore} onLoadMore={loadMore} />}
    >
      {tasks.map(({ id, key, title, status }) => (
        <CommandItem key={id} value={id} disabled={disabled} onSelect={() => onSelect(id)}>
          <StatusCategoryIcon category={status.category} />
          <Text variant="body3" color="textTertiary" style={styles.key}>
            {key}
          </Text>
          <Text color="textPrimary" truncate>
            {title}
          </Text>
        </CommandItem>
      ))}
    </SearchCommand>
  )
}

const styles = stylex.create({ key: { flexShrink: 0 } })
