/*
 * Draws companies as rows of a sortable table, each with a link to the company, its details and
 * its actions. CompaniesTable sets the columns and passes the sorting through to DirectoryTable;
 * the rows are memoized and take care of their own labels and menus. The order of the companies is
 * the caller's, as nothing is sorted here.
 */
import { memo } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { Company } from '~/api/index.ts'
import { TableRow } from '~/ui/table/Table.tsx'
import { TableCell, TableCellLink } from '~/ui/table/TableCell.tsx'
import { companyPathOf } from '../../core/links.ts'
import { AppLink } from '../../core/navigation/AppLink.tsx'
import { CompanyAvatar } from '../DirectoryAvatar.tsx'
import { EMPLOYEE_RANGE_LABELS, INDUSTRY_LABELS } from '../directoryLabels.ts'
import type { DirectoryActionItem } from '../recordActions.ts'
import { CompanyActionsMenu, CompanyContextMenu } from '../RecordMenus.tsx'
import { ShortDate } from '../ShortDate.tsx'
import { DirectoryTable, type DirectoryTableProps } from './DirectoryTable.tsx'

export interface CompaniesTableProps extends Pick<DirectoryTableProps, 'sort' | 'onSortChange'> {
  companies: readonly Company[]
  /** Added to the menus of every row. */
  menuExtraItems?: DirectoryActionItem[]
}

export function CompaniesTable({ companies, menuExtraItems, ...sorting }: CompaniesTableProps) {
  const { t } = useLingui()
  // The template has six widths for five headings: the last 40px hold the actions button, which
  // has no heading. The cells of a row must keep to the same order. The smallest widths add up to
  // 200 + 160 + 150 + 120 + 130 + 40 = 800, which leaves room within the minimum of 900.
  return (
    <DirectoryTable
      {...sorting}
      label={t`Companies`}
      template="minmax(200px, 2fr) minmax(160px, 1fr) minmax(150px, 1fr) 120px 130px 40px"
      minWidth={900}
      columns={[
        { label: t`Name`, sortKey: 'name' },
        { label: t`Domain` },
        { label: t`Industry` },
        { label: t`Employees` },
        { label: t`Updated`, sortKey: 'updated_at' },
      ]}
    >
      {companies.map((company) => (
        <CompanyTableRow key={company.id} {...{ company, menuExtraItems }} />
      ))}
    </DirectoryTable>
  )
}

interface CompanyTableRowProps extends Pick<CompaniesTableProps, 'menuExtraItems'> {
  company: Company
}

/**
 * A row renders again when its company or menuExtraItems is a different object, so a caller that
 * builds a new array of extra items on each render loses the benefit of memo. Rows are keyed by id
 * and keep their state when the sort changes.
 */
const CompanyTableRow = memo(function CompanyTableRow({ company, menuExtraItems }: CompanyTableRowProps) {
  const { t } = useLingui()
  // Domain, industry and employee range may be missing, and then their cells stay empty. The test
  // before each label also keeps a missing value from being looked up.
  const { name, domain, industry, employee_range } = company
  // Given to both the context menu around the row and the button at its end, so that the two offer
  // the same actions.
  const menu = { company, extraItems: menuExtraItems }
  return (
    <CompanyContextMenu {...menu}>
      <TableRow>
        <TableCell>
          <TableCellLink render={<AppLink href={companyPathOf(company)} />}>
            <CompanyAvatar company={company} size="md" />
            {name}
          </TableCellLink>
        </TableCell>
        <TableCell>{domain}</TableCell>
        <TableCell>{industry && t(INDUSTRY_LABELS[industry])}</TableCell>
        <TableCell>{employee_range && t(EMPLOYEE_RANGE_LABELS[employee_range])}</TableCell>
        <TableCell>
          <ShortDate at={company.entity.updated_at} />
        </TableCell>
        <TableCell align="end">
          <CompanyActionsMenu {...menu} />
        </TableCell>
      </TableRow>
    </CompanyContextMenu>
  )
})
