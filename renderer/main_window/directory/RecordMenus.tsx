/*
 * Builds the action menus of contacts and companies, as a button and as a context menu. The
 * exported components pair a record with its RecordKind, which holds what differs, and the generic
 * ones below do the rest. Both ways in end at RecordActions, which gets a render function for the
 * menu, fills it with items and mounts the edit, share and delete dialogs beside it. Which dialog
 * is open is state from useRecordActions.
 */
import type { ReactElement, ReactNode } from 'react'
import type { MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import { useLingui } from '@lingui/react/macro'
import type { Company, Contact } from '~/api/index.ts'
import { ActionContextMenu, ActionMenu, type RenderMenu } from '~/ui/menu/ActionMenu.tsx'
import { companyPathOf, contactPathOf } from '../core/links.ts'
import { ShareEntityDialog } from '../entities/sharing/ShareEntityDialog.tsx'
import { DeleteCompanyDialog, DeleteContactDialog } from './dialogs/DeleteRecordDialogs.tsx'
import { EditCompanyDialog } from './dialogs/EditCompanyDialog.tsx'
import { EditContactDialog } from './dialogs/EditContactDialog.tsx'
import { useRecordActions, withExtraItems, type DirectoryActionItem } from './recordActions.ts'

interface ActionsProps {
  /** What the list that the record stands in adds. */
  extraItems?: DirectoryActionItem[]
  /**
   * Reaches the delete dialog and nothing else here.
   */
  onDeleted?: () => void
}

interface MenuProps extends ActionsProps {
  /** Beside the name of the record's own page. */
  pageName?: string
}

/**
 * There is no pageName here: the context menu takes its trigger from the child and gets no label.
 */
interface ContextMenuProps extends ActionsProps {
  /** The row. It has to pass its event handlers on to its element. */
  children: ReactElement
}

/**
 * The dialogs are controlled: they are told whether they are open and report changes back.
 */
interface DialogState {
  open: boolean
  onOpenChange: (open: boolean) => void
}

/** How the menus of contacts and those of companies differ. */
interface RecordKind<Item extends Contact | Company> {
  /**
   * A descriptor, not finished text, because the kinds are built once at module level. It is
   * translated during render, so it follows the active language.
   */
  menuLabel: MessageDescriptor
  pathOf: (record: Item) => string
  /**
   * Edit and delete are render functions since the dialogs take the record under different prop
   * names, contact or company.
   */
  renderEdit: (record: Item, dialog: DialogState) => ReactNode
  renderDelete: (record: Item, dialog: DialogState & Pick<ActionsProps, 'onDeleted'>) => ReactNode
}

/**
 * Kept outside the components, so the same object serves all contact menus and renders.
 */
const CONTACT: RecordKind<Contact> = {
  menuLabel: msg`Contact actions`,
  pathOf: contactPathOf,
  renderEdit: (contact, dialog) => <EditContactDialog contact={contact} {...dialog} />,
  renderDelete: (contact, dialog) => <DeleteContactDialog contact={contact} {...dialog} />,
}

/**
 * Has to offer the same four members as CONTACT, as the generic code below reads nothing else to
 * tell the kinds apart.
 */
const COMPANY: RecordKind<Company> = {
  menuLabel: msg`Company actions`,
  pathOf: companyPathOf,
  renderEdit: (company, dialog) => <EditCompanyDialog company={company} {...dialog} />,
  renderDelete: (company, dialog) => <DeleteCompanyDialog company={company} {...dialog} />,
}

export const ContactActionsMenu = ({ contact, ...menu }: MenuProps & { contact: Contact }) => (
  <RecordMenu kind={CONTACT} record={contact} {...menu} />
)
export const CompanyActionsMenu = ({ company, ...menu }: MenuProps & { company: Company }) => (
  <RecordMenu kind={COMPANY} record={company} {...menu} />
)

/** Opens the contact's actions at the pointer. */
export const ContactContextMenu = ({ contact, ...menu }: ContextMenuProps & { contact: Contact }) => (
  <RecordContextMenu kind={CONTACT} record={contact} {...menu} />
)
/** Opens the company's actions at the pointer. */
export const CompanyContextMenu = ({ company, ...menu }: ContextMenuProps & { company: Company }) => (
  <RecordContextMenu kind={COMPANY} record={company} {...menu} />
)

interface RecordProps<Item extends Contact | Company> {
  kind: RecordKind<Item>
  record: Item
}

function RecordMenu<Item extends Contact | Company>({ pageName, ...actions }: RecordProps<Item> & MenuProps) {
  const { t } = useLingui()
  // Without a pageName the menu gets a label such as "Contact actions"; with one it gets that name
  // instead. The test is against undefined, so an empty string still counts as a name.
  const label = pageName === undefined ? { label: t(actions.kind.menuLabel) } : { name: pageName }
  return <ActionMenu {...label} actions={(menu) => <RecordActions {...actions} menu={menu} />} />
}

const RecordContextMenu = <Item extends Contact | Company>({
  children,
  ...actions
}: RecordProps<Item> & ContextMenuProps) => (
  <ActionContextMenu actions={(menu) => <RecordActions {...actions} menu={menu} />}>{children}</ActionContextMenu>
)

/**
 * A component of its own, so that its hook runs where ActionMenu or ActionContextMenu renders the
 * actions. The dialogs are siblings of what `menu` returns, not part of it, and all three are
 * rendered with their open flag whether or not they show.
 */
function RecordActions<Item extends Contact | Company>({
  kind,
  record,
  extraItems,
  onDeleted,
  menu,
}: RecordProps<Item> & ActionsProps & { menu: RenderMenu }) {
  // Made once, so the menu items and the share dialog work with the same link.
  const link = kind.pathOf(record)
  const actions = useRecordActions(record, link)
  return (
    <>
      {menu(withExtraItems(actions.items, extraItems))}
      {kind.renderEdit(record, { open: actions.editDialogOpen, onOpenChange: actions.setEditDialogOpen })}
      <ShareEntityDialog
        entity={record}
        name={record.name}
        link={link}
        open={actions.shareDialogOpen}
        onOpenChange={actions.setShareDialogOpen}
      />
      {kind.renderDelete(record, {
        open: actions.deleteDialogOpen,
        onOpenChange: actions.setDeleteDialogOpen,
        onDeleted,
      })}
    </>
  )
}
