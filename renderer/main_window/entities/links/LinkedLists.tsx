/*
 * Shows the recordings, contacts and companies linked with an entity as three lists of the same
 * build. Each list runs its directory or recordings query filtered by linked_entity_id, passes it
 * through usePagedList, and gives LinkedListState its wording, its icon and a function that draws
 * one row. LinkedListState adds the empty state and the group around the rows. The menu entry that
 * removes a link comes from useUnlinkMenuItems and is handed to the rows as an extra item.
 */
import type { ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import { BuildingsIcon } from '@phosphor-icons/react/Buildings'
import { LinkBreakIcon } from '@phosphor-icons/react/LinkBreak'
import { UsersThreeIcon } from '@phosphor-icons/react/UsersThree'
import type { Id } from '~/api/index.ts'
import type { IconGlyph } from '~/ui/icon.ts'
import { ItemGroup } from '~/ui/item/ItemGroup.tsx'
import type { MenuAction } from '~/ui/menu/MenuActions.tsx'
import { EmptyState } from '~/ui/state/EmptyState.tsx'
import { PagedListView, type PagedListViewProps } from '../../core/page/PagedListView.tsx'
import { usePagedList } from '../../core/page/usePagedList.ts'
import { useCompanies } from '../../directory/companyHooks.ts'
import { useContacts } from '../../directory/contactHooks.ts'
import { CompanyRow, ContactRow } from '../../directory/DirectoryRows.tsx'
import { RecordingListItem } from '../../recordings/RecordingListItem.tsx'
import { useRecordingsQuery } from '../../recordings/recordingQueries.ts'
import { ACCESSORY_KIND_ICONS } from '../AccessoryGlyph.tsx'
import { useEntityLinkActions } from './useEntityLinkActions.ts'

export interface LinkedListProps {
  workspaceId: Id
  entityId: Id
  /** Whether links can be removed. */
  canUpdate: boolean
}

/**
 * Order for contacts and companies. Recordings are sorted by start_time instead.
 */
const BY_NAME = { sort_by: 'name', sort_direction: 'asc' } as const

/** The recordings linked with an entity, the latest first. */
export function LinkedRecordingsList({ workspaceId, entityId, canUpdate }: LinkedListProps) {
  const { t } = useLingui()
  // The hook runs once for the list and gives a plain function, which the rows may call as often
  // as there are items.
  const unlinkItems = useUnlinkMenuItems(workspaceId, entityId, canUpdate)
  const query = useRecordingsQuery(workspaceId, {
    linked_entity_id: entityId,
    sort_by: 'start_time',
    sort_direction: 'desc',
  })
  // Goes both to usePagedList and to the view, so the two name a failure in the same words.
  const errorTitle = t`Couldn't load recordings`
  return (
    <LinkedListState
      list={usePagedList(errorTitle, query)}
      loadingLabel={t`Loading recordings`}
      errorTitle={errorTitle}
      emptyTitle={t`No recordings`}
      emptyDescription={t`Link a recording to see it here.`}
      EmptyIcon={ACCESSORY_KIND_ICONS.recording}
    >
      {(recording) => (
        <RecordingListItem key={recording.id} recording={recording} menuExtraItems={unlinkItems(recording.id)} />
      )}
    </LinkedListState>
  )
}

export function LinkedContactsList({ workspaceId, entityId, canUpdate }: LinkedListProps) {
  const { t } = useLingui()
  const unlinkItems = useUnlinkMenuItems(workspaceId, entityId, canUpdate)
  const errorTitle = t`Couldn't load contacts`
  // The hooks inside the list prop run on every render, as nothing here returns early. They must
  // not be moved behind a condition.
  return (
    <LinkedListState
      list={usePagedList(errorTitle, useContacts(workspaceId, { linked_entity_id: entityId, ...BY_NAME }))}
      loadingLabel={t`Loading contacts`}
      errorTitle={errorTitle}
      emptyTitle={t`No contacts`}
      emptyDescription={t`Link a contact to see it here.`}
      EmptyIcon={UsersThreeIcon}
    >
      {(contact) => (
        <ContactRow
          key={contact.id}
          role="listitem"
          compact
          contact={contact}
          menuExtraItems={unlinkItems(contact.id)}
        />
      )}
    </LinkedListState>
  )
}

export function LinkedCompaniesList({ workspaceId, entityId, canUpdate }: LinkedListProps) {
  const { t } = useLingui()
  const unlinkItems = useUnlinkMenuItems(workspaceId, entityId, canUpdate)
  const errorTitle = t`Couldn't load companies`
  // The row needs its key here, because LinkedListState maps over the items with this very
  // function and adds none.
  return (
    <LinkedListState
      list={usePagedList(errorTitle, useCompanies(workspaceId, { linked_entity_id: entityId, ...BY_NAME }))}
      loadingLabel={t`Loading companies`}
      errorTitle={errorTitle}
      emptyTitle={t`No companies`}
      emptyDescription={t`Link a company to see it here.`}
      EmptyIcon={BuildingsIcon}
    >
      {(company) => (
        <CompanyRow
          key={company.id}
          role="listitem"
          compact
          company={company}
          menuExtraItems={unlinkItems(company.id)}
        />
      )}
    </LinkedListState>
  )
}

/**
 * Takes out the two props that LinkedListState fills in itself. PagedListView's children get all
 * items at once, whereas these get one item at a time.
 */
interface LinkedListStateProps<Item> extends Omit<PagedListViewProps<Item>, 'empty' | 'children'> {
  emptyTitle: string
  emptyDescription: string
  EmptyIcon: IconGlyph
  /** One row. */
  children: (item: Item) => ReactNode
}

/**
 * The comma in the type parameter is needed in a .tsx file, where a bare <Item> would be read as
 * the start of an element.
 */
const LinkedListState = <Item,>({
  emptyTitle,
  emptyDescription,
  EmptyIcon,
  children,
  ...view
}: LinkedListStateProps<Item>) => (
  <PagedListView
    {...view}
    empty={<EmptyState title={emptyTitle} description={emptyDescription} media={{ Icon: EmptyIcon }} />}
  >
    {(items) => <ItemGroup>{items.map(children)}</ItemGroup>}
  </PagedListView>
)

/** Gives what the row of a linked item adds to its menus. */
function useUnlinkMenuItems(workspaceId: Id, entityId: Id, canUpdate: boolean): (linkedId: Id) => MenuAction[] {
  const { t } = useLingui()
  // Bound to the entity whose page lists the links, so a row has to pass only the id of the other
  // end.
  const { unlink } = useEntityLinkActions(workspaceId, entityId)
  // Without the right to update, the answer is an empty array rather than a disabled entry, so the
  // row's menu gains nothing.
  return (linkedId) =>
    canUpdate
      ? [{ key: 'unlink', label: t`Remove link`, Icon: LinkBreakIcon, onClick: () => void unlink(linkedId) }]
      : []
}
