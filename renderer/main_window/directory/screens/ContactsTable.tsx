/*
 * Draws contacts as rows of the shared directory table. The table component sets the columns and
 * passes the sort through, and leaves the order of the contacts as given. Each row is memoized and
 * offers the same actions twice, in a context menu around it and in a menu button at its end.
 */
import { memo } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { Contact } from '~/api/index.ts'
import { TableRow } from '~/ui/table/Table.tsx'
import { TableCell, TableCellLink } from '~/ui/table/TableCell.tsx'
import { companyPath, contactPathOf } from '../../core/links.ts'
import { AppLink } from '../../core/navigation/AppLink.tsx'
import { CompanyAvatar, ContactAvatar } from '../DirectoryAvatar.tsx'
import type { DirectoryActionItem } from '../recordActions.ts'
import { ContactActionsMenu, ContactContextMenu } from '../RecordMenus.tsx'
import { ShortDate } from '../ShortDate.tsx'
import { CopyableText } from './CopyableText.tsx'
import { DirectoryTable, type DirectoryTableProps } from './DirectoryTable.tsx'

export interface ContactsTableProps extends Pick<DirectoryTableProps, 'sort' | 'onSortChange'> {
  contacts: readonly Contact[]
  /** Added to the menus of every row. */
  menuExtraItems?: DirectoryActionItem[]
}

export function ContactsTable({ contacts, menuExtraItems, ...sorting }: ContactsTableProps) {
  const { t } = useLingui()
  // The template has seven tracks for six columns, since `DirectoryTable` adds the one for the
  // actions, here the last 40px. A new column needs a track, an entry in `columns` and a cell in
  // the row, all at the same place. The smallest widths add up to 990px, which fits within
  // `minWidth`.
  return (
    <DirectoryTable
      {...sorting}
      label={t`Contacts`}
      template="minmax(200px, 2fr) minmax(150px, 1fr) minmax(140px, 1fr) minmax(180px, 1fr) 150px 130px 40px"
      minWidth={1080}
      columns={[
        { label: t`Name`, sortKey: 'name' },
        { label: t`Company` },
        { label: t`Job title` },
        { label: t`Email` },
        { label: t`Phone` },
        { label: t`Updated`, sortKey: 'updated_at' },
      ]}
    >
      {contacts.map((contact) => (
        <ContactTableRow key={contact.id} {...{ contact, menuExtraItems }} />
      ))}
    </DirectoryTable>
  )
}

interface ContactTableRowProps extends Pick<ContactsTableProps, 'menuExtraItems'> {
  contact: Contact
}

/**
 * `memo` compares the props by identity, so a caller should keep `menuExtraItems` the same array
 * between renders; a new one renders every row again.
 */
const ContactTableRow = memo(function ContactTableRow({ contact, menuExtraItems }: ContactTableRowProps) {
  // Without a company the cell is still drawn, only empty, or the cells after it would move one
  // column to the left.
  const { company } = contact
  // Shared by both menus, so that they can't come to offer different actions.
  const menu = { contact, extraItems: menuExtraItems }
  return (
    <ContactContextMenu {...menu}>
      <TableRow>
        <TableCell>
          <TableCellLink render={<AppLink href={contactPathOf(contact)} />}>
            <ContactAvatar contact={contact} size="md" />
            {contact.name}
          </TableCellLink>
        </TableCell>
        <TableCell>
          {company && (
            <TableCellLink render={<AppLink href={companyPath(contact.workspace.url_key, company.id)} />}>
              <CompanyAvatar company={company} size="sm" />
              {company.name}
            </TableCellLink>
          )}
        </TableCell>
        <TableCell>{contact.job_title}</TableCell>
        <TableCell>
          <CopyableText value={contact.email} />
        </TableCell>
        <TableCell>
          <CopyableText value={contact.phone} />
        </TableCell>
        <TableCell>
          <ShortDate at={contact.entity.updated_at} />
        </TableCell>
        <TableCell align="end">
          <ContactActionsMenu {...menu} />
        </TableCell>
      </TableRow>
    </ContactContextMenu>
  )
})
