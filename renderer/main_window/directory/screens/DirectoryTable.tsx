import type { ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { Table, TableBody, TableHeader, TableRow } from '~/ui/table/Table.tsx'
import { TableColumnHeader } from '~/ui/table/TableCell.tsx'
import { UnseenText } from '~/ui/text/UnseenText.tsx'
import { spacing } from '~/ui/tokens.stylex'
import type { DirectorySortKey } from '../directoryLabels.ts'
import type { DirectorySort } from './useDirectoryListState.ts'

export interface DirectoryColumn {
  label: string
  sortKey?: DirectorySortKey
}

export interface DirectoryTableProps {
  label: string
  /** All but the one for the actions, which has no title. */
  columns: DirectoryColumn[]
  /** The grid template of all columns. */
  template: string
  /** In px; a narrower window scrolls sideways. */
  minWidth: number
  sort?: DirectorySort
  /** Without it no column sorts. */
  onSortChange?: (sort: DirectorySort) => void
  /** The rows. */
  children: ReactNode
}

/** The table of all contacts, and that of all companies. */
export function DirectoryTable(props: DirectoryTableProps) {
  const { label, columns, template, minWidth, sort, onSortChange, children } = props
  const { t } = useLingui()
  const sorting = (key: DirectorySortKey | undefined) => {
    if (!key || !onSortChange) return {}
    const sorted = sort?.sort_by === key ? sort.sort_direction : null
    return {
      sortable: true,
      sorted,
      onSort: () => onSortChange({ sort_by: key, sort_direction: sorted === 'asc' ? 'desc' : 'asc' }),
    }
  }
  return (
    <div {...stylex.props(styles.room(minWidth))}>
      <Table columns={template} aria-label={label}>
        <TableHeader>
          <TableRow header>
            {columns.map((column) => (
              <TableColumnHeader key={column.label} {...sorting(column.sortKey)}>
                {column.label}
              </TableColumnHeader>
            ))}
            <TableColumnHeader>
              <UnseenText>{t`Actions`}</UnseenText>
            </TableColumnHeader>
          </TableRow>
        </TableHeader>
        <TableBody long>{children}</TableBody>
      </Table>
    </div>
  )
}

const styles = stylex.create({
  // The page scrolls sideways too, so that its scrollbar is in reach wherever the table ends.
  room: (minWidth: number) => ({
    boxSizing: 'content-box',
    minWidth,
    paddingInline: spacing.xl,
    paddingBlock: spacing.md,
  }),
})
