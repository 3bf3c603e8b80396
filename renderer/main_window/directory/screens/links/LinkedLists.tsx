/*
 * Shows the recordings, contacts or companies that are linked with an entity, in three lists built
 * on one shared frame. Each exported list asks for the items whose `linked_entity_id` is the
 * entity, and passes the paged result on with its own texts, icon and way to draw a row.
 * `LinkedList` leaves loading, failure and emptiness to `PagedListView`, and adds the action that
 * removes a link to the rows if the user may update the entity.
 */
import { Fragment, type ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import { BuildingsIcon } from '@phosphor-icons/react/Buildings'
import { LinkBreakIcon } from '@phosphor-icons/react/LinkBreak'
import { UsersThreeIcon } from '@phosphor-icons/react/UsersThree'
import type { Id } from '~/api/index.ts'
import type { IconGlyph } from '~/ui/icon.ts'
import { ItemGroup } from '~/ui/item/ItemGroup.tsx'
import type { MenuAction } from '~/ui/menu/MenuActions.tsx'
import { EmptyState } from '~/ui/state/EmptyState.tsx'
import { PagedListView, type PagedListViewProps } from '../../../core/page/PagedListView.tsx'
import { usePagedList } from '../../../core/page/usePagedList.ts'
import { useCompanies } from '../../companyHooks.ts'
import { useContacts } from '../../contactHooks.ts'
import { CompanyRow, ContactRow } from '../../DirectoryRows.tsx'
import { RecordingListItem } from '../../../recordings/RecordingListItem.tsx'
import { useRecordingsQuery } from '../../../recordings/recordingQueries.ts'
import { ACCESSORY_KIND_ICONS } from '../../../entities/AccessoryGlyph.tsx'
import { useEntityLinkActions } from '../../../entities/useEntityLinkActions.ts'

export interface LinkedListProps {
  workspaceId: Id
  entityId: Id
  /** Whether links can be removed. */
  canUpdate: boolean
}

/**
 * Contacts and companies share this order, while recordings go by their start time. `as const`
 * keeps the values as literals instead of widening them to `string`.
 */
const BY_NAME = { sort_by: 'name', sort_direction: 'asc' } as const

/** The recordings linked with an entity, the latest first. */
export function LinkedRecordingsList(props: LinkedListProps) {
  const { t } = useLingui()
  const errorTitle = t`Couldn't load recordings`
  const query = useRecordingsQuery(props.workspaceId, {
    linked_entity_id: props.entityId,
    sort_by: 'start_time',
    sort_direction: 'desc',
  })
  return (
    <LinkedList
      {...props}
      list={usePagedList(errorTitle, query)}
      loadingLabel={t`Loading recordings`}
      errorTitle={errorTitle}
      emptyTitle={t`No recordings`}
      emptyDescription={t`Link a recording to see it here.`}
      EmptyIcon={ACCESSORY_KIND_ICONS.recording}
      renderRow={(recording, menuExtraItems) => <RecordingListItem {...{ recording, menuExtraItems }} />}
    />
  )
}

/**
 * Each row gets the role `listitem` from here, as it stands in an `ItemGroup` and not in a table.
 */
export function LinkedContactsList(props: LinkedListProps) {
  const { t } = useLingui()
  const errorTitle = t`Couldn't load contacts`
  const query = useContacts(props.workspaceId, { linked_entity_id: props.entityId, ...BY_NAME })
  return (
    <LinkedList
      {...props}
      list={usePagedList(errorTitle, query)}
      loadingLabel={t`Loading contacts`}
      errorTitle={errorTitle}
      emptyTitle={t`No contacts`}
      emptyDescription={t`Link a contact to see it here.`}
      EmptyIcon={UsersThreeIcon}
      renderRow={(contact, menuExtraItems) => <ContactRow role="listitem" compact {...{ contact, menuExtraItems }} />}
    />
  )
}

export function LinkedCompaniesList(props: LinkedListProps) {
  const { t } = useLingui()
  const errorTitle = t`Couldn't load companies`
  const query = useCompanies(props.workspaceId, { linked_entity_id: props.entityId, ...BY_NAME })
  return (
    <LinkedList
      {...props}
      list={usePagedList(errorTitle, query)}
      loadingLabel={t`Loading companies`}
      errorTitle={errorTitle}
      emptyTitle={t`No companies`}
      emptyDescription={t`Link a company to see it here.`}
      EmptyIcon={BuildingsIcon}
      renderRow={(company, menuExtraItems) => <CompanyRow role="listitem" compact {...{ company, menuExtraItems }} />}
    />
  )
}

/**
 * `empty` and `children` are left out because `LinkedList` makes them itself, from the three
 * empty-state props and from `renderRow`.
 */
interface LinkedListContent<Item> extends Omit<PagedListViewProps<Item>, 'empty' | 'children'> {
  emptyTitle: string
  emptyDescription: string
  EmptyIcon: IconGlyph
  /** `menuExtraItems` belong into the menus of the row. */
  renderRow: (item: Item, menuExtraItems: MenuAction[]) => ReactNode
}

/**
 * Items need nothing but an `id`. It is the key of the row and also what `unlink` is called with.
 */
function LinkedList<Item extends { id: Id }>(props: LinkedListProps & LinkedListContent<Item>) {
  const { workspaceId, entityId, canUpdate, list, loadingLabel, errorTitle, renderRow } = props
  const { t } = useLingui()
  const { unlink } = useEntityLinkActions(workspaceId, entityId)
  // Makes the menu action for one row. `LinkedList` hands it to `renderRow`, and the row component
  // decides where in its menu it appears. Without `canUpdate` the row gets an empty array, so it
  // needs no case of its own for readers.
  const unlinkItem = (id: Id): MenuAction => ({
    key: 'unlink',
    label: t`Remove link`,
    Icon: LinkBreakIcon,
    // Takes the id of the linked item, not one of the link. The promise is dropped, so nothing
    // here reacts to its outcome.
    onClick: () => void unlink(id),
  })
  return (
    <PagedListView
      {...{ list, loadingLabel, errorTitle }}
      empty={
        <EmptyState title={props.emptyTitle} description={props.emptyDescription} media={{ Icon: props.EmptyIcon }} />
      }
    >
      {(items) => (
        <ItemGroup>
          {items.map((item) => (
            <Fragment key={item.id}>{renderRow(item, canUpdate ? [unlinkItem(item.id)] : [])}</Fragment>
          ))}
        </ItemGroup>
      )}
    </PagedListView>
  )
}
