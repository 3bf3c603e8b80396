import { memo } from 'react'
import { Trans, useLingui } from '@lingui/react/macro'
import type { DriveItem, Id } from '~/api/index.ts'
import { Table, TableBody, TableHeader, TableRow } from '~/ui/table/Table.tsx'
import { TableColumnHeader } from '~/ui/table/TableCell.tsx'
import { UnseenText } from '~/ui/text/UnseenText.tsx'
import { DriveItemRow } from './DriveItemRow.tsx'
import type { DriveSort } from './driveItems.ts'
import type { DriveActions } from './useDriveNavigation.ts'

export interface DriveListProps extends Pick<DriveActions, 'openContainer' | 'selectFile'> {
  items: readonly DriveItem[]
  selectedFileId: Id | null
}

interface DriveTableProps extends DriveListProps, Pick<DriveActions, 'changeSort'> {
  sort: DriveSort
}

const DIRECTIONS = { 'name-asc': 'asc', 'name-desc': 'desc', relevance: null } as const

/** Not drawn again while the user types a search. */
export const DriveTable = memo(function DriveTable({ items, sort, changeSort, ...list }: DriveTableProps) {
  const { t } = useLingui()
  const { selectedFileId, selectFile, openContainer } = list
  return (
    <Table columns="minmax(0, 1fr) min(25%, 8rem) 2rem" aria-label={t`Files and folders`}>
      <TableHeader>
        <TableRow header>
          <TableColumnHeader
            sortable
            sorted={DIRECTIONS[sort]}
            onSort={() => changeSort(sort === 'name-asc' ? 'name-desc' : 'name-asc')}
          >
            <Trans>Name</Trans>
          </TableColumnHeader>
          <TableColumnHeader>
            <Trans>Type</Trans>
          </TableColumnHeader>
          <TableColumnHeader>
            <UnseenText>{t`File actions`}</UnseenText>
          </TableColumnHeader>
        </TableRow>
      </TableHeader>
      <TableBody long>
        {items.map((item) => (
          <DriveItemRow
            key={item.id}
            item={item}
            selected={item.id === selectedFileId}
            onSelect={selectFile}
            onOpen={openContainer}
          />
        ))}
      </TableBody>
    </Table>
  )
})
