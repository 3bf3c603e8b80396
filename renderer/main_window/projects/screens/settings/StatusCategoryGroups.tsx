/*
 * Lists statuses under their categories and offers to create, edit and delete them. The statuses
 * are grouped once per render, and the fixed category order drives the layout, so a category
 * without statuses still gets a header and a short note. Each create button and each action menu
 * keeps the open state of its own dialogs. The rows follow the capabilities of their status, while
 * creating depends on a single flag for the whole list.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { PencilSimpleIcon } from '@phosphor-icons/react/PencilSimple'
import { PlusIcon } from '@phosphor-icons/react/Plus'
import { TrashIcon } from '@phosphor-icons/react/Trash'
import type { StatusCategory } from '~/api/index.ts'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { Item } from '~/ui/item/Item.tsx'
import { ItemActions } from '~/ui/item/ItemActions.tsx'
import { ItemContent } from '~/ui/item/ItemContent.tsx'
import { ItemDescription } from '~/ui/item/ItemDescription.tsx'
import { ItemMedia } from '~/ui/item/ItemMedia.tsx'
import { ItemTitle } from '~/ui/item/ItemTitle.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { ActionMenu, type RenderMenu } from '~/ui/menu/ActionMenu.tsx'
import type { MenuAction } from '~/ui/menu/MenuActions.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { SettingsItemCategoryHeader } from '../../../core/page/SettingsPage.tsx'
import { StatusCategoryIcon } from '../../../tasks/fields/StatusCategoryIcon.tsx'
import { STATUS_CATEGORY_LABELS } from '../../../tasks/taskLabels.ts'
import { CreateStatusDialog, DeleteStatusDialog, EditStatusDialog } from './StatusDialogs.tsx'
import { groupStatusesByCategory, STATUS_CATEGORIES, type AnyStatus, type StatusPlace } from './statusRequests.ts'

export interface StatusCategoryGroupsProps {
  statuses: readonly AnyStatus[]
  /**
   * Concerns new statuses only; editing and deleting go by the rights of each status.
   */
  canCreate: boolean
  /** Where new ones belong. */
  place: StatusPlace
}

/** The stages that a project or task may go through, in the order of the work. */
export function StatusCategoryGroups({ statuses, canCreate, place }: StatusCategoryGroupsProps) {
  const { t } = useLingui()
  // Every category needs an array here, even an empty one, because the length is read below
  // without a check.
  const groups = groupStatusesByCategory(statuses)
  return (
    <Column gap="xl">
      {STATUS_CATEGORIES.map((category) => (
        <Column key={category} gap="xs">
          <SettingsItemCategoryHeader
            title={t(STATUS_CATEGORY_LABELS[category])}
            trailing={canCreate && <CreateStatusButton category={category} place={place} />}
          />
          {groups[category].length > 0 ? (
            <Column role="list" gap="sm">
              {groups[category].map((status) => (
                <StatusRow key={status.id} status={status} />
              ))}
            </Column>
          ) : (
            <Text variant="body3" color="textTertiary">
              {t`No statuses`}
            </Text>
          )}
        </Column>
      ))}
    </Column>
  )
}

function CreateStatusButton({ category, place }: { category: StatusCategory; place: StatusPlace }) {
  const { t } = useLingui()
  // Each category has its own button and dialog, so opening one leaves the others closed.
  const [open, setOpen] = useState(false)
  // Put in a variable first so that the translated message gets a named placeholder.
  const categoryLabel = t(STATUS_CATEGORY_LABELS[category])
  return (
    <>
      <IconButton Icon={PlusIcon} label={t`Create status in ${categoryLabel}`} onClick={() => setOpen(true)} />
      <CreateStatusDialog open={open} onOpenChange={setOpen} category={category} place={place} />
    </>
  )
}

function StatusRow({ status }: { status: AnyStatus }) {
  const { t } = useLingui()
  const { name, capabilities } = status
  // With neither right the row has no menu at all, so an empty one is never offered.
  const { can_update, can_delete } = capabilities
  return (
    <Item variant="card" data-entry>
      <ItemMedia>
        <StatusCategoryIcon category={status.category} size={16} />
      </ItemMedia>
      <ItemContent>
        <ItemTitle>{name}</ItemTitle>
        {status.description && <ItemDescription>{status.description}</ItemDescription>}
      </ItemContent>
      {(can_update || can_delete) && (
        <ItemActions>
          <ActionMenu
            label={t`Actions for ${name}`}
            actions={(menu) => <StatusActions status={status} menu={menu} />}
          />
        </ItemActions>
      )}
    </Item>
  )
}

/**
 * Supplies the entries to the menu through its render function and renders the dialogs next to it.
 * The dialogs are thus not children of a menu entry, and their open state is held here.
 */
function StatusActions({ status, menu }: { status: AnyStatus; menu: RenderMenu }) {
  const { t } = useLingui()
  const [editing, setEditing] = useState(false)
  const [deleting, setDeleting] = useState(false)
  const { can_update, can_delete } = status.capabilities
  // Rebuilt on each render from the two rights, which are independent: a status that may be
  // updated but not deleted gets only the edit entry.
  const actions: MenuAction[] = []
  if (can_update)
    actions.push({ key: 'edit', label: t`Edit status`, Icon: PencilSimpleIcon, onClick: () => setEditing(true) })
  if (can_delete)
    actions.push({
      key: 'delete',
      label: t`Delete status`,
      Icon: TrashIcon,
      variant: 'danger',
      // Only opens the dialog; the click itself deletes nothing.
      onClick: () => setDeleting(true),
    })
  return (
    <>
      {menu(actions)}
      <EditStatusDialog status={status} open={editing} onOpenChange={setEditing} />
      <DeleteStatusDialog status={status} open={deleting} onOpenChange={setDeleting} />
    </>
  )
}
