import type { ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import { LoadMore } from '~/ui/load-more/LoadMore.tsx'
import { LoadErrorState } from '~/ui/state/ErrorState.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import { Table, TableBody, TableEmpty, TableHeader, TableRow } from '~/ui/table/Table.tsx'
import { TableColumnHeader } from '~/ui/table/TableCell.tsx'
import { UnseenText } from '~/ui/text/UnseenText.tsx'
import type { PagedListViewProps } from '../core/page/PagedListView.tsx'

/** Has room for date and time, which are longer when they name another year. */
export const DATE_WIDTH = 'minmax(150px, 175px)'

export interface SettingsTableProps<Item> extends Omit<PagedListViewProps<Item>, 'empty' | 'children'> {
  /** Each column's heading, which is empty above actions, and its width in the grid. */
  columns: readonly { title: string; width: string }[]
  emptyText: string
  /** A `TableRow` with its key. */
  renderRow: (item: Item) => ReactNode
}

/** A paged list of the workspace as a table with its loading, failed and empty states: members, invites, teams. */
export function SettingsTable<Item>(props: SettingsTableProps<Item>) {
  const { list, loadingLabel, errorTitle, columns, emptyText, renderRow } = props
  const { t } = useLingui()
  const { items, error, hasMore, loadingMore, loadMore } = list
  if (!items) {
    return error ? <LoadErrorState title={errorTitle} error={error} /> : <LoadingState label={loadingLabel} />
  }
  return (
    <>
      <Table columns={columns.map(({ width }) => width).join(' ')}>
        <TableHeader>
          <TableRow header>
            {columns.map(({ title }, index) => (
              <TableColumnHeader key={index}>{title || <UnseenText>{t`Actions`}</UnseenText>}</TableColumnHeader>
            ))}
          </TableRow>
        </TableHeader>
        {/* Its rows have no page to open: who presses one selects an address in it. */}
        <TableBody onClick={undefined}>{items.map(renderRow)}</TableBody>
      </Table>
      {items.length === 0 && <TableEmpty>{emptyText}</TableEmpty>}
      <LoadMore hasMore={hasMore} loading={loadingMore} onLoadMore={loadMore} />
    </>
  )
}
