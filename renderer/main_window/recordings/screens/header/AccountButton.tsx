import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { BuildingsIcon } from '@phosphor-icons/react/Buildings'
import { PlusIcon } from '@phosphor-icons/react/Plus'
import * as stylex from '@stylexjs/stylex'
import type { Company, Contact, ContextItem, EntityItem, Id, Recording } from '~/api/index.ts'
import { readPagedList } from '~/api/pagedList.ts'
import { AvatarGroup } from '~/ui/avatar/AvatarGroup.tsx'
import { Button } from '~/ui/button/Button.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { Separator } from '~/ui/layout/Separator.tsx'
import { Popover, PopoverContent, PopoverTrigger } from '~/ui/popover/Popover.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { sizes } from '~/ui/tokens.stylex'
import { CompanyAvatar, ContactAvatar } from '../../../directory/DirectoryAvatar.tsx'
import { ContextItemList } from '../../../entities/ContextItemList.tsx'
import { ContextItemSearchList } from '../../../entities/ContextItemSearchList.tsx'
import { contextItemEntityId, contextItemKind, entityLinkToContextItem } from '../../../entities/contextItems.ts'
import { useEntityLinks } from '../../../entities/entityQueries.ts'
import { useEntityLinkActions } from '../../../entities/links/useEntityLinkActions.ts'
import { PropertyButton, PropertyDot, PropertyName } from './Property.tsx'

/** The contacts whose pictures stand beside the account's name. */
const ACCOUNT_AVATAR_LIMIT = 3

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

const recordOf = <Record extends Company | Contact>(item: ContextItem): Record =>
  (item as Extract<ContextItem, { type: 'entity' }>).data.item.data as Record

/** Whom the meeting was about: the linked company and contacts. */
export function AccountButton({ recording }: { recording: Recording }) {
  const { t } = useLingui()
  const { id, workspace_id, capabilities } = recording
  const companies = useLinkedItemsOfKind(workspace_id, id, 'company')
  const contacts = useLinkedItemsOfKind(workspace_id, id, 'contact')
  const [view, setView] = useState<AccountView>('overview')
  const canUpdate = capabilities.can_update
  if (!canUpdate && companies.items.length + contacts.items.length === 0) return null

  return (
    <>
      <PropertyDot />
      <Popover onOpenChange={() => setView('overview')}>
        <PopoverTrigger disabled={!canUpdate} render={<PropertyButton aria-label={t`Account`} />}>
          <AccountSummary
            company={companies.items.map(recordOf<Company>)[0]}
            contacts={contacts.items.map(recordOf<Contact>)}
          />
        </PopoverTrigger>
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
    </>
  )
}

function AccountSummary({ company, contacts }: { company: Company | undefined; contacts: Contact[] }) {
  const { t } = useLingui()
  const [contact, ...others] = contacts
  if (!company && !contact) {
    return (
      <>
        <BuildingsIcon aria-hidden />
        {t`Add account`}
      </>
    )
  }
  const rest = company ? contacts : others
  const hidden = rest.length - ACCOUNT_AVATAR_LIMIT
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

type AccountView = 'overview' | 'company' | 'contact'

interface AccountPanelProps {
  recording: Recording
  view: AccountView
  onViewChange: (view: AccountView) => void
  companies: ContextItem[]
  contacts: ContextItem[]
  /** Of everything that is linked, whatever it is. */
  linkedIds: Id[]
}

function AccountPanel({ recording, view, onViewChange, companies, contacts, linkedIds }: AccountPanelProps) {
  const { t } = useLingui()
  const { id, workspace_id } = recording
  const { link, unlink, isPending } = useEntityLinkActions(workspace_id, id)
  const add = (item: ContextItem) => {
    void link(contextItemEntityId(item))
    onViewChange('overview')
  }
  if (view !== 'overview') {
    return (
      <ContextItemSearchList
        workspaceId={workspace_id}
        kinds={[view]}
        excludedIds={[id, ...linkedIds]}
        onSelect={add}
        disabled={isPending}
        fixedHeight
      />
    )
  }
  const section = { onRemove: (entityId: Id) => void unlink(entityId), disabled: isPending }
  return (
    <Column gap="md">
      <AccountSection
        {...section}
        label={t`Company`}
        items={companies}
        onAdd={() => onViewChange('company')}
        emptyLabel={t`No company linked yet.`}
      />
      <Separator />
      <AccountSection
        {...section}
        label={t`Contacts`}
        items={contacts}
        onAdd={() => onViewChange('contact')}
        emptyLabel={t`No contacts linked yet.`}
      />
    </Column>
  )
}

interface AccountSectionProps {
  label: string
  items: ContextItem[]
  onAdd: () => void
  onRemove: (entityId: Id) => void
  emptyLabel: string
  disabled: boolean
}

function AccountSection({ label, items, onAdd, onRemove, emptyLabel, disabled }: AccountSectionProps) {
  const { t } = useLingui()
  return (
    <Column gap="xs">
      <Row align="center" justify="between" style={styles.header}>
        <Text variant="label3" color="textTertiary">
          {label}
        </Text>
        <Button variant="ghost" size="xs" Icon={PlusIcon} disabled={disabled} onClick={onAdd}>
          {t`Add`}
        </Button>
      </Row>
      {items.length > 0 ? (
        <ContextItemList
          items={items}
          linked
          onRemove={(item) => onRemove(contextItemEntityId(item))}
          disabled={disabled}
        />
      ) : (
        <Text variant="body3" color="textTertiary">
          {emptyLabel}
        </Text>
      )}
    </Column>
  )
}

const styles = stylex.create({ popup: { width: 320 }, header: { minHeight: sizes.controlSm } })
