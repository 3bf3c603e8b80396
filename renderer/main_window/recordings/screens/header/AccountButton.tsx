/*
 * Shows the company and contacts linked to a recording as a compact line in its header. Those who
 * may update the recording get it as a button that opens a panel for editing the links; others see
 * plain text, or nothing if there are no links. Both kinds come from the same entity links, read
 * once per kind and filtered, and the panel's current view is kept here so that it can be reset.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { BuildingsIcon } from '@phosphor-icons/react/Buildings'
import * as stylex from '@stylexjs/stylex'
import type { Company, Contact, ContextItem, EntityItem, Id, Recording } from '~/api/index.ts'
import { readPagedList } from '~/api/pagedList.ts'
import { AvatarGroup } from '~/ui/avatar/AvatarGroup.tsx'
import { Popover, PopoverContent, PopoverTrigger } from '~/ui/popover/Popover.tsx'
import { CompanyAvatar, ContactAvatar } from '../../../directory/DirectoryAvatar.tsx'
import { contextItemEntityId, contextItemKind, entityLinkToContextItem } from '../../../entities/contextItems.ts'
import { useEntityLinks } from '../../../entities/entityQueries.ts'
import { AccountPanel, type AccountView } from './AccountPanel.tsx'
import { PropertyButton, PropertyDot, PropertyName, PropertyRoom, PropertyText } from './Property.tsx'

/** The contacts whose pictures stand beside the account's name. */
const ACCOUNT_AVATAR_LIMIT = 3

/**
 * `linkedIds` is taken before filtering by kind, so it covers every loaded link, and two calls for
 * the same entity give the same ids. Before anything has loaded, the items default to an empty
 * list.
 */
function useLinkedItemsOfKind(workspaceId: Id, entityId: Id, kind: EntityItem['type']) {
  const query = useEntityLinks(workspaceId, entityId)
  const { items = [] } = readPagedList(query, ({ linked_entity_id }) => linked_entity_id)
  const linked = items.map(entityLinkToContextItem)
  return {
    items: linked.filter((item) => contextItemKind(item) === kind),
    linkedIds: linked.map(contextItemEntityId),
    isPendingFirstLoad: query.isPending,
  }
}

/**
 * The cast checks nothing at run time. It holds only for entity items already filtered to the
 * matching kind, as both callers' lists are.
 */
const recordOf = <Record extends Company | Contact>(item: ContextItem): Record =>
  (item as Extract<ContextItem, { type: 'entity' }>).data.item.data as Record

/** Whom the meeting was about: the linked company and contacts. */
export function AccountButton({ recording }: { recording: Recording }) {
  const { t } = useLingui()
  const { id, workspace_id, capabilities } = recording
  const companies = useLinkedItemsOfKind(workspace_id, id, 'company')
  const contacts = useLinkedItemsOfKind(workspace_id, id, 'contact')
  // Held outside the panel because the popover resets it on opening and closing; a search left
  // halfway doesn't reappear the next time.
  const [view, setView] = useState<AccountView>('overview')
  const canUpdate = capabilities.can_update
  const isEmpty = companies.items.length + contacts.items.length === 0
  // Asking one of the two is enough, as both read the same links. Waiting here keeps "Add account"
  // from showing before the links are known.
  if (companies.isPendingFirstLoad) return <PropertyRoom />
  // Returns before the dot is drawn, so no lone separator is left behind.
  if (!canUpdate && isEmpty) return null

  // Only the first company is summed up in the header; the panel below gets all of them.
  const summary = (
    <AccountSummary
      company={companies.items.map(recordOf<Company>)[0]}
      contacts={contacts.items.map(recordOf<Contact>)}
    />
  )
  return (
    <>
      <PropertyDot />
      {canUpdate ? (
        <Popover onOpenChange={() => setView('overview')}>
          <PopoverTrigger render={<PropertyButton name={isEmpty ? undefined : t`Account`} />}>{summary}</PopoverTrigger>
          <PopoverContent align="start" aria-label={t`Account`} style={styles.popup}>
            <AccountPanel
              recording={recording}
              view={view}
              onViewChange={setView}
              companies={companies.items}
              contacts={contacts.items}
              linkedIds={companies.linkedIds}
            />
          </PopoverContent>
        </Popover>
      ) : (
        <PropertyText>{summary}</PropertyText>
      )}
    </>
  )
}

function AccountSummary({ company, contacts }: { company: Company | undefined; contacts: Contact[] }) {
  const { t } = useLingui()
  // The first contact is split off because it stands in for the account when there is no company.
  const [contact, ...others] = contacts
  if (!company && !contact) {
    return (
      <>
        <BuildingsIcon aria-hidden />
        {t`Add account`}
      </>
    )
  }
  // With a company, every contact goes to the avatars. Without one, the first contact is already
  // named, and only the others follow.
  const rest = company ? contacts : others
  // A company with 5 contacts gives 3 avatars and "+2". With no company, 5 contacts leave 4
  // others, so 3 avatars and "+1". Zero or less shows no number.
  const hidden = rest.length - ACCOUNT_AVATAR_LIMIT
  // The `contact!` below relies on the early return above: with no company, there must be a
  // contact.
  return (
    <>
      {company ? <CompanyAvatar company={company} size="sm" /> : <ContactAvatar contact={contact!} size="sm" />}
      <PropertyName>{company ? company.name : contact!.name}</PropertyName>
      {rest.length > 0 && (
        <AvatarGroup size="sm">
          {rest.slice(0, ACCOUNT_AVATAR_LIMIT).map((each) => (
            <ContactAvatar key={each.id} contact={each} size="sm" />
          ))}
        </AvatarGroup>
      )}
      {hidden > 0 && `+${hidden}`}
    </>
  )
}

const styles = stylex.create({ popup: { width: 320 } })
